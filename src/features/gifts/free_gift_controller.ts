import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { GiftModel } from '#/model/gift';

declare module '#/base/events' {
  interface AppEvents {
    /** The user may have got free gifts from this club. */
    free_gifts_changed: number;
    /** The user has given a free gift of this club away. */
    free_gift_given: number;
  }
}

/** The place where a club's backpack is opened. */
export const IN_CLUBS = 5;

/** The gift that a club gives its members to give away, on one page of its chat. */
export class FreeGiftController extends Controller {
  freeGift = noneOfIt();
  showTip = false;

  constructor(readonly gid: number) {
    super();
  }

  override onInit() {
    this.listen('free_gifts_changed', (gid) => void (gid === this.gid && this.#load()));
    this.listen('free_gift_given', (gid) => gid === this.gid && this.#takeOne());
    void this.#load();
  }

  async #load() {
    const gifts = await this.whileOpen(giftAction.getPackList(IN_CLUBS));
    if (!gifts) return;
    const none = noneOfIt();
    this.freeGift = gifts.find(({ id }) => id === none.id) ?? none;
    if (this.freeGift.giftNum > 0) this.showTip = !this.showTip; // the next load hides it again
    this.update();
  }

  #takeOne() {
    const { giftNum } = this.freeGift;
    if (giftNum <= 0) return;
    this.freeGift = this.freeGift.copy({ giftNum: giftNum - 1 });
    this.update();
  }
}

function noneOfIt() {
  const { cornerFreeGiftId: id, cornerFreeGiftIcon: icon } = DorvZTConfigManager.instance;
  return new GiftModel({ id, icon });
}
