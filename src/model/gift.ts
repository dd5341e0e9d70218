import { at, initially, int, record, text } from '#/base/record';
import { yuan } from './yuan';

const fields = {
  id: int(0),
  name: text(''),
  /** In diamonds. */
  price: int(1),
  icon: text(''),
  /** Address of the effect. */
  bundle: text(''),
  bundleName: text(''),
  bundleSize: int(0),
  bundleMd5: text(''),
  giftSoundPath: text(''),
  /** 1: the server draws what arrives. */
  luckyGift: int(0),
  luckyCategory: text(''),
  /** Pictures on the gift's tile. */
  cornerTopLeft: at('gift_corner_top_left', initially(undefined, text(''))),
  cornerTopRight: at('gift_corner_top_right', initially(undefined, text(''))),
  cornerBottomRight: at('gift_corner_bottom_right', initially(undefined, text(''))),
  cornerBottomLeft: at('gift_corner_bottom_left', initially(undefined, text(''))),
  /** For a discounted gift only. */
  cornerBottomCenter: at('gift_corner_middle_lower', initially(undefined, text(''))),
  /** 1: sent in a row, without an effect of its own. */
  giftContinue: int(0),
  /** 1 spine, 2 3D, 3 sticker, others a full-screen effect. */
  giftAnimation: int(0),
  giftExpire: int(0),
  giftAnimationTime: int(5),
  giftLove: int(0),
  newGiftTime: int(0),
  /** Gifts of one tag merge into one combo. */
  giftTag: text(''),
  /** How many the user holds. */
  giftNum: at('active_gift_num', int(0)),
  giftDescType: int(0),
  giftDescTitle: text(''),
  giftDescText: text(''),
  giftDescPictureUrl: text(''),
  giftDescJumpUrl: text(''),
  giftNobleLevel: int(0),
  type: int(0),
  giftDes: at('description', text('')),
  discountFlag: initially(undefined, int(0)),
  /** Who gets this gift out of a lucky draw. */
  uid: initially(undefined, int(0)),
  originalPrice: initially(undefined, int(0)),
  customDesc: initially(undefined, text('')),
  /** Key of the combo banner's style. */
  trayType: initially(undefined, int(0)),
  bigAvatar: text(),
  smallAvatar: text(),
};

/** In the log these two fields stand in each other's place. */
const SWAPPED: Record<string, string> = { uid: 'originalPrice', originalPrice: 'uid' };
const loggedNames = Object.keys(fields).map((name) => SWAPPED[name] ?? name) as (keyof typeof fields)[];

export class GiftModel extends record(fields) {
  copy(changes: Partial<GiftModel>): GiftModel {
    return new GiftModel({ ...this, ...changes });
  }

  /** In yuan. */
  get freeGiftPrice() {
    return yuan(this.price);
  }

  get shouldPlaySpineAnimation() {
    return this.giftAnimation === 1 && this.bundle !== '';
  }

  get shouldPlay3DAnimation() {
    return this.giftAnimation === 2 && this.bundle !== '';
  }

  get shouldPlayStickerAnimation() {
    return this.giftAnimation === 3 && this.bundle !== '';
  }

  override toString() {
    return `GiftModel{${loggedNames.map((name) => `${name}: ${this[name] ?? null}`).join(', ')}}`;
  }
}

/** What the gift box shows in place of its own animation. */
export class GiftBubbleMsgModel extends record({
  showFlag: int(0),
  svga: text(''),
  svgaMd5: text(''),
  icon: text(''),
}) {
  get isShowGiftDiscount() {
    return this.showFlag === 1 && this.svga !== '';
  }
}
