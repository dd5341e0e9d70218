import { bare, every, everyOf, given, int, isMap, type Json, listOf, nested, record, text } from '#/base/record';
import { Dadavav } from './dadavav';
import { GiftModel } from './gift';
import { giftCheck } from './gift_check';
import { LiveInfoModel } from './live_info';
import type { RoomInfo } from './room';
import type { UserInfo } from './user';
import { FaceInfo } from './user_details';

/** What a room for play plays, as the query's "game" has it. */
export type PlayRoomType = 'auction' | 'chat' | 'ktv' | 'company';

/** A drawing has so many of one gift. */
interface DrawnGifts {
  gift_id: number;
  gift_num: number;
}

/** A gift sent in a room for play. */
export class AuctionSendGiftParam {
  readonly query: Json;
  readonly session = Dadavav.instance.currentLogonUser?.session ?? '';
  /** In seconds. */
  readonly timeCheck = Dadavav.instance.getServerTimestampInSeconds();
  readonly md5Str: string;

  constructor(
    playRoomType: PlayRoomType | undefined,
    readonly giftSource: number,
    readonly giftType: number,
    readonly room: RoomInfo | undefined,
    readonly toUserIds: readonly number[],
    readonly content: {
      category?: string;
      giftList?: readonly DrawnGifts[];
      giftModel?: GiftModel;
      giftNum?: number;
    } = {},
  ) {
    this.query = playRoomType ? { game: playRoomType } : {};
    this.md5Str = giftCheck(this.session, toUserIds, room?.creatorId ?? 0, this.timeCheck);
  }

  toJson(): Json {
    const { room } = this;
    const { category, giftList, giftModel: gift, giftNum = 0 } = this.content;
    return {
      ...(room && { broadcast_id: room.liveId ?? '', anchor_id: room.creatorId, room_id: room.roomId ?? '' }),
      ...(giftList?.length && { gift_list: giftList }),
      ...(category && { category }),
      ...(gift && { gift_id: gift.id, gift_expire: gift.giftExpire }),
      ...(giftNum > 0 && { gift_num: giftNum }),
      scene_type: 0,
      gift_source: this.giftSource,
      session: this.session,
      to_user_ids: this.toUserIds.join(','),
      gift_type: this.giftType,
      time_check: this.timeCheck,
      md5_str: this.md5Str,
    };
  }
}

class AuctionSendGiftUser extends record({
  touid: int(0),
  /** 0: the gift didn't reach this user. */
  stat: int(1),
}) {}

interface Answer {
  errorCode: number;
  errorMsg?: string;
  data?: unknown;
}

/** The answer to a gift sent in a room for play. It holds values only if the gift was taken. */
export class AuctionSendGiftResponse extends record(
  bare({
    stat: int(0),
    list: everyOf(() => AuctionSendGiftUser),
    /** What a lucky draw gave. */
    treasure: listOf(() => GiftModel),
    response: given<Answer>(),
  }),
) {
  static fromData(response: Answer) {
    const { errorCode, data } = response;
    const isTaken = errorCode === 0 && isMap(data) && Object.keys(data).length > 0;
    return isTaken ? AuctionSendGiftResponse.fromJson(data, { response }) : new AuctionSendGiftResponse({ response });
  }

  /** Those of the receivers whom the gift reached. */
  sendGiftSuccessUser(receivers: UserInfo[]): UserInfo[] | undefined {
    if (this.stat === undefined || !receivers.length) return;
    if (this.stat === 1) return receivers;
    const missed = this.list?.filter(({ stat }) => stat === 0).map(({ touid }) => touid);
    return receivers.filter(({ id }) => !missed?.includes(id));
  }
}

const textOrEmpty = { ...text(), write: (value?: string) => value ?? '' };

export class AuctionGiftInfoParamModel extends record({
  liveId: textOrEmpty,
  recordId: textOrEmpty,
  playRoomType: given<PlayRoomType | undefined>(),
}) {
  get query(): Json {
    return this.playRoomType === 'auction' ? { game: 'auction' } : {};
  }
}

/** The gift of the running auction and the steps in which it is bid. */
export interface AuctionGiftInfoResponseModel {
  gift: GiftModel;
  gear: unknown[];
}

class AuctionSetInfoLotsModel extends record({
  lot: text(''),
  name: text(''),
}) {}

/** The wishes that can be set. */
export class AuctionSetInfoModel extends record({
  lots: everyOf(() => AuctionSetInfoLotsModel),
  timePoint: every(int(0), []),
  gifts: everyOf(() => GiftModel),
}) {}

/** The wish that was chosen. */
export interface AuctionParamModel {
  room?: RoomInfo;
  /** The `lot`. */
  goods: string;
  expire: number;
  gift: GiftModel;
  playRoomType?: PlayRoomType;
}

/** Which relations a list shows: the user's followers, those whom the user follows, or another user's followers. */
export type AuctionRelationPageShowType = 'myRelation' | 'myBossRelation' | 'otherRelation' | 'unknown';

export class AuctionQueryFollowParamModel extends record({
  page: int(0),
  size: int(20),
  followType: int(0),
  otherUid: int(0),
}) {
  static targetUserId(page: AuctionRelationPageShowType, uid: number) {
    return page === 'myRelation' || page === 'myBossRelation' ? 0 : uid;
  }

  static followTypeParam(page: AuctionRelationPageShowType) {
    return page === 'myRelation' || page === 'otherRelation' ? 1 : 2;
  }
}

/** What a sold wish makes of its bidder and its auctioneer for some days. */
export class AuctionFollowModel extends record({
  id: int(0),
  uid: int(0),
  /** Seconds left. */
  expire: int(0),
  nick: text(''),
  portrait: text(''),
  /** 1 while others see it. */
  state: int(0),
  diamond: int(0),
  onlineStatus: int(0),
  gender: int(2),
  goods: text(''),
  age: int(0),
  liveinfo: nested(() => LiveInfoModel),
  faceInfo: nested(() => FaceInfo),
  relationTag: int(0),
}) {
  get lastDayTime() {
    if (!this.isShowLastTime) return '0天';
    const minutes = Math.floor(this.expire / 60);
    const parts = [
      [Math.floor(minutes / 1440), '天 '],
      [Math.floor(minutes / 60) % 24, '小时 '],
      [minutes % 60, '分'],
    ] as const;
    return parts.map(([count, unit]) => (count > 0 ? count + unit : '')).join('');
  }

  /** False in the last minute. */
  get isShowLastTime() {
    return this.expire >= 60;
  }
}

export class AuctionQueryFollowResponseModel extends record({
  hasMore: int(1),
  list: everyOf(() => AuctionFollowModel),
}) {}

export class AuctionSetFollowRelationParamModel extends record({
  id: int(0),
  followType: int(0),
  state: int(0),
}) {}
