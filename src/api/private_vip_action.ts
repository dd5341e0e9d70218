import type { AndroidPayModel } from '#/model/payment';
import { get, post } from './request';

/** Exclusive VIP: a membership with one matchmaker. */
export const privateVipAction = {
  /** Ids of the members of the matchmaker who asks. Pages begin with 1; so with the other lists. */
  doGetMatchmakerVipUidList: (page: number) =>
    post('/api/vip/matchmaker_vip_uid_page', { page_index: page, page_size: 50 }),

  doGetMatchmakerVipList: (page: number) => post('/api/vip/matchmaker_vip_page', { page_index: page, page_size: 20 }),

  /** The matchmakers with whom the user has a membership. */
  doGetUserVipList: (page: number) => post('/api/vip/user_vip_page', { page_index: page, page_size: 20 }),

  /** How many memberships the matchmaker who asks has sold this month. */
  doGetMatchmakerOrderNum: () => get('/api/vip/vip_order_num'),

  /** Whether the matchmaker may offer memberships. */
  doCheckVipMatchmaker: (matchmaker: number) => post('/api/vip/matchmaker_check', { matchmaker }),

  doGetVipAccountRelationship: (matchmaker: number, uid: number, level: number) =>
    post('/api/vip/account', { matchmaker, user_id: uid, level }),

  doGetPrivateVipPayInfo: (matchmaker: number, liveId: string) =>
    post('/api/vip/get_pay_info', { matchmaker, live_id: liveId }),

  doCreatePrivateVipOrder: (matchmaker: number, manner: AndroidPayModel['manner'], chargeId: number, liveId: string) =>
    post('/api/vip/create_order', { matchmaker, live_id: liveId, manner, charge_id: chargeId }),
};
