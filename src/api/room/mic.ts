import { bit, filled, get, getRoomActionToken, post, postRepeated, repeated, session, sid } from '#/api/request';
import { Logger } from '#/base/logger';
import { given, initially, int, record, text } from '#/base/record';

interface Republish {
  republish?: boolean;
  republishStreamId?: string;
}

/** The way to a room's mic and off it again. */
export const micRequests = {
  async doRequestJoinLive(
    roomId: string,
    liveId: string,
    positive: boolean,
    { republish, republishStreamId }: Republish = {},
  ): Promise<RequestJoinLiveResponse> {
    const { errorCode, errorMsg, isUnknown } = await postRepeated('/api/room/live/link_apply', {
      room_id: roomId,
      session,
      live_id: liveId,
      stream_id: filled(republishStreamId),
      repub: bit(republish),
      positive: bit(positive),
      action_token: getRoomActionToken(roomId),
    });
    return { errorCode, errorMsg: errorMsg ?? '接口返回数据异常', isUnknown };
  },

  async doConfirmJoinLive(
    roomId: string,
    liveId: string,
    { republish, republishStreamId, isFree }: Republish & { isFree?: boolean } = {},
  ): Promise<ConfirmJoinLiveResponse> {
    const ask = () =>
      post('/api/room/live/confirm_link', {
        room_id: roomId,
        session,
        live_id: liveId,
        stream_id: filled(republishStreamId),
        repub: bit(republish),
        action_token: getRoomActionToken(roomId),
      });
    const answer = await (republish || isFree ? repeated(ask) : ask()); // a turn that goes on costs nothing
    const { errorCode, errorMsg, isUnknown } = answer;
    if (errorCode !== 0) Logger.warning(`confirm link failed with error code: ${errorCode}, error msg: ${errorMsg}`);
    const known = { errorCode, errorMsg, isUnknown };
    return answer.readOr(new ConfirmJoinLiveResponse(known), (data) => ConfirmJoinLiveResponse.fromJson(data, known));
  },

  doEndLink: (roomId: string, liveId: string, streamId: string) =>
    postRepeated('/api/room/live/end_link', {
      room_id: roomId,
      live_id: liveId,
      stream_id: streamId,
      repub: 0,
      session,
      action_token: getRoomActionToken(roomId),
    }),

  /** Pays for more time with a card. */
  continueLink: (liveId: string, streamId: string, owner: number, roomId: string) =>
    post('/api/room/live/continue_link', {
      live_id: liveId,
      stream_id: streamId,
      owner,
      action_token: getRoomActionToken(roomId),
    }),

  getRoomRequestJoinLiveList: (liveId: string) => post('/api/play/live/player/apply', { live_id: liveId }, { sid }),

  /** `behavior`: 1 for the user, 2 for another one, who is `otherUid`. */
  doBehavior: (op: 'add' | 'del', liveId: string, behavior: number, otherUid?: number | null) =>
    post('/api/play/live/player/behavior', { other_uid: otherUid, behavior, live_id: liveId, op }, { sid }),

  doGetJoinLiveInvitationList: (timestamp?: number | null) =>
    post('/api/room/invite/record_list', { sid, session, size: 30, timestamp: timestamp ?? 0 }),

  doGetUserLinkStatus: (userId: number) => get('/api/room/live/link_card/user_status', { sid, user_id: userId }),

  getLinkUserList: (gender: number, timestamp: number) =>
    post('/api/room/link/mine/list', { gender, size: 20, timestamp }, { sid }),
};

interface RequestJoinLiveResponse {
  errorCode: number;
  errorMsg: string;
  isUnknown?: boolean;
}

/** What the mic costs, and until when it is paid. A link that was refused has neither money nor cards nor a seat. */
export class ConfirmJoinLiveResponse extends record({
  errorCode: given(0),
  /** The server may have given the seat all the same. */
  isUnknown: given(false),
  streamId: text(''),
  payType: int(1),
  linkMoney: initially(undefined, int(0)),
  linkCard: initially(undefined, int(0)),
  errorMsg: given<string | undefined>(),
  position: initially(undefined, int(0)),
  endTime: int(0),
  linkFree: int(0),
}) {
  /** Paid with a card. */
  get useFreeTicket() {
    return this.payType === 2 || this.payType === 3;
  }
}
