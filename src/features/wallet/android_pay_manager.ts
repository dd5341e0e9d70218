import { ApiResponse } from '#/api/api_common';
import { guideAction } from '#/api/guide_action';
import { payAction } from '#/api/pay_action';
import { privateVipAction } from '#/api/private_vip_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { always, every, isMap, type Json, nested, record } from '#/base/record';
import { settings } from '#/config/settings';
import { onPaid } from '#/features/wechat/after_wechat';
import { hasWechat } from '#/features/wechat/has_wechat';
import { type ProductType, WexlinkManager } from '#/features/wechat/wexlink_manager';
import { type AndroidPayModel, type AndroidPayType, payManners, WeChatResponseModel } from '#/model/payment';
import { NoblePayment, VipTotalChargeModel, type VipType } from '#/model/vip';
import { hostPlatform } from '#/platform/host';
import { payWithAlipay } from '#/platform/vendor/alipay';
import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { untilBack } from '#/utils/until_back';
import { payAdapter } from './pay_adapter';
import { trackPayment } from './track_payment';

declare module '#/base/events' {
  interface AppEvents {
    /** The user is back from Alipay, which has stopped the camera. */
    paid_by_alipay: undefined;
  }
}

/**
 * Payments with WeChat and Alipay. Each ends when WeChat has the order, or when the user is back from Alipay, and gives
 * false if the server refused the order, with a toast. What follows a successful payment is in `onPaid`.
 */
export const AndroidPayManager = {
  /** Diamonds. WeChat's order is the whole answer, Alipay's is "data". */
  async payment({ type, chargeId, manner, onFinished }: AndroidPayModel) {
    trackPayment();
    const answer = await payAction.doCreate(chargeId, manner);
    if (answer.errorCode !== 0) return toastFailure(answer);
    await pay(type, answer.json, 'diamond');
    onFinished?.();
  },

  async vipPayment(chargeId: number, type: AndroidPayType, plan: VipType = 'svip') {
    return handOver(type, inPayResp(await payAction.createVipOrder(chargeId, type, false, plan)), 'vip');
  },

  /** A membership that renews itself, by a contract with WeChat. */
  async vipAutoDeDuct(chargeId: number): Promise<boolean> {
    if (hostPlatform() === 'ios') return refuse('开通会员功能暂未开放');
    const answer = await payAction.createVipOrder(chargeId, 'weChat', true, 'svip');
    const order = inPayResp(answer).read((data) => WeChatResponseModel.fromJson(data));
    if (!order) toastFailure(answer);
    else if (await hasWechat()) await wechat.contract(order.preEntrustwebId);
    return !!order;
  },

  /** A membership with one matchmaker. */
  async privateVipPayment(matchmaker: number, chargeId: number, type: AndroidPayType, liveId: string) {
    const coming = privateVipAction.doCreatePrivateVipOrder(matchmaker, payManners[type], chargeId, liveId);
    return handOver(type, await coming, 'privateVip');
  },

  async noblePayment(nobleId: number, chargeId: number, type: AndroidPayType) {
    const answer = await payAction.createNobleOrder(nobleId, chargeId, type);
    if (answer.errorCode === 0) AndroidPayManager.noble = nobleId;
    return handOver(type, answer, 'noble');
  },
  /** The rank that was ordered last, and 0 as `nobleStatus` if the user didn't hold it yet. For `showDredgeSuccess`. */
  noble: 0,
  nobleStatus: 0,

  // These take WeChat only.
  buyLinkCard: async () => handOver('weChat', await roomAction.buyLinkCard(), 'liveCard'),
  /** The gift bag of a first payment. */
  liveRoomFirstPay: async (bagId: number) =>
    handOver('weChat', await guideAction.createFirstPayGiftPayInfo(bagId), 'firstPay', bagId),
  luckyBagPayment: async (bagId: number) => handOver('weChat', await payAction.createLuckyBagOrder(bagId), 'diamond'),
  async newUserIntroduceGiftBag(): Promise<boolean> {
    if (hostPlatform() === 'ios') return false;
    const answer = await payAction.doCreateNewUserIntroduceGiftBagOrder();
    if (answer.isUnknown || (answer.errorCode === 0 && !answer.data)) return refuse('创建订单失败，请稍后重试!');
    return handOver('weChat', answer, 'diamond');
  },

  // Prices. If there are none, a toast says why.
  async getVipPaymentList(plan: VipType): Promise<VipTotalChargeModel | undefined> {
    const products = await priceOf(payAction.getVipPaymentInfo(), (data) => VipPrices.fromJson(data).vipProduct);
    if (!products || plan === 'svip') return products?.svip;
    const { productNormal, productAutorenew } = products.vip;
    return new VipTotalChargeModel({ productNormal, productAutorenew });
  },
  getNoblePaymentList: (nobleId: number) =>
    priceOf(payAction.getNoblePaymentInfo(nobleId), (data) => NoblePrices.fromJson(data).payInfo),
};

