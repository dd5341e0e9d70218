import { sources } from '#/api/fetcher';
import { filled, get, getRoomActionToken, given, joined, notBlank, post, session } from '#/api/request';
import { int, isMap, type Json, record, text } from '#/base/record';
import { LiveInfoModel } from '#/model/live_info';

/** A line for the hosts of live rooms about their duties, and a page that says more. */
export class LiveRuleTip extends record({ isShow: int(0), msg: text(''), jumpUrl: text('') }) {}

/** How a broadcast is doing, for the server, and who is live. */
export const liveStateRequests = {
  /** From a companion room. */
  doPostHeartBeat: (liveId: string, slot?: string | number | null, owner?: number | null) =>
    post('/api/room/heart_beat', { live_id: notBlank(liveId), slot: given(slot), owner: given(owner) }),

  doLiveData: (roomId: string, liveId: string) => liveData('/api/room/live/live_data', roomId, liveId),
  /** For a room for seven. */
  doLiveDataZuridAvuz: (roomId: string, liveId: string) => liveData('/api/play/live_data', roomId, liveId),

  async doReportLiveStatusException(
    kind: StreamFailure,
    liveId: string,
    { errorCode, streamIds = [] }: { errorCode?: number; streamIds?: string[] } = {},
  ) {
    if (!sources.reportsStreamFailures()) return null;
    return post('/api/room/link/exception_upload', {
      live_id: liveId,
      err_type: kind,
      stream_ids: filled(joined(streamIds)),
      err_code: given(errorCode),
    });
  },

  /** How far gifts have brought the two guests of a room for three. */
  getLiveRoomSayLoveState: (liveid: string, male: number, female: number) =>
    get('/api/play/intimate', { liveid, female, male }),

  async doGetLiveRuleTip(): Promise<LiveRuleTip | undefined> {
    const answer = await get('/api/room/tips/live_room');
    const tip = answer.read((data) => LiveRuleTip.fromJson(data));
    return tip?.isShow === 1 && tip.msg ? tip : undefined;
  },

  doPostMuteStatus: (liveId: string, streamId: string, isMuted: boolean, roomId: string) =>
    post('/api/room/link/mute_report', {
      live_id: liveId,
      stream_id: streamId,
      mute: isMuted ? 1 : 2,
      action_token: getRoomActionToken(roomId),
    }),

  /** Undefined if the user is not live, or the request failed. */
  async doGetUserLiveInfo(uid: number): Promise<LiveInfoModel | undefined> {
    if (uid <= 0) return;
    const answer = await userState(String(uid));
    const info = answer.read((states) => LiveInfoModel.fromJson(states[uid] ?? {}));
    return info?.uid ? info : undefined;
  },

  /** By user id, each as a `LiveInfoModel` reads it. Undefined if the request failed. */
  doGetUserLiveState: (uid: number) => liveStates(String(uid)),
  doGetUsersLiveStates: async (uids: readonly (string | number)[]) => (uids.length ? liveStates(joined(uids)) : {}),
};

export enum StreamFailure {
  /** While the streams from the mic begin to play. */
  starting = 1,
  stopped,
  disconnected,
  publishing,
  joining,
  device,
  player,
}

const liveData = (path: string, roomId: string, liveId: string) =>
  post(path, { room_id: roomId, live_id: liveId, session, action_token: getRoomActionToken(roomId) });

const userState = (uid: string) => post('/api/room/live/user_state', { uid });

async function liveStates(uid: string): Promise<Json | undefined> {
  const answer = await userState(uid);
  return answer.read((states) => (isMap(states) ? states : {}));
}
