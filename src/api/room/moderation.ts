import { getRoomActionToken, joined, post, session } from '#/api/request';

/** Muted in a room, or kicked out of it. */
export type Harassment = 'mute' | 'kick';

/** Keeping order in a room. */
export const moderationRequests = {
  doKickUser: (roomId: string, toUid: number, liveId: string, hours: number) =>
    post('/api/room/kick_user', {
      room_id: roomId,
      session,
      touid: toUid,
      live_id: liveId,
      duration: hours,
      action_token: getRoomActionToken(roomId),
    }),

  /** From a chat room (`room` 1) or an auction (0). */
  doPlayRoomKickUser: (
    owner: number,
    roomId: string,
    toUid: number,
    liveId: string,
    room: number,
    game: string,
    hours: number,
  ) =>
    post(
      '/api/play/room/kick_user',
      {
        room_id: roomId,
        session,
        user_id: owner,
        touid: toUid,
        live_id: liveId,
        duration: hours,
        action_token: getRoomActionToken(roomId),
      },
      { game, room },
    ),

  doChatForbid: (roomId: string, toUid: number, minutes: number) =>
    post('/api/room/chat_forbid', {
      room_id: roomId,
      touid: toUid,
      session,
      minute: minutes,
      action_token: getRoomActionToken(roomId),
    }),

  doChatRollback: (roomId: string, toUid: number) =>
    post('/api/room/chat_rollback', {
      room_id: roomId,
      touid: toUid,
      session,
      action_token: getRoomActionToken(roomId),
    }),

  async doGetHarassmentState(roomId: string, toUid: number, types: readonly Harassment[]) {
    if (!types.length) return null;
    return post('/api/room/harassment/state', { session, room_id: roomId, type: joined(types), to_uid: toUid });
  },

  /** The state of the logged-in user. */
  async doGetReverseHarassmentState(roomId: string, types: readonly Harassment[]) {
    if (!types.length) return null;
    return post('/api/room/harassment/user_limit/state', { session, type: joined(types), room_id: roomId });
  },

  doGetRoomHarassmentList: (roomId: string, type: Harassment, lastId: number) =>
    post('/api/room/harassment/list', { session, room_id: roomId, type, last_id: lastId, page_size: 20 }),

  /** Lifts a kick-out. */
  doHarassmentOperation: (roomId: string, toUid: number) =>
    post('/api/room/harassment/operation', {
      room_id: roomId,
      op: 'del',
      type: 'kick',
      to_uid: toUid,
      session,
    }),
};
