import { ChargeOffer } from '#/model/payment';
import { ApiResponse } from './api_common';
import { commonQuery, sources } from './fetcher';
import { get, given, ownId, post, sid } from './request';

/** The user's money. */
export const payAction = {
  /** What diamonds cost, if the server tells. `pos`: "live" in rooms. */
  async doGetInfo(pos?: 'live'): Promise<ChargeOffer | undefined> {
    const { errorCode, errorMsg, json } = await get('/api/payment/info', { sid, pos: given(pos) }, 'payType');
    return new ApiResponse(errorCode, errorMsg, json).read((offer) => ChargeOffer.fromJson(offer));
  },

  /** Orders diamonds. What WeChat needs stands beside "data", and "data" is what Alipay needs. */
  doCreate: (chargeId: number, manner: string) =>
    post('/api/payment/create', { charge_id: chargeId, channel: 0, manner }, { sid, ...room() }, 'payType'),

  /** … in the store of an iPhone. `money`: in yuan. */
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

  doGetFirstChargeInfo: () => get('/api/payment/firstChargeInfo', { sid, devi: commonQuery().devi, msid: '' }),

  doQueryUserBill: () => get<unknown[]>('/api/payment/query_user_bills', { sid, source_type: 1000 }),
  /** "gold" is the wallet of activities, "coin" that of earnings. */
  doPacketBill: (type: 'gold' | 'coin') => get('/api/payment/query_packet', { sid, packet_type: type }),
};

/** Where he is when he orders. */
function room() {
  const { roomId = '', roomType = '', liveId = '' } = sources.latestRoom() ?? {};
  return sources.latestRoom() && { room_id: roomId, room_type: roomType, live_id: liveId };
}
