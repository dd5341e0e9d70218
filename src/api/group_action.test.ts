import { expectRequests, me } from './expect_requests';
import { groupAction } from './group_action';

const sid = me.session;
const follow = 'POST /api/user/relation/operate_group';

expectRequests({
  loggedIn: [
    [() => groupAction.operateGroup(9, 'add', { actionToken: ' ' }), follow, { sid, owner: 9, op_type: 'add' }],
    [
      () => groupAction.operateGroup(9, 'del', { actionToken: ' t ' }),
      follow,
      { sid, owner: 9, op_type: 'del', action_token: ' t ' },
    ],
    [() => groupAction.getFollowsUserList(9, 2), 'GET /api/user/relation/all_group_users?sid=my-session&id=9&page=2'],
    [
      () => groupAction.doGetOnlineMemberList(),
      'POST /api/group/onlinemember',
      { timestamp: 0, size: 50, group_type: 1, owner: 0 },
    ],
    [() => groupAction.doGetGroupInfo(3), 'POST /api/group/groupinfo?sid=my-session', { gid: 3, group_type: 0 }],
    [
      () => groupAction.doRemoveMember(3, 7),
      'POST /api/group/remove?sid=my-session',
      { gid: 3, ruid: 7, group_type: 1 },
    ],
    [
      () => groupAction.doGetMemberList(3, 10, 50, 1),
      'POST /api/group/groupmemer?sid=my-session',
      { gid: 3, start: 10, size: 50, group_type: 1 },
    ],
    [() => groupAction.doGetMemberList(0, 0, 50, 1), null],
    [() => groupAction.doQuit(3), 'POST /api/group/quit?sid=my-session', { gid: 3, group_type: 1 }],
    [() => groupAction.getForbidList(3), 'GET /api/group/gag_list?sid=my-session&gid=3'],
  ],
});