class VipProducts extends record({ vip: always(() => VipTotalChargeModel), svip: always(() => VipTotalChargeModel) }) {}
class VipPrices extends record({ vipProduct: nested(() => VipProducts) }) {}
class NoblePrices extends record({ payInfo: every(nested(() => NoblePayment)) }) {}

async function priceOf<T>(coming: Promise<ApiResponse>, read: (data: Json) => T | undefined): Promise<T | undefined> {
  const answer = await coming;
  const price = answer.read(read);
  if (answer.errorCode !== 0 || !answer.data) toastFailure(answer);
  else if (!price) Logger.error('get vip payment info vip_product is null');
  return price;
}

/** In the answer for a VIP membership, the order lies one level deeper than in others. */
const inPayResp = ({ errorCode, errorMsg, data }: ApiResponse) =>
  new ApiResponse(errorCode, errorMsg, isMap(data?.pay_resp) ? data.pay_resp : undefined);

async function handOver(type: AndroidPayType, answer: ApiResponse, product: ProductType, bagId = 0): Promise<boolean> {
  const { data: order, errorCode } = answer;
  if (errorCode !== 0 || !order) return refuse(answer.errorMsg);
  await pay(type, order, product, bagId);
  return true;
}

function refuse(errorMsg?: string): false {
  toastFailure({ errorMsg });
  return false;
}

const pay = (type: AndroidPayType, order: Json, product: ProductType, bagId = 0) =>
  type === 'weChat' ? payByWechat(order, product, bagId) : payByAlipay(String(order.data ?? ''), product);

/** WeChat reports the outcome to `WexlinkManager`. */
async function payByWechat(order: Json, productType: ProductType, bagId: number) {
  if (!(await hasWechat())) return;
  const { partnerid, prepayid, noncestr, timestamp, sign } = WeChatResponseModel.fromJson(order);
  Object.assign(WexlinkManager, { productType, bagId });
  await wechat.pay({
    appId: settings.wechatId,
    partnerId: partnerid ?? '',
    prepayId: prepayid ?? '',
    nonceStr: noncestr ?? '',
    timeStamp: String(timestamp ?? ''),
    sign: sign ?? '',
  });
}

// Users who leave WeChat by the phone's own keys bring no answer, but may have paid.
emiter.on('back_from_elsewhere', () => {
  if (WexlinkManager.productType !== 'none') payAdapter.renewWhenCalm();
});

/** Alipay doesn't know the outcome yet. */
const UNCLEAR = ['8000', '6004'];

async function payByAlipay(order: string, productType: ProductType) {
  await untilBack(payWithAlipay(order).then(({ resultStatus }) => hearAlipay(resultStatus, productType)));
  payAdapter.renewWhenCalm(); // the user may have paid, even if Alipay hasn't said so
}

function hearAlipay(resultStatus: string, productType: ProductType) {
  if (UNCLEAR.includes(resultStatus)) return showToastWidget('支付结果确认中，请勿重复支付');
  const isPaid = resultStatus === '9000';
  onPaid(isPaid, productType, 0);
  if (isPaid) emiter.emit('paid_by_alipay');
}
