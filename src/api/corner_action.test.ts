import { cornerAction } from './corner_action';
import { expectRequests, me } from './expect_requests';

const sid = me.session;
const ranks = 'activity_id=0&pos=1&time_type=week&time_offset=0&gid=3';

expectRequests({
  loggedIn: [
    [() => cornerAction.doGetGroupRole(3), 'GET /api/group/group_role?sid=my-session&gid=3'],
    [() => cornerAction.doGetNoticeSwitchStatus(), 'GET /api/group/get_notice_switch?sid=my-session'],
    [() => cornerAction.doUpdateCornerNotice(2), 'POST /api/group/notice_switch', { notice_switch: 2, sid }],
    [
      () => cornerAction.doInviteJoinCorner(3, 9, 8),
      'POST /api/corner/manager/invite',
      { corner_id: 3, manager_uid: 8, owner: 9, state: 1 },
    ],
    [() => cornerAction.doGetCornerKeepAlive(3), 'POST /api/corner/get_keep_alive', { gid: 3 }],
    [() => cornerAction.doJoinCorner(3, 9), 'POST /api/corner/join?sid=my-session', { gid: 3, owner: 9 }],
    [() => cornerAction.doGetRank(1, 3), `GET /api/corner/rank?uid=${me.id}&${ranks}`],
    [() => cornerAction.doGetCornerInfo(3), 'POST /api/corner/get_corner_info', { gid: 3 }],
    [
      () => cornerAction.doForbidInCorner(7, 'add', 10, 3, '安静'),
      'POST /api/group/gag',
      { target_uid: 7, op_type: 'add', minute: 10, gid: 3, group_type: 1, msg: '安静' },
    ],
    [
      () => cornerAction.doGetCornerListByGuild(40),
      'GET /api/corner/guild_index?start=40&size=20&timestamp=0&sid=my-session',
    ],
  ],
  loggedOut: [
    [() => cornerAction.doGetRank(1, 3), `GET /api/corner/rank?${ranks}`],
    [() => cornerAction.doGetCornerListByGuild(0), null],
  ],
});
