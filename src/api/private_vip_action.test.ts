import { expectRequests } from './expect_requests';
import { privateVipAction } from './private_vip_action';

const vip = 'POST /api/vip';

expectRequests({
  loggedIn: [
    [
      () => privateVipAction.doGetMatchmakerVipUidList(1),
      `${vip}/matchmaker_vip_uid_page`,
      { page_index: 1, page_size: 50 },
    ],
    [() => privateVipAction.doGetMatchmakerVipList(2), `${vip}/matchmaker_vip_page`, { page_index: 2, page_size: 20 }],
    [() => privateVipAction.doGetUserVipList(2), `${vip}/user_vip_page`, { page_index: 2, page_size: 20 }],
    [() => privateVipAction.doGetMatchmakerOrderNum(), 'GET /api/vip/vip_order_num'],
    [() => privateVipAction.doCheckVipMatchmaker(9), `${vip}/matchmaker_check`, { matchmaker: 9 }],
    [
      () => privateVipAction.doGetVipAccountRelationship(9, 7, 1),
      `${vip}/account`,
      { matchmaker: 9, user_id: 7, level: 1 },
    ],
    [() => privateVipAction.doGetPrivateVipPayInfo(9, 'l1'), `${vip}/get_pay_info`, { matchmaker: 9, live_id: 'l1' }],
    [
      () => privateVipAction.doCreatePrivateVipOrder(9, 'alipay', 3, 'l1'),
      `${vip}/create_order`,
      { matchmaker: 9, live_id: 'l1', manner: 'alipay', charge_id: 3 },
    ],
  ],
});
