import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { every, int, record, text } from '#/base/record';

const KEY = 'play_auction_light_gears';
const LEVELS = [1, 2, 3, 4];

class Told extends record({
  gears: every(int(0), []),
  lightGears: every(int(0), []),
  lightIcon: every(text(''), []),
  lightSvga: every(text(''), []),
}) {}

/** The lights that bidders reach with so many gifts. All lists go by level. */
export class AuctionLights {
  gears: readonly number[] = [10, 25, 50, 100];
  /** Above these counts the rank shows how much is missing to the next light. */
  lightGears: readonly number[] = [6, 17, 33, 66];
  lightIcons: readonly string[] = LEVELS.map((level) => `images/auction_light_${level}.png`);
  lightSvgas: readonly string[] = LEVELS.map((level) => `images/auction_light_${level}.svga`);

  /** The remote configuration may have others. Gives whether it has. */
  async getZtConfig(): Promise<boolean> {
    const entry = entriesOf(await ztAction.doGetDynConfigByKey(KEY)).findLast(({ key }) => key === KEY);
    if (!entry) return false;
    const { gears, lightGears, lightIcon, lightSvga } = Told.fromJson(entry);
    if (gears.length) this.gears = gears;
    if (lightGears.length) this.lightGears = lightGears;
    if (lightIcon.length) this.lightIcons = lightIcon;
    if (lightSvga.length) this.lightSvgas = lightSvga;
    return true;
  }

  /** How many gifts are missing to the next light; 0 as long as that is far away. */
  getLightTipCount(amount: number): number {
    const next = this.gears.findIndex((gear) => amount < gear);
    const nextGear = this.gears[next] ?? 0;
    return amount > (this.lightGears[next] ?? nextGear) ? Math.max(0, nextGear - amount) : 0;
  }

  /** The picture of the light that is reached, or an empty text. */
  getLighPicPath(amount: number): string {
    const level = this.gears.filter((gear) => amount >= gear).length;
    return this.lightIcons[level - 1] ?? '';
  }
}
