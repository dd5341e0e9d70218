import { showToastWidget } from '#/utils/toast/toast_util';
import { ApiResponse, asksForIdentity } from './api_common';
import { sources } from './fetcher';
import { get, notBlank, post, sid } from './request';

const CLUB = 1;
const CHAT_GROUP = 0;

const NOT_CERTIFIED = 608;

/** Clubs and chat groups, and following: the server keeps the followers of a user as a group. */
export const groupAction = {
  /** Follows ("add") or unfollows ("del") a user. Where it gives false, a toast or dialog has told why. */
  async operateGroup(uid: number, op: 'add' | 'del', { actionToken }: { actionToken?: string } = {}): Promise<boolean> {
    const about = { sid, owner: uid, op_type: op, action_token: notBlank(actionToken) };
    const answer = await post('/api/user/relation/operate_group', about);
    const { errorCode, errorMsg } = answer;
    if (errorCode === NOT_CERTIFIED) sources.askToCertify('完成真人认证才能关注哦');
    else if (asksForIdentity(answer)) sources.askForPortrait('上传头像才可以关注哦~');
    else if (errorCode !== 0) showToastWidget(errorMsg || '操作失败，请稍后再试');
    return errorCode === 0;
  },

  getFollowsUserList: (uid: number, page: number) => get('/api/user/relation/all_group_users', { sid, id: uid, page }),

  doGetOnlineMemberList: (owner?: number) =>
    post('/api/group/onlinemember', { timestamp: 0, size: 50, group_type: CLUB, owner: owner ?? 0 }),

  /** Of a club, too. */
  doGetGroupInfo: (gid: number) => post('/api/group/groupinfo', { gid, group_type: CHAT_GROUP }, { sid }),

  doRemoveMember: (gid: number, uid: number) =>
    post('/api/group/remove', { gid, ruid: uid, group_type: CLUB }, { sid }),

  doGetMemberList: async (gid: number, start: number, size: number, groupType: number) =>
    gid > 0
      ? post('/api/group/groupmemer', { gid, start, size, group_type: groupType }, { sid })
      : new ApiResponse(1003, 'invalid group id'),

  doQuit: (gid: number) => post('/api/group/quit', { gid, group_type: CLUB }, { sid }),

  /** Who may not write. */
  getForbidList: (gid: number) => get('/api/group/gag_list', { sid, gid }),
};
