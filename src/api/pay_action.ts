import type { Json } from '#/base/record';
import { type AndroidPayType, payManners } from '#/model/payment';
import type { VipType } from '#/model/vip';
import { ApiResponse } from './api_common';
import { commonQuery, sources } from './fetcher';
import { bit, get, given, ownId, post, repeated, sid } from './request';

/** The wallets of earnings and of activities, by the server's numbers. */
const changeTypes = { coin: 0, gold: 1 } as const;
export type ChangeType = keyof typeof changeTypes;

/** Payments, wallets and withdrawals. */
export const payAction = {
  /** What diamonds cost: a `ChargeOffer`. `pos`: "live" in rooms. */
  async doGetInfo(pos?: 'live'): Promise<ApiResponse> {
    const answer = await repeated(() => get('/api/payment/info', { sid, pos: given(pos) }, 'payType'));
    const { errorCode, errorMsg, json, isUnknown } = answer;
    return new ApiResponse(errorCode, errorMsg, json, json, isUnknown);
  },

  /** Orders diamonds. WeChat's order is the whole answer, Alipay's is "data". */
  doCreate: (chargeId: number, manner: string) =>
    post('/api/payment/create', { charge_id: chargeId, channel: 0, manner }, { sid, ...room() }, 'payType'),

  /** Orders diamonds that the store of an iPhone sells. `money`: in yuan. */
  doInAppPurchasePaymentCreate(chargeId: number, money: string) {
    const item = { channel: 0, uid: ownId, charge_id: chargeId, idfv: commonQuery().devi, money, charge_num: '' };
    return post('/api/payment/create', { manner: 'apple' }, { sid, ...item, ...room() }, 'payType');
  },

  /** Has the server verify the store's receipt and hand over what was paid for. */
  doInAppPurchasePaymentNotice(order: string, receipt: string) {
    const { lc, cc, cv, ua, devi, idfa } = commonQuery();
    const about = { lc, cc, cv, sid, uid: ownId, order, 'receipt-data': receipt, ua, devi, idfa };
    return post('/api/payment/notice', about, undefined, 'payType');
  },

  /** Recent recharges of other users. */
  doGetPaymentInfoNotice: () => get('/api/payment/pay_notice', { sid }),

  getVipPaymentInfo: () => get('/api/user/vip/renew/info'),
  createVipOrder: (chargeId: number, pay: AndroidPayType, autoPay: boolean, type: VipType) =>
    post(
      '/api/user/vip/renew/prepay',
      { charge_id: chargeId, channel: 0, manner: payManners[pay], type, auto_renew: bit(autoPay), sid },
      room(),
    ),

  getNoblePaymentInfo: (nobleId: number) => get('/api/noble/pay_info', { sid, noble_id: nobleId }),
  createNobleOrder: (nobleId: number, chargeId: number, pay: AndroidPayType) =>
    post('/api/noble/create_order', { noble_id: nobleId, charge_id: chargeId, manner: payManners[pay] }, { sid }),

  createLuckyBagOrder: (bagId: number) =>
    post('/api/user/activity/luckybag/create_order', { bag_id: bagId, manner: payManners.weChat }, { sid }),
  doCreateNewUserIntroduceGiftBagOrder: () =>
    post('/api/user/activity/newusergiftbag/create_order', { sid, manner: payManners.weChat }),

  doGetFirstChargeInfo: () => get('/api/payment/firstChargeInfo', { sid, devi: commonQuery().devi, msid: '' }),

  doQueryUserBill: () => repeated(() => get<unknown[]>('/api/payment/query_user_bills', { sid, source_type: 1000 })),
  /** "gold" is the wallet of activities, "coin" that of earnings. */
  doPacketBill: (type: 'gold' | 'coin') => get('/api/payment/query_packet', { sid, packet_type: type }),

  /** `month`: "2026-01". */
  goGetIncomeDetail: (start: number, optype: number, month?: string) =>
    get('/api/user/account/profits', { sid, month: given(month), start, count: 10, optype }),

  /** `num`: 25 are one yuan, which gives ten diamonds. */
  doExchangeDiamond: (num: number, type: ChangeType) =>
    get('/api/payment/exchangetodiamond', { sid, num, change_type: changeTypes[type] }),

  /** `cost`: 25 are one yuan. Earnings are paid out to Alipay (platform 0), what activities brought to WeChat (1). */
  applyWithdraw(cost: number, kind: ChangeType) {
    const about = { applycost: cost, moneykind: kind, platform: changeTypes[kind], source_type: changeTypes[kind] };
    return get('/api/payment/applywithdraw', { sid, ...about }, 'payType');
  },
  getCashDrawHistoryList: (about: Json) => post('/api/payment/query_apply_record', { ...about, sid }),

  /** Names the account at Alipay to which earnings are paid. */
  doBindZFB: (account: string) => post<string>('/api/user/profile/bindzfb', { sid, account, optype: 'bind' }),
  bindWechatOpenId: (code = '') => post('/api/user/account/wx_bind_openid', { btype: 1001, code }),

  /** Diamonds for `num` people in the room. */
  sendRedPacket: (liveId: string, gold: number, num: number) =>
    post('/api/room/send/red_packet', { sid, live_id: liveId, p_gold: gold, p_num: num, p_type: 'seven' }),

  /** Pays the penalty that lifts a ban: "black" of a closed account, "lock" of a restricted one. */
  postConfirmPayRequest: (type: 'black' | 'lock', session: string) =>
    post('/api/black/unseal/deductdiamond/adopt', { type }, { sid: session }),
};

/** The room in which the order is made. */
function room() {
  const { roomId = '', roomType = '', liveId = '' } = sources.latestRoom() ?? {};
  return sources.latestRoom() && { room_id: roomId, room_type: roomType, live_id: liveId };
}
