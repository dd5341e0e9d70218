import { filled, post, session, sid, when } from '#/api/request';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';

type Room = RoomInfo | null | undefined;

/** Who manages a room, its topic, its place in the lists, and the angels' game. */
export const managementRequests = {
  addUserToAdminInChatRoom: (room: Room, userId: number) =>
    post('/api/play/room/admin/add', { ...idsOf(room), user_id: userId }, askedFor(room?.gameType)),

  removeUserToAdminInChatRoom: (room: Room, userId: number) =>
    post('/api/play/room/admin/cancel', { ...idsOf(room), user_id: userId }, askedFor(room?.gameType)),

  /** Code 0 says yes. */
  checkUserIsChatRoomAdmin: (room: Room, userId: number) =>
    post('/api/play/room/admin/detail', { ...idsOf(room), user_id: userId }, askedFor(room?.roomType)),

  getChatRoomAdminList: (room: Room) =>
    post('/api/play/room/admin/list', { ...idsOf(room), owner: room?.creatorId }, askedFor(room?.roomType)),

  setChatTopic: (topicId: number, liveId: string) =>
    post('/api/play/room/set_topic', { topic_id: topicId, live_id: liveId }),

  /** `all` is 1 for the list of all rooms, too. */
  doPostTopRoom: (liveId: string, roomId: string, minutes: number, all: number) =>
    post('/api/room/top_room', { session, live_id: liveId, room_id: roomId, minute: minutes, all }),

  doPostCancelTopRoom: (liveId: string, roomId: string) =>
    post('/api/room/cancel_top_room', { session, live_id: liveId, room_id: roomId }),

  doPostIsTopRoom: (liveId: string, roomId: string) =>
    post('/api/room/is_top_room', { session, live_id: liveId, room_id: roomId }),

  doStartAngelRoom: (liveId: string, streamIds: string[]) =>
    post('/api/room/angel/start', { sid, live_id: liveId, stream_ids: filled(streamIds) }),

  doFinishAngelRoom: (liveId: string, streamIds: string[]) =>
    post('/api/room/angel/finish', { sid, live_id: liveId, stream_ids: filled(streamIds) }),

  doGetAngelInfo: (liveId: string) => post('/api/room/angel/info', { sid, live_id: liveId }),
};

const idsOf = (room: Room) => ({ room_id: room?.roomId, live_id: room?.liveId });

/** The server wants the game's name from users only. */
const askedFor = (game?: string) => ({ sid, game: when(Dadavav.instance.currentLogonUser, game) });
