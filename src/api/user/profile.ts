import type { ApiResponse } from '#/api/api_common';
import { nobleAction } from '#/api/noble_action';
import { filled, get, given, inSession, post, put, session, sid } from '#/api/request';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import type { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';

/** Further parts of a user's record: 1 has the answer carry them. */
interface Parts {
  guardFlag?: number;
  weeklyGiftRankFlag?: number;
}

/** The records of users, the logged-in one and others. */
export const profileRequests = {
  /**
   * The user of this session, who needn't be logged in yet. Undefined if the request failed. `source`: the occasion.
   */
  async doGetCurrentUserInfo(
    ownSession: string,
    source: string,
    { updateHideInfo, ...parts }: Parts & { guardListFlag?: number; updateHideInfo?: boolean } = {},
  ): Promise<UserInfo | undefined> {
    const answer = await post('/api/user/profile/info', {
      session: ownSession,
      sid: ownSession,
      guard_flag: parts.guardFlag ?? 0,
      guard_list_flag: parts.guardListFlag ?? 0,
      weekly_gift_rank_flag: parts.weeklyGiftRankFlag ?? 0,
      source: filled(source),
    });
    if (!answer.data || answer.errorCode !== 0) Logger.warning(`query current user info failed: ${answer.errorMsg}`);
    const user = userOf(answer);
    if (user && updateHideInfo) user.hideInfo = (await nobleAction.doGetHideInfo(user.id)) ?? user.hideInfo;
    return user;
  },

  async doGetOtherUserInfo(
    uid: number,
    parts: Parts & { isOnline?: number; loadLiveInfo?: number; source?: string } = {},
  ): Promise<UserInfo | undefined> {
    const answer = await post('/api/user/profile/other_info', {
      uid,
      guard_flag: parts.guardFlag ?? 0,
      isxq: parts.loadLiveInfo ?? 0,
      weekly_gift_rank_flag: parts.weeklyGiftRankFlag ?? 0,
      is_online: parts.isOnline ?? 0,
      guard_list_flag: 0,
      source: filled(parts.source),
    });
    return userOf(answer);
  },

  /** By id or nick. */
  doSearchUserInfo: (search: string) => post('/api/user/profile/info/search', { sid, search }),

  /** `fields` are the server's keys. */
  doUpdate: (uid: number, fields: Json) => put('/api/user/profile/info/set', fields, { uid }),

  /** The first portrait. `aiGender` is what was recognised in it. */
  doCreate: (uid: number, aiGender: number | undefined, portrait: string) =>
    post('/api/user/profile/info/set', { portrait: filled(portrait), ai_gender: given(aiGender) }, { uid }),

  /** Ends the registration. */
  doSelectSex: (uid: number, gender: Gender, nick: string, birth: string, marriageStatus: string, portrait: string) =>
    post(
      '/api/user/profile/info/set',
      {
        gender,
        nick,
        birth: filled(birth),
        marriage_status: filled(marriageStatus),
        portrait: filled(portrait),
        invite: 1,
      },
      { uid },
    ),

  /** A host corrects the gender of a guest. */
  doModifyGender: (uid: number) => post('/api/user/profile/matchmaker/modify_gender', { dst_uid: uid, sid, session }),

  /** Empty if the request failed. */
  async doGetRandomNickname(gender: Gender): Promise<string> {
    const answer = await get<unknown>('/api/user/profile/randomnick', { gender });
    const nick = answer.read((data) => data);
    if (typeof nick === 'string') return nick;
    Logger.error('/api/user/profile/randomnick get invalid response');
    return '';
  },

  /** The answer's data has a number for each user id. */
  doBatchGetOnlineStatus: (uids: readonly number[]) => post('/api/user/account/user_status', { uidl: uids }),

  doBatchGetDistance: (uids: readonly number[]) => post('/api/user/account/get/distance', { other_list: uids }),

  doBatchQueryUserBanned: (uids: readonly number[]) =>
    inSession(() => post('/api/user/profile/query_black', { sid, session, target_uids: uids })),

  doGetBindData: () => get('/api/crm/get_bind', { sid, from: 'app' }),

  async doGetServerTimestampInSeconds(): Promise<number | undefined> {
    const { errorCode, json } = await post('/api/user/profile/get_server_time', { sid });
    const time = errorCode === 0 && json.server_time;
    return typeof time === 'number' && time > 0 ? time : undefined;
  },
};

const userOf = (answer: ApiResponse) => answer.read(({ user }) => (user == null ? undefined : UserInfo.fromJson(user)));
