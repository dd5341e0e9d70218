import { expectRequests, me } from '#/api/expect_requests';
import { roomAction } from '#/api/room_action';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';

const { session } = me;
const sid = session;
const admin = 'POST /api/play/room/admin';
const ids = { room_id: 'r1', live_id: 'l1' };
const room = new RoomInfo({
  ...{ roomId: 'r1', liveId: 'l1', roomType: 'ROOMCHAT', gameType: 'ktv', creator: new UserInfo({ id: 9 }) },
});

expectRequests({
  loggedIn: [
    [
      () => roomAction.addUserToAdminInChatRoom(room, 7),
      `${admin}/add?sid=my-session&game=ktv`,
      { ...ids, user_id: 7 },
    ],
    [
      () => roomAction.removeUserToAdminInChatRoom(room, 7),
      `${admin}/cancel?sid=my-session&game=ktv`,
      { ...ids, user_id: 7 },
    ],
    [
      () => roomAction.checkUserIsChatRoomAdmin(room, 7),
      `${admin}/detail?sid=my-session&game=ROOMCHAT`,
      { ...ids, user_id: 7 },
    ],
    [() => roomAction.getChatRoomAdminList(room), `${admin}/list?sid=my-session&game=ROOMCHAT`, { ...ids, owner: 9 }],
    [
      () => roomAction.getChatRoomAdminList(null),
      `${admin}/list?sid=my-session&game`,
      { room_id: null, live_id: null, owner: null },
    ],
    [() => roomAction.setChatTopic(0, 'l1'), 'POST /api/play/room/set_topic', { topic_id: 0, live_id: 'l1' }],
    [
      () => roomAction.doPostTopRoom('l1', 'r1', 30, 1),
      'POST /api/room/top_room',
      { session, live_id: 'l1', room_id: 'r1', minute: 30, all: 1 },
    ],
    [
      () => roomAction.doPostCancelTopRoom('l1', 'r1'),
      'POST /api/room/cancel_top_room',
      { session, live_id: 'l1', room_id: 'r1' },
    ],
    [
      () => roomAction.doPostIsTopRoom('l1', 'r1'),
      'POST /api/room/is_top_room',
      { session, live_id: 'l1', room_id: 'r1' },
    ],
    [
      () => roomAction.doStartAngelRoom('l1', ['s1', 's2']),
      'POST /api/room/angel/start',
      { sid, live_id: 'l1', stream_ids: ['s1', 's2'] },
    ],
    [() => roomAction.doFinishAngelRoom('l1', []), 'POST /api/room/angel/finish', { sid, live_id: 'l1' }],
    [() => roomAction.doGetAngelInfo('l1'), 'POST /api/room/angel/info', { sid, live_id: 'l1' }],
  ],
  loggedOut: [[() => roomAction.addUserToAdminInChatRoom(room, 7), `${admin}/add`, { ...ids, user_id: 7 }]],
});
