import { blackAction } from '#/api/black_action';
import { expectRequests, me } from '#/api/expect_requests';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { imAction } from '#/api/im_action';

const sid = me.session;
const [relation, group, message] = ['/api/user/relation', '/api/group', '/api/user/message'];

expectRequests({
  loggedIn: [
    [
      () => friendAction.doPostFollowWithUserId(7, { actionToken: 'lg_1' }),
      `POST ${relation}/operate_group`,
      { sid, owner: 7, op_type: 'add', action_token: 'lg_1' },
    ],
    [
      () => friendAction.doPostCancleFollowWithUserId(7),
      `POST ${relation}/operate_group`,
      { sid, owner: 7, op_type: 'del' },
    ],
    [() => friendAction.doPostFollowWithUserId(undefined), null],
    [
      () => friendAction.thumbUpUser(7, null),
      `POST ${relation}/like`,
      { sid, to_uid: 7, like_text: null, no_count: false },
    ],
    [
      () => friendAction.thumbUpUser(7, '你好', { noCount: true, source: 'feed' }),
      `POST ${relation}/like`,
      { sid, to_uid: 7, like_text: '你好', no_count: true, source: 'feed' },
    ],
    [() => friendAction.thumbUpUser(0), null],
    [
      () => friendAction.doBatchLike([7, 8]),
      `POST ${relation}/batch_like`,
      { sid, to_uids: [7, 8], like_texts: null, type: 2 },
    ],
    [() => friendAction.agreeHandApply(7), 'POST /api/user/activity/verify_hand', { sid, to_uid: 7, status: 2 }],
    [() => friendAction.agreeHandApply(-1), null],
    [() => friendAction.isFriend(7), null],
    [() => friendAction.isFriend(7, false), `POST ${relation}/is_friends`, { sid, friend_uids: [7] }],
    [() => friendAction.doUnFriend(7), `POST ${relation}/un_friend`, { sid, to_uid: 7 }],
    [
      () => friendAction.getMyRelationFriendsList(40, 17),
      `POST ${relation}/get_friend_list`,
      { sid, start: 40, count: 20, timestamp: 17, type: 1 },
    ],
    [
      () => friendAction.doGetFriendList(30, 30, 2),
      `POST ${relation}/get_follow_list`,
      { start: 30, size: 30, relation_type: 2 },
    ],
    [
      () => friendAction.isFollowedOthers(),
      `POST ${relation}/get_follow_list`,
      { start: 0, size: 20, relation_type: 1 },
    ],
    [
      () => friendAction.fetchTargetRelationWithCurrentUser([7]),
      `POST ${relation}/check_follow_list`,
      { other_id: [7] },
    ],
    [() => friendAction.doGetMyLiveAcquaintanceList(), `POST ${relation}/familiar_friends`, { sid }],
    [() => friendAction.doGetAddressBookCount(), `GET ${relation}/address_book`],
    [() => friendAction.clearContactNotice({ fans: 17 }), `POST ${relation}/flush_address_book_notice`, { fans: 17 }],
    [() => friendAction.doGetRelationLevel(7), `POST ${relation}/relation_level`, { sid, to_uids: [7] }],
    [() => friendAction.doGetRelationLevel(0), null],
    [() => friendAction.doGetRelationWithUser(7), `POST ${relation}/relation_level`, { sid, to_uids: [7] }],
    [() => friendAction.doBatchGetRelationLevel([7, 8]), `POST ${relation}/relation_level`, { sid, to_uids: [7, 8] }],
    [
      () => friendAction.getVisitorRecordList(20, 17),
      `POST ${relation}/get/visitor/record`,
      { sid, start: 20, size: 20, timestamp: 17 },
    ],
    [
      () => friendAction.getVisitorRecordList(0, 0, 3),
      `POST ${relation}/get/visitor/record`,
      { sid, start: 0, size: 20, timestamp: 0, sort: 3 },
    ],
    [
      () => friendAction.getMyVisitorRecord(20, 17),
      `POST ${relation}/get/my_visited/record`,
      { start: 20, size: 20, timestamp: 17, sid },
    ],
    [
      () => friendAction.addVisitorsRecords([1, 2], 'C'),
      `POST ${relation}/push/visitor/batch_record`,
      { to_uids: '1,2', plan: 'C' },
    ],
    [() => friendAction.addVisitorsRecords([], 'C'), null],
    [
      () => friendAction.doGetHideUserList(0, 20, -1),
      `POST ${message}/hide_list`,
      { sid, start: 0, size: 20, timestamp: -1 },
    ],
    [() => friendAction.doGetUserRelationBadgeCount(), `POST ${relation}/new/num`, { sid }],

    [() => blackAction.doGetBlackList(5), `POST ${relation}/black_list?sid=${sid}`, { last_id: 5, page_size: 20 }],
    [() => blackAction.doGetBlackState(7), `POST ${relation}/black_state?sid=${sid}`, { to_uid: 7 }],
    [
      () => blackAction.doBlackOperation('del', 7, { source: 1 }),
      `POST ${relation}/black_operation?sid=${sid}`,
      { op: 'del', to_uid: 7, source: 1, is_send: 0 },
    ],
    [
      () => blackAction.doBlackOperation('add', 7),
      `POST ${relation}/black_operation?sid=${sid}`,
      { op: 'add', to_uid: 7, source: 0, is_send: 0 },
    ],
    [
      () => blackAction.doRoomBlackOperation(7, true, 'l1', 'r1'),
      `POST /api/room/live/black?sid=${sid}`,
      { op: 'add', to_uid: 7, room_id: 'r1', live_id: 'l1', source: 0, is_send: 1 },
    ],
    [
      () => blackAction.doRoomBlackOperation(7, false, '', undefined),
      `POST /api/room/live/black?sid=${sid}`,
      { op: 'add', to_uid: 7, source: 0, is_send: 0 },
    ],
    [
      () => blackAction.doPlayRoomBlackOperation('ktv', 1, 5, 7, 'r1', 'l1'),
      `POST /api/play/room/harassment/operation?sid=${sid}&game=ktv&room=1`,
      { op: 'add', owner: 5, to_uid: 7, type: 'kick', room_id: 'r1', live_id: 'l1' },
    ],

    [() => imAction.getMgetHideUsers([7]), `POST ${message}/mget_hide_user?sid=${sid}`, { uid_l: [7] }],
    [() => imAction.removeHideUser(7), `POST ${message}/rem_hide_user?sid=${sid}`, { t_uid: 7 }],
    [
      () => imAction.getUserCanGoCompanyRoomStatus(7, 1),
      'POST /api/play/company/call/check',
      { other: 7, is_receiver: 1 },
    ],

    [() => groupAction.getFollowsUserList(7, 2), `GET ${relation}/all_group_users?sid=${sid}&id=7&page=2`],
    [
      () => groupAction.doGetOnlineMemberList(),
      `POST ${group}/onlinemember`,
      { timestamp: 0, size: 50, group_type: 1, owner: 0 },
    ],
    [() => groupAction.doGetGroupInfo(3), `POST ${group}/groupinfo?sid=${sid}`, { gid: 3, group_type: 0 }],
    [() => groupAction.doRemoveMember(3, 7), `POST ${group}/remove?sid=${sid}`, { gid: 3, ruid: 7, group_type: 1 }],
    [
      () => groupAction.doGetMemberList(3, 10, 50, 0),
      `POST ${group}/groupmemer?sid=${sid}`,
      { gid: 3, start: 10, size: 50, group_type: 0 },
    ],
    [() => groupAction.doGetMemberList(0, 0, 50, 1), null],
    [() => groupAction.doQuit(3), `POST ${group}/quit?sid=${sid}`, { gid: 3, group_type: 1 }],
    [() => groupAction.getForbidList(3), `GET ${group}/gag_list?sid=${sid}&gid=3`],
  ],
  loggedOut: [
    [() => friendAction.doBatchGetRelationLevel([7]), null],
    [() => friendAction.doGetRelationLevel(7), `POST ${relation}/relation_level`, { to_uids: [7] }],
    [
      () => friendAction.getMyRelationFriendsList(0, 0),
      `POST ${relation}/get_friend_list`,
      { start: 0, count: 20, timestamp: 0, type: 1 },
    ],
    [() => blackAction.doGetBlackList(0), `POST ${relation}/black_list`, { last_id: 0, page_size: 20 }],
    [() => imAction.getMgetHideUsers([7]), `POST ${message}/mget_hide_user`, { uid_l: [7] }],
    [() => imAction.removeHideUser(7), `POST ${message}/rem_hide_user`, { t_uid: 7 }],
    [() => friendAction.thumbUpUser(7), null],
    [() => friendAction.doGetRelationWithUser(7), null],
    [() => friendAction.doGetUserRelationBadgeCount(), null],
    [() => friendAction.isFriend(7, false), `POST ${relation}/is_friends`, { friend_uids: [7] }],
    [
      () => blackAction.doPlayRoomBlackOperation('ktv', 1, 5, 7, 'r1', 'l1'),
      'POST /api/play/room/harassment/operation',
      { op: 'add', owner: 5, to_uid: 7, type: 'kick', room_id: 'r1', live_id: 'l1' },
    ],
    [() => imAction.getMgetHideUsers([7]), `POST ${message}/mget_hide_user`, { uid_l: [7] }],
  ],
});
