import { vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { activityAction } from './activity_action';
import { expectRequests, me } from './expect_requests';
import { sources } from './fetcher';

const sid = me.session;
const newbie = '/api/user/activity/newbie/welfare_gift';
const master = '/api/user/matchmaker/master_apprentice_tool';

expectRequests({
  loggedIn: [
    [
      () => activityAction.doGetActivityLiveBillboard(9, 'l1', 15, 2),
      'POST /api/user/activity/live_billboard',
      { uid: 9, live_id: 'l1', start: 15, size: 15, type: 2 },
    ],
    [
      () => activityAction.doBatchGetActivityLiveBillboard([8, 9], 'l1'),
      'POST /api/user/activity/live_billboard_list',
      { uids: [8, 9], live_id: 'l1' },
    ],
    [() => activityAction.doGetRedPacketTakePart(), 'GET /api/redbag/take_part_in?sid=my-session'],
    [() => activityAction.doGetRewardCenter(), 'GET /api/redbag/reward_center?sid=my-session'],
    [() => activityAction.doGetHostRewar('/api/task/get', 5), 'GET /api/task/get?sid=my-session&task_id=5'],
    [
      () => activityAction.doGetSelectRewar('/api/task/get', 5, 1),
      'GET /api/task/get?sid=my-session&task_id=5&reward_type=1',
    ],
    [() => activityAction.doGetHostRewar('@other.host/get', 5), null],
    [
      () => activityAction.doGetRewardSkyDown(3, 5),
      'POST /api/user/activity/sky_down_reward',
      { sid, optype: 3, task_id: 5 },
    ],
    [
      () => activityAction.doGetRewardSkyDown(4, 1001, { uid: 88 }),
      'POST /api/user/activity/sky_down_reward',
      { uid: 88, optype: 4, task_id: 1001 },
    ],
    [
      () => activityAction.doGetPrivateEndTime(7, 'l1'),
      'POST /api/redbag/get_private_endtime',
      { male_id: 7, live_id: 'l1' },
    ],

    [() => activityAction.doGetWithdrawRule('coin'), 'POST /api/payment/withdraw_config', { sid, packet_type: 'coin' }],
    [() => activityAction.doGetWithdrawRule(''), 'POST /api/payment/withdraw_config', { sid }],
    [() => activityAction.doGetBindInfo(), 'GET /api/user/matchmaker/hn_apply_withdraw_check'],
    [() => activityAction.doVozAvevContract(), 'POST /api/payment/vozAvev_contract', { sid }],
    [() => activityAction.doGetContractInfo(), 'POST /api/payment/query_contract_info', { sid }],
    [() => activityAction.doGetHnRecallTask(), 'GET /api/user/activity/hn_recall/export?sid=my-session'],
    [() => activityAction.doGetMasterApprenticeIsShow(), `GET ${master}/verify_show?sid=my-session`],
    [() => activityAction.doGetMasterApprenticeTool(), `GET ${master}/dynamic_v1?sid=my-session`],
    [() => activityAction.doGetApprenticeCount(), 'POST /api/user/matchmaker/slave_unbind/query_total', { sid }],

    [() => activityAction.doPromotionTaskList(), 'GET /api/user/promotion/task_list'],
    [() => activityAction.doPromotionUserCheck(), 'GET /api/user/promotion/user_check'],
    [() => activityAction.doGetPopWindowList(), `GET /api/config/pop_window?sid=my-session&uid=${me.id}`],
    [() => activityAction.doGetShareStatus(), 'GET /api/user/active/get_share_status?sid=my-session&share_source=0'],
    [
      () => activityAction.doDailyShare('wechat_friend'),
      'POST /api/user/active/user_daliy_share',
      { sid, share_type: 'wechat_friend', share_source: 0 },
    ],
    [
      () => {
        vi.spyOn(sources, 'latestRoom').mockReturnValue(new RoomInfo({ roomId: 'r1', roomType: 'LIVE' }));
        return activityAction.doDailyShare('wechat_friend_circle', 1);
      },
      'POST /api/user/active/user_daliy_share',
      {
        ...{ sid, share_type: 'wechat_friend_circle', share_source: 1 },
        ...{ room_id: 'r1', room_type: 'LIVE', live_id: '' },
      },
    ],
    [
      () => activityAction.doGetRechargeEntrance(),
      'GET /api/user/activity/recharge_lottery/show?sid=my-session&logid=',
    ],

    [() => activityAction.doPostNewUserMaleSendGift(5), `POST ${newbie}/send`, { to_uid: 5 }],
    [() => activityAction.doPostNewUserMaleSendGift(0), null],
    [() => activityAction.doQueryNewUserMaleGiftCount(5), `GET ${newbie}/surplus?to_uid=5`],
    [() => activityAction.doQueryNewUserMaleGiftCount(0), `GET ${newbie}/surplus`],
    [() => activityAction.doQueryNewMaleUserCanJoinActivity(), `GET ${newbie}/qualification`],
    [
      () => {
        Object.assign(Dadavav.instance.currentLogonUser ?? {}, { gender: Gender.female });
        return activityAction.doQueryNewMaleUserCanJoinActivity();
      },
      null,
    ],
    [() => activityAction.doGetNewUserMaleReward(), `GET ${newbie}/enter_msg_tab`],
    [() => activityAction.doQueryNewUserFemaleGetGiftState(5), `GET ${newbie}/gift_status?target_uid=5`],
    [() => activityAction.doQueryNewUserFemaleGetGiftState(undefined), null],
    [() => activityAction.doQueryNewUserFemaleGetGifts(), `GET ${newbie}/query_reward`],
    [() => activityAction.doTestNewMaleUser(), 'GET /api/user/task/is_new_test_b'],
    [
      () => activityAction.doGetNewUserChargeGiftBagInfo(),
      'GET /api/user/activity/newusergiftbag/infos?sid=my-session',
    ],
    [() => activityAction.doCuteNewSign(), 'GET /api/user/activity/cute_new/sign'],
    [() => activityAction.doGetLoveFundRewardDetail(), 'POST /api/user/activity/love_fund/reward_list'],
  ],
  loggedOut: [
    [() => activityAction.doGetShareStatus(), 'GET /api/user/active/get_share_status'],
    [() => activityAction.doGetPopWindowList(), 'GET /api/config/pop_window'],
    [() => activityAction.doGetRechargeEntrance(), 'GET /api/user/activity/recharge_lottery/show'],
    [() => activityAction.doQueryNewMaleUserCanJoinActivity(), `GET ${newbie}/qualification`],
    [() => activityAction.doCuteNewSign(), null],
  ],
});
