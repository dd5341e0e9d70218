import { get, inSession, post, sid, when } from '#/api/request';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

const GIFTS = '/api/user/activity/newbie/welfare_gift';

/** What new users get: men a few free gifts, one for each woman they write to, and women rewards for those gifts. */
export const newUserRequests = {
  doPostNewUserMaleSendGift: async (uid: number | undefined) =>
    isSomebody(uid) ? post(`${GIFTS}/send`, { to_uid: uid }) : null,

  /** How many gifts are left, and whether this woman may get one. */
  doQueryNewUserMaleGiftCount: (uid: number | undefined) =>
    get(`${GIFTS}/surplus`, { to_uid: when(isSomebody(uid), uid) }),

  doQueryNewMaleUserCanJoinActivity: async () =>
    Dadavav.instance.currentLogonUser?.gender === Gender.female ? null : get(`${GIFTS}/qualification`),

  /** Grants free gifts for opening the message tab. */
  doGetNewUserMaleReward: () => get(`${GIFTS}/enter_msg_tab`),

  /** The state of the free gift between these two: 0 waits, 1 claimed, 2 too late. */
  doQueryNewUserFemaleGetGiftState: async (uid: number | undefined) =>
    isSomebody(uid) ? get(`${GIFTS}/gift_status`, { target_uid: uid }) : null,

  doQueryNewUserFemaleGetGifts: () => get(`${GIFTS}/query_reward`),

  /** Whether and how the home page leads to the task centre. */
  doTestNewMaleUser: () => get('/api/user/task/is_new_test_b'),

  /** The gift bag that is on sale for the user. */
  doGetNewUserChargeGiftBagInfo: () => get('/api/user/activity/newusergiftbag/infos', { sid }),

  /** Reports that the user is on a mic. The answer tells whether that is new. */
  doCuteNewSign: () => inSession(() => get('/api/user/activity/cute_new/sign')),

  /** How long the user has been on the mic of live rooms, in seconds. */
  doGetUserThreeLinkTime: () => get('/api/room/live/get_user_three_link_time'),

  doGetLoveFundRewardDetail: () => inSession(() => post('/api/user/activity/love_fund/reward_list')),
};

const isSomebody = (uid: number | undefined) => uid !== undefined && uid > 0;
