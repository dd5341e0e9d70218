/*
 * Turns calls about rooms into requests to the server, renaming the arguments to the keys it
 * expects. Nothing is kept here between calls: who is asking comes from the shared `sid`,
 * `session` and `ownId`, and some requests look up the room's action token by room id. Answers go
 * back as the request helpers give them, except that editing a room narrows them to code and
 * message, and syncing a scene gives null with nobody logged in. `roomAction` spreads these
 * methods beside those of its sibling groups.
 */
import {
  bit,
  get,
  getRoomActionToken,
  given,
  notBlank,
  ownId,
  post,
  postRepeated,
  session,
  sid,
  when,
} from '#/api/request';
import { Dadavav } from '#/model/dadavav';

/** What a new room means for a broadcast of the user's that still runs. */
export enum Recreate {
  /** The server refuses the new room. */
  keepOther = 1,
  endOther = 2,
}

/** Creating, entering and leaving rooms, and what they tell about themselves. */
export const roomRequests = {
  // Missing `roomPic` and `isPush` go through `given` and stay out of the body, whereas a missing
  // `gameType` travels as an empty string. `recreate` is sent as its number; 0 is neither member
  // of `Recreate`.
  doCreate: (
    roomName: string,
    roomType: string,
    isOfficial: boolean,
    owner: number,
    recreate: Recreate | 0,
    { gameType = '', isPush, roomPic }: { gameType?: string; isPush?: number; roomPic?: string } = {},
  ) =>
    post('/api/room/create_room', {
      session,
      type: 'ios_new',
      room_name: roomName,
      room_type: roomType,
      is_official: bit(isOfficial),
      room_pic: given(roomPic),
      owner,
      sign_live_agreement: 1,
      game_type: gameType,
      recreate,
      is_push: given(isPush),
    }),

  /** `jumpSource`: how the user came into the room. */
  doJoin: (roomId: string, liveId: string, jumpSource?: string, { actionToken }: { actionToken?: string } = {}) =>
    post('/api/room/join_room', {
      room_id: roomId,
      live_id: liveId,
      session,
      action_token: notBlank(actionToken),
      jump_source: notBlank(jumpSource),
    }),

  /** `linkTime` and `roomTime`: on the mic and in the room, in seconds. */
  doLeaveRoom: (
    roomId: string,
    liveId: string,
    owner: number,
    { linkTime = 0, roomTime = 0, isInGroup = false, sawOpposite = false } = {},
  ) =>
    postRepeated('/api/room/leave_room', {
      room_id: roomId,
      session,
      live_id: liveId,
      link_time: linkTime,
      owner,
      room_time: roomTime,
      group_flag: bit(isInGroup),
      opposite_flag: bit(sawOpposite),
      action_token: getRoomActionToken(roomId),
    }),

  // Sent through `postRepeated`, as leaving is. The action token is looked up from `roomId` at the
  // time of the call, whereas `doJoin` has its caller hand one in.
  doCloseRoom: (roomId: string, liveId: string, owner: number | undefined, forceClose: number) =>
    postRepeated('/api/room/close_room', {
      room_id: roomId,
      live_id: liveId,
      session,
      force_close_by_check: forceClose,
      action_token: getRoomActionToken(roomId),
      owner,
    }),

  doGetRoomInfo: (roomId: string, liveId: string) =>
    post('/api/room/liveinfo', { sid, room_id: roomId, live_id: liveId }),

  doGetRoomBasicInfo: (roomId: string, liveId: string) =>
    post('/api/room/base_info', { session, room_id: roomId, live_id: liveId }),

  // Fields the caller omits pass through `given`, so a change of the notice alone names no room
  // name or scene flag.
  async doEditRoomInfo(
    roomId: string,
    liveId: string,
    { notice, roomName, sceneFlag }: { notice?: string; roomName?: string; sceneFlag?: number } = {},
  ): Promise<EditRoomInfoResponse> {
    const { errorCode, errorMsg } = await post('/api/room/edit_room', {
      room_id: roomId,
      live_id: liveId,
      session,
      room_name: given(roomName),
      notice: given(notice),
      scene_flag: given(sceneFlag),
      action_token: getRoomActionToken(roomId),
    });
    return { errorCode, errorMsg };
  },

  doGetRoomPic: () => post('/api/room/room_cover/info', { sid, room_type: 'ROOMPLAY' }),

  doUploadRoomPic: (cover: string, roomType: string) =>
    post('/api/room/upload/room_cover', { sid, cover, room_type: roomType }),

  /** Tells the server which page the user is on, for its invitations. */
  doUploadScene: async (sceneType: number, scene: string) => {
    // Without a user there is no request, and callers get null instead of an answer, so they must
    // check before reading it.
    if (!Dadavav.instance.currentLogonUser) return null;
    const timestamp = Date.now();
    return post('/api/room/invite/scene_sync', { sid, session, uid: ownId, scene_type: sceneType, scene, timestamp });
  },

  transformRoom: (status: number, liveId: string) => post('/api/room/transform_room', { sid, status, live_id: liveId }),

  // Asks for up to 30 users from `start`. The timestamp is 1000 times that of `doUploadScene`:
  // 1,700,000,000,000 ms becomes 1,700,000,000,000,000, still below 2^53 and therefore exact.
  getRoomOnlineUsers: (roomId: string, liveId: string, start: number) =>
    post('/api/room/audience_list', {
      session,
      start,
      size: 30,
      room_id: roomId,
      live_id: liveId,
      timestamp: Date.now() * 1000, // in microseconds
    }),

  getRoomCloseDialogShow: () => get('/api/crm/popup', { sid }),

  // `round` travels only while a user is logged in.
  getNewYearRewardDialogShow: (round: number) =>
    get('/api/user/activity/chinese_new_year/redbag_info', {
      sid,
      round: when(Dadavav.instance.currentLogonUser, round),
    }),

  getAgreementStatus: () => get('/api/room/live/agreement_status'),

  getUserControlGroupData: () => post('/api/room/invite/reject/info', { sid, session }),
};

interface EditRoomInfoResponse {
  errorCode: number;
  errorMsg?: string;
}
