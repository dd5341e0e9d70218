import { giftAction } from '#/api/gift_action';
import { Controller, registry } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilTold } from '#/control/until_told';
import { GiftModel } from '#/model/gift';
import { giftTagManager } from './club_gift_tags';

/** The place where a club's backpack is opened. */
export const IN_CLUBS = 5;

/** The gift that a club gives its members to give away, on one page of its chat. */
export class FreeGiftController extends Controller {
  freeGift = noneOfIt();
  /** The server has told how many he has. */
  isKnown = false;
  showTip = false;

  override onInit() {
    void this.getFreeGift();
  }

  /** How many the user has now. */
  async getFreeGift() {
    const coming = untilTold(this, () => giftAction.getPackList(IN_CLUBS));
    const gifts = await learn(this, coming, (gifts) => {
      if (!gifts) return;
      const none = noneOfIt();
      this.freeGift = gifts.find(({ id }) => id === none.id) ?? none;
      this.isKnown = true;
    });
    if (gifts && this.freeGift.giftNum > 0) this.showTip = !this.showTip; // the next look puts the hint away
    this.update();
  }

  /** He has given one away. */
  sendFreeGift() {
    const { freeGift } = this;
    if (freeGift.giftNum <= 0) return;
    change(this, () => {
      this.freeGift = freeGift.copy({ giftNum: freeGift.giftNum - 1 });
    });
    this.update();
  }
}

function noneOfIt() {
  const { cornerFreeGiftId: id, cornerFreeGiftIcon: icon } = DorvZTConfigManager.instance;
  return new GiftModel({ id, icon });
}

/** Tells all open pages of a club's chat. */
export function eachFreeGift(gid: number, tell: (gift: FreeGiftController) => unknown) {
  for (const tag of giftTagManager.getTags(gid)) {
    const gift = registry.find(FreeGiftController, tag);
    if (gift) tell(gift);
    else Logger.info(`for each free gift tag error : ${tag} has closed`);
  }
}
