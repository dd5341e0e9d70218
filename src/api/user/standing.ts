import type { ApiResponse } from '#/api/api_common';
import { get, post, postRepeated, required, session, sid, when } from '#/api/request';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { convertToBool } from '#/utils/common_util';

/** Whether the user belongs to the fans of whom he asked about. Nothing where the request failed. */
export const isInGroup = (answer: ApiResponse) =>
  answer.read((data) => Array.isArray(data) && convertToBool(data[0]?.is_group));

/** What a user has reached, and who is close to him. */
export const standingRequests = {
  doGetUserLevelInfo: () => get('/api/user/level/detail', { sid: required(sid) }),

  /** How far the user's application as a matchmaker is. */
  doGetHostTask: () => post('/api/user/profile/matchmaker/search', { session }),

  /** Takes part in the daily sign-in. */
  dopPartinSignTask: () => get('/api/user/activity/partin_sign_task', { sid }),

  async doCheckUserInGroup(uid: number) {
    const answer = await get('/api/user/relation/is_group', {
      sid,
      ids: when(Dadavav.instance.currentLogonUser, uid),
    });
    const { errorCode, errorMsg, data } = answer;
    Logger.info(`leave room do is group:${errorCode}==${errorMsg}==${JSON.stringify(data)}`);
    return answer;
  },

  /** The gifts of which one can be asked of whoever wants to be a close friend. */
  fetchSetFriendGiftData: () => get('/api/gift/close_friend/list', { sid }),

  fetchSelectedGiftData: ({ otherUid = 0 }: { otherUid?: number } = {}) =>
    get('/api/user/relation/get_close_friend_gift', { sid, other_uid: when(otherUid, otherUid) }),

  submitFriendGiftData: (giftId: number) =>
    postRepeated('/api/user/relation/set_close_friend_gift', { sid, gift_id: giftId }),
};
