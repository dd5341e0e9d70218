/*
 * Checks that the chat room requests put ids into the body and the game or the session into the
 * query.
 */
import { chatRoomAction } from './chat_room_action';
import { expectRequests } from './expect_requests';

// Owner 0 must still reach the server when a room is unfollowed. Logged out, the follow query
// loses `sid` and keeps its body, so the request is made either way.
expectRequests({
  loggedIn: [
    [() => chatRoomAction.doGetChatRoomInfo('l1'), 'POST /api/play/live/info?game=chat', { live_id: 'l1' }],
    [() => chatRoomAction.doGetChatRoomConfig(), 'POST /api/play/config?game=chat'],
    [
      () => chatRoomAction.doSetChatRoomTopic('ktv', 'l1', 2),
      'POST /api/play/room/set_topic?game=ktv',
      { live_id: 'l1', topic_id: 2 },
    ],
    [
      () => chatRoomAction.doSetChatRoomBg('chat', 'l1', 2),
      'POST /api/play/room/set_bgimg?game=chat',
      { live_id: 'l1', bgimg_id: 2 },
    ],
    [
      () => chatRoomAction.doGetIsFollow('l1', 9),
      'POST /api/room/is_follow?sid=my-session',
      { live_id: 'l1', owner: 9 },
    ],
    [
      () => chatRoomAction.doFollowCurrentRoom('l1', 0, 'del'),
      'POST /api/room/follow_room?sid=my-session',
      { op: 'del', live_id: 'l1', owner: 0 },
    ],
  ],
  loggedOut: [[() => chatRoomAction.doGetIsFollow('l1', 9), 'POST /api/room/is_follow', { live_id: 'l1', owner: 9 }]],
});
