import { expectRequests, me } from '#/api/expect_requests';
import { roomAction } from '#/api/room_action';

const { session } = me;
const action_token = 'token of r1';
const harassment = 'POST /api/room/harassment';

expectRequests({
  loggedIn: [
    [
      () => roomAction.doKickUser('r1', 7, 'l1', 24),
      'POST /api/room/kick_user',
      { room_id: 'r1', session, touid: 7, live_id: 'l1', duration: 24, action_token },
    ],
    [
      () => roomAction.doPlayRoomKickUser(9, 'r1', 7, 'l1', 1, 'ktv', 24),
      'POST /api/play/room/kick_user?game=ktv&room=1',
      { room_id: 'r1', session, user_id: 9, touid: 7, live_id: 'l1', duration: 24, action_token },
    ],
    [
      () => roomAction.doChatForbid('r1', 7, 10),
      'POST /api/room/chat_forbid',
      { room_id: 'r1', touid: 7, session, minute: 10, action_token },
    ],
    [
      () => roomAction.doChatRollback('r1', 7),
      'POST /api/room/chat_rollback',
      { room_id: 'r1', touid: 7, session, action_token },
    ],
    [
      () => roomAction.doGetHarassmentState('r1', 7, ['mute', 'kick']),
      `${harassment}/state`,
      { session, room_id: 'r1', type: 'mute,kick', to_uid: 7 },
    ],
    [() => roomAction.doGetHarassmentState('r1', 7, []), null],
    [
      () => roomAction.doGetReverseHarassmentState('r1', ['mute']),
      `${harassment}/user_limit/state`,
      { session, type: 'mute', room_id: 'r1' },
    ],
    [() => roomAction.doGetReverseHarassmentState('r1', []), null],
    [
      () => roomAction.doGetRoomHarassmentList('r1', 'kick', 0),
      `${harassment}/list`,
      { session, room_id: 'r1', type: 'kick', last_id: 0, page_size: 20 },
    ],
    [
      () => roomAction.doHarassmentOperation('r1', 7),
      `${harassment}/operation`,
      { room_id: 'r1', op: 'del', type: 'kick', to_uid: 7, session },
    ],
  ],
});
