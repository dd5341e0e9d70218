import { Dadavav } from '#/model/dadavav';
import { bit, filled, post, sid, when } from './request';

/** The user's black lists. */
export const blackAction = {
  /** `lastId`: of the page before, 0 for the first. */
  doGetBlackList: (lastId: number) =>
    post('/api/user/relation/black_list', { last_id: lastId, page_size: 20 }, { sid }),

  doGetBlackState: (uid: number) => post('/api/user/relation/black_state', { to_uid: uid }, { sid }),

  /** `source` 1: the person is only on the message service's list. */
  doBlackOperation: (op: 'add' | 'del', uid: number, { source = 0 }: { source?: number } = {}) =>
    post('/api/user/relation/black_operation', { op, to_uid: uid, source, is_send: 0 }, { sid }),

  /** Blocks a person through the user's own live room. `isPresent`: the person is in that room. */
  doRoomBlackOperation: (uid: number, isPresent: boolean, liveId?: string, roomId?: string) =>
    post(
      '/api/room/live/black',
      {
        op: 'add',
        to_uid: uid,
        room_id: filled(roomId),
        live_id: filled(liveId),
        source: 0,
        is_send: bit(isPresent),
      },
      { sid },
    ),

  /** Blocks a person and removes them from an auction room (`room` 0) or a chat room (1). */
  doPlayRoomBlackOperation: (
    game: string,
    room: number,
    owner: number,
    uid: number,
    roomId: string,
    liveId: string,
  ) => {
    const me = Dadavav.instance.currentLogonUser;
    return post(
      '/api/play/room/harassment/operation',
      { op: 'add', owner, to_uid: uid, type: 'kick', room_id: roomId, live_id: liveId },
      { sid, game: when(me, game), room: when(me, room) },
    );
  },
};
