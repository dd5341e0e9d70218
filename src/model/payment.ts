import { at, bool, everyOf, int, record, text } from '#/base/record';
import { Dadavav } from './dadavav';
import { BannerModel } from './entrance';

/** A price of so many fen as servers and people read it, with a digit after the point at least: "6.0", "19.99". */
export function inYuan(fen: number): string {
  const yuan = fen / 100;
  return Number.isInteger(yuan) ? yuan.toFixed(1) : String(yuan);
}

/** Diamonds for sale. */
export class ChargeItem extends record({
  id: int(0),
  num: int(0),
  /** In fen. */
  payMoney: int(0),
  /** In the store of an iPhone. */
  productId: text(''),
  /** 1: for a first payment only. */
  type: int(0),
  title: text(''),
}) {
  get price() {
    return inYuan(this.payMoney);
  }
}

/** All items on sale, and the banners above them. */
export class ChargeOffer extends record({
  payments: everyOf(() => ChargeItem),
  newBanner: everyOf(() => BannerModel),
}) {}

/** An order for WeChat Pay, as the whole answer tells it. */
export class WeChatResponseModel extends record({
  dmError: int(),
  dmMsg: text(),
  noncestr: text(),
  order: text(),
  partnerid: text(),
  prepayid: text(),
  sign: text(),
  timestamp: int(),
  isFirstCharge: bool(),
  mwebUrl: text(),
  /** Names the contract of a membership that renews itself. */
  preEntrustwebId: text(''),
}) {}

/** The server's names for the ways to pay. */
export const payManners = { weChat: 'weixin', aliPay: 'alipay' } as const;
export type AndroidPayType = keyof typeof payManners;

/** A payment on Android. */
export class AndroidPayModel {
  constructor(
    readonly type: AndroidPayType,
    readonly chargeId: number,
    /** Called when the vendor's step has ended, however it did. */
    readonly onFinished?: () => void,
  ) {}

  get manner() {
    return payManners[this.type];
  }
}

/** The receipt of a purchase on an iPhone, kept as a row until the server has verified it. */
export class ApplePayModel extends record({
  userId: at('userId', text()),
  /** Of the store. */
  transitionId: at('transitionId', text()),
  orderId: at('orderId', text()),
  serverVerificationData: at('serverVerificationData', text()),
}) {}

/** The row of the current user's order whose purchase the store has begun. */
export class ApplePayOrderModel {
  readonly userId = String(Dadavav.instance.currentLogonUser?.id ?? '');

  constructor(
    readonly productId: string,
    readonly orderId: string,
  ) {}
}
