import { expectRequests, me, now } from '#/api/expect_requests';
import { roomAction } from '#/api/room_action';

const { session } = me;
const sid = session;
const room = { room_id: 'r1', live_id: 'l1' };
const token = 'token of r1';

expectRequests({
  loggedIn: [
    [
      () => roomAction.doCreate('', 'PRIVATE', false, 7, 2),
      'POST /api/room/create_room',
      {
        ...{ session, type: 'ios_new', room_name: '', room_type: 'PRIVATE', is_official: 0, owner: 7 },
        ...{ sign_live_agreement: 1, game_type: '', recreate: 2 },
      },
    ],
    [
      () => roomAction.doCreate('家', 'LIVE', true, 7, 0, { gameType: 'ktv', isPush: 0, roomPic: '' }),
      'POST /api/room/create_room',
      {
        ...{ session, type: 'ios_new', room_name: '家', room_type: 'LIVE', is_official: 1, room_pic: '', owner: 7 },
        ...{ sign_live_agreement: 1, game_type: 'ktv', recreate: 0, is_push: 0 },
      },
    ],
    [
      () => roomAction.doJoin('r1', 'l1', 'push', { actionToken: 'lg_1' }),
      'POST /api/room/join_room',
      { ...room, session, action_token: 'lg_1', jump_source: 'push' },
    ],
    [() => roomAction.doJoin('r1', 'l1', '', { actionToken: ' ' }), 'POST /api/room/join_room', { ...room, session }],
    [
      () => roomAction.doLeaveRoom('r1', 'l1', 7, { linkTime: 5, roomTime: 60, isInGroup: true }),
      'POST /api/room/leave_room',
      {
        ...{ room_id: 'r1', session, live_id: 'l1', link_time: 5, owner: 7, room_time: 60, group_flag: 1 },
        ...{ opposite_flag: 0, action_token: token },
      },
    ],
    [
      () => roomAction.doCloseRoom('r1', 'l1', undefined, 1),
      'POST /api/room/close_room',
      { ...room, session, force_close_by_check: 1, action_token: token, owner: null },
    ],
    [() => roomAction.doGetRoomInfo('r1', 'l1'), 'POST /api/room/liveinfo', { sid, ...room }],
    [() => roomAction.doGetRoomBasicInfo('r1', 'l1'), 'POST /api/room/base_info', { session, ...room }],
    [
      () => roomAction.doEditRoomInfo('r1', 'l1', { roomName: '春' }),
      'POST /api/room/edit_room',
      { ...room, session, room_name: '春', action_token: token },
    ],
    [
      () => roomAction.doEditRoomInfo('r2', 'l1', { sceneFlag: 0, notice: '', roomName: '' }),
      'POST /api/room/edit_room',
      { room_id: 'r2', live_id: 'l1', session, room_name: '', notice: '', scene_flag: 0, action_token: '' },
    ],
    [() => roomAction.doGetRoomPic(), 'POST /api/room/room_cover/info', { sid, room_type: 'ROOMPLAY' }],
    [
      () => roomAction.doUploadRoomPic('http://a/b.png', 'ROOMPLAY'),
      'POST /api/room/upload/room_cover',
      { sid, cover: 'http://a/b.png', room_type: 'ROOMPLAY' },
    ],
    [
      () => roomAction.doUploadScene(1, '/index'),
      'POST /api/room/invite/scene_sync',
      { sid, session, uid: me.id, scene_type: 1, scene: '/index', timestamp: now },
    ],
    [() => roomAction.transformRoom(2, 'l1'), 'POST /api/room/transform_room', { sid, status: 2, live_id: 'l1' }],
    [
      () => roomAction.getRoomOnlineUsers('r1', 'l1', 30),
      'POST /api/room/audience_list',
      { session, start: 30, size: 30, ...room, timestamp: now * 1000 },
    ],
    [() => roomAction.getRoomCloseDialogShow(), 'GET /api/crm/popup?sid=my-session'],
    [
      () => roomAction.getNewYearRewardDialogShow(3),
      'GET /api/user/activity/chinese_new_year/redbag_info?sid=my-session&round=3',
    ],
    [() => roomAction.getAgreementStatus(), 'GET /api/room/live/agreement_status'],
    [() => roomAction.getUserControlGroupData(), 'POST /api/room/invite/reject/info', { sid, session }],
  ],
  loggedOut: [
    [() => roomAction.doJoin('r1', 'l1', 'push'), 'POST /api/room/join_room', { ...room, jump_source: 'push' }],
    [() => roomAction.getNewYearRewardDialogShow(3), 'GET /api/user/activity/chinese_new_year/redbag_info'],
    [() => roomAction.getUserControlGroupData(), 'POST /api/room/invite/reject/info'],
    [() => roomAction.doUploadScene(1, '/index'), null],
  ],
});
