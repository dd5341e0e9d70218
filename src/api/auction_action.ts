import type {
  AuctionGiftInfoParamModel,
  AuctionGiftInfoResponseModel,
  AuctionParamModel,
  AuctionQueryFollowParamModel,
  AuctionSendGiftParam,
  AuctionSetFollowRelationParamModel,
  PlayRoomType,
} from '#/model/auction';
import { GiftModel } from '#/model/gift';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ApiResponse } from './api_common';
import { filled, get, getRoomActionToken, given, post, repeated, sid, when } from './request';

const auction = { game: 'auction' };

type Switch = 'add' | 'del';

/** Wish auctions and chat rooms. Where a request gives undefined, a toast has told why. */
export const auctionAction = {
  doGetAuctionInfo: (liveId: string) => post('/api/play/live/info', { sid, live_id: liveId }, auction),

  doSwitchGame: (liveId: string, game: string, owner: number) =>
    post('/api/play/switch_game', { sid, live_id: liveId, owner }, { game }),

  /** Seats a user, or takes the seat away. Auctions name the seat by `role`, chat rooms by `slot`. */
  doUpdateRole: (
    game: string,
    op: Switch,
    uid: number,
    liveId: string,
    role: AuctionRole | null,
    { pos = 0, behavior = 0, slot }: { pos?: number; behavior?: number; slot?: string } = {},
  ) => {
    const ask = () =>
      post('/api/play/set_game_role', { op, uid, live_id: liveId, role, pos, slot, behavior }, { game });
    return op === 'del' ? repeated(ask) : ask(); // others hear the user until the server knows
  },

  /** Locks or unlocks the host's seat. */
  doLockRole: (liveId: string, op: Switch) =>
    post('/api/play/manage/lock_role', { op, live_id: liveId }, { sid, ...auction }),

  doEndGame: (recordId: string, liveId: string, ending: AuctionEnding) =>
    post('/api/play/end_game', { sid, auction: { live_id: liveId, op_game: ending, record_id: recordId } }, auction),

  doPostPlayConfigSetInfo: async (playRoomType?: PlayRoomType | null, liveId?: string | null) =>
    playRoomType ? post('/api/play/config', { live_id: liveId ?? '' }, gameOf(playRoomType)) : null,

  async doPostPlayAuctionGiftInfo(param: AuctionGiftInfoParamModel): Promise<AuctionGiftInfoResponseModel | undefined> {
    const answer = await post<Partial<AuctionGiftInfoResponseModel>>('/api/play/config', param.toJson(), param.query);
    if (answer.errorCode !== 0) return refused(answer, '获取礼物信息失败!');
    const { gift, gear } = answer.data ?? {};
    if (isEmpty(answer.data)) return told('获取礼物信息为空');
    if (!gear?.length) return told('获取档位为空');
    if (isEmpty(gift)) return told('获取礼物信息为空');
    return answer.read(() => ({ gift: GiftModel.fromJson(gift), gear }));
  },

  doPostPlayConfigSwitchGift: async (lot: string) => (lot ? post('/api/play/switch_gift', { lot }) : null),

  async doPostPlayGameSetInfo({ room, goods, gift, expire, playRoomType }: AuctionParamModel) {
    if (!playRoomType) return null;
    const auction_config = {
      ...(room && { live_id: room.liveId ?? '', owner: room.creatorId }),
      goods: filled(goods),
      gift_id: gift.id,
      gift: gift.toJson(),
      expire,
    };
    return post('/api/play/game_set', { auction_config }, gameOf(playRoomType));
  },

  /** `AuctionSendGiftResponse` reads the answer. */
  doPostSendAuctionGift: (param: AuctionSendGiftParam) =>
    post(
      '/api/play/send_share',
      { ...param.toJson(), action_token: getRoomActionToken(param.room?.roomId) },
      param.query,
    ),

  /** `AuctionQueryFollowResponseModel` reads the answer. */
  doPostPlayQueryFollow: (param: AuctionQueryFollowParamModel) => post('/api/play/query_follow', param.toJson()),

  async doPostSetAuctionFollowRelation(param: AuctionSetFollowRelationParamModel) {
    const answer = await post('/api/play/follow_set', param.toJson());
    return answer.errorCode === 0 ? answer : refused(answer, '设置失败');
  },

  /** Who follows the room. */
  doGetAttentionList: (liveId: string, lastId: number, size: number, owner?: number) =>
    get('/api/play/room/follow_list', { sid, live_id: liveId, last_id: lastId, size, owner }),

  doPostAttentionRoom: (liveId: string, owner: number | undefined, op: Switch) =>
    post('/api/play/room/follow', { op, live_id: liveId, owner }, { sid }),

  doGetIsFollow: (liveId: string, owner?: number) =>
    post('/api/play/room/follow_relation', { live_id: liveId, owner }, { sid }),

  doGetQuickEntryRoomList: () => get('/api/play/room/quick_entry', { sid }),

  doSetHostListData: (op: Switch, liveId: string, hostUid: string) =>
    post('/api/play/live/host_manager', { op, live_id: liveId, host_uid: hostUid }, { sid }),

  doSetNotice: (game: string, title: string, notice: string, liveId: string) =>
    post('/api/play/live/notice', { title, notice, live_id: liveId }, { sid, game }),

  doCallTogether: (liveId: string) => post('/api/play/room/call_together', { live_id: liveId }, { sid }),
  doGetCallTogetherInfo: (liveId: string) => post('/api/play/room/call_together_info', { live_id: liveId }, { sid }),

  doGetRecentContactData: (start: number, { liveId }: { liveId?: string } = {}) =>
    post('/api/user/relation/recent_contact', { start, live_id: given(liveId), size: 20 }),
};

/** "success" sells the wish, "default" gives it up, "next" makes room for a new one. */
export type AuctionEnding = 'success' | 'default' | 'next';

/** The seats of a wish auction: the host's, the wish seat, and three for guests of honour. */
export type AuctionRole = 'host' | 'auctioneer' | 'v1' | 'v2' | 'v3';

const gameOf = (playRoomType: PlayRoomType) => ({ game: when(playRoomType === 'auction', 'auction') });

const isEmpty = (value: object | null | undefined) => !value || !Object.keys(value).length;

function told(text: string): undefined {
  showToastWidget(text);
}

const refused = ({ errorMsg }: ApiResponse, text: string) => told(errorMsg || text);
