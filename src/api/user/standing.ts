import type { ApiResponse } from '#/api/api_common';
import { get, post, required, session, sid, when } from '#/api/request';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { convertToBool } from '#/utils/common_util';

/** Reads the answer of `doCheckUserInGroup`. Undefined if the request failed. */
export const isInGroup = (answer: ApiResponse) =>
  answer.read((data) => Array.isArray(data) && convertToBool(data[0]?.is_group));

/** The user's levels, tasks and close friends. */
export const standingRequests = {
  doGetUserLevelInfo: () => get('/api/user/level/detail', { sid: required(sid) }),

  /** The stage of the user's application as a matchmaker. */
  doGetHostTask: () => post('/api/user/profile/matchmaker/search', { session }),

  /** Enrols the user in the daily sign-in. */
  dopPartinSignTask: () => get('/api/user/activity/partin_sign_task', { sid }),

  /** Whether the user is among the fans of this one. */
  async doCheckUserInGroup(uid: number) {
    const answer = await get('/api/user/relation/is_group', {
      sid,
      ids: when(Dadavav.instance.currentLogonUser, uid),
    });
    const { errorCode, errorMsg, data } = answer;
    Logger.info(`leave room do is group:${errorCode}==${errorMsg}==${JSON.stringify(data)}`);
    return answer;
  },

  /** The gifts that a user can choose from as the price of becoming a close friend. */
  fetchSetFriendGiftData: () => get('/api/gift/close_friend/list', { sid }),

  fetchSelectedGiftData: ({ otherUid = 0 }: { otherUid?: number } = {}) =>
    get('/api/user/relation/get_close_friend_gift', { sid, other_uid: when(otherUid, otherUid) }),

  submitFriendGiftData: (giftId: number) => post('/api/user/relation/set_close_friend_gift', { sid, gift_id: giftId }),
};
