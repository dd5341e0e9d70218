import { at, bool, int, record, text } from '#/base/record';
import { Dadavav } from './dadavav';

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

const payManners = { weChat: 'weixin', aliPay: 'alipay' } as const;
export type AndroidPayType = keyof typeof payManners;

/** A payment on Android. */
export class AndroidPayModel {
  readonly channel = 0;

  constructor(
    readonly type: AndroidPayType,
    readonly chargeId: number,
    /** Called when the vendor's step has ended, however it did. */
    readonly onFinished?: () => void,
  ) {}

  /** The type as the server calls it. */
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
