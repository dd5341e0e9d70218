import { giftAction } from '#/api/gift_action';
import { Controller, registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { GiftModel } from '#/model/gift';
import { giftTagManager } from './club_gift_tags';

/** The place where a club's backpack is opened. */
export const IN_CLUBS = 5;

/** The gift that a club gives its members to give away, on one page of its chat. */
export class FreeGiftController extends Controller {
  freeGift = emptyGift();
  /** Changes with each load that finds a gift: shown the first time, hidden the next. */
  showTip = false;

  override onInit() {
    void this.getFreeGift();
  }

  async getFreeGift() {
    const gifts = await this.whileOpen(giftAction.getPackList(IN_CLUBS));
    if (!gifts) return;
    const none = emptyGift();
    this.freeGift = gifts.find(({ id }) => id === none.id) ?? none;
    if (this.freeGift.giftNum > 0) this.showTip = !this.showTip;
    this.update();
  }

  /** The user has given one away. */
  sendFreeGift() {
    const { giftNum } = this.freeGift;
    if (giftNum <= 0) return;
    this.freeGift = this.freeGift.copy({ giftNum: giftNum - 1 });
    this.update();
  }
}

function emptyGift() {
  const { cornerFreeGiftId: id, cornerFreeGiftIcon: icon } = DorvZTConfigManager.instance;
  return new GiftModel({ id, icon });
}

/** On all open pages of the club's chat. */
export function eachFreeGift(gid: number, tell: (gift: FreeGiftController) => unknown) {
  for (const tag of giftTagManager.getTags(gid)) {
    const gift = registry.find(FreeGiftController, tag);
    if (gift) tell(gift);
  }
}
