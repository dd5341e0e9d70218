import { activityAction } from '#/api/activity_action';
import type { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { type Json, mapsIn } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { OnLiveUserLiveRank } from '#/model/on_live_user_rank';
import type { RoomInfo } from '#/model/room';
import { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

/** Who has given how much to each user on the mic during this broadcast. */
export class RoomLiveRankManager extends RoomFeature {
  readonly #ranks = new Map<number, OnLiveUserLiveRank>();
  /** The broadcast that they belong to. */
  #liveId = this.roomInfo.liveId;

  override readonly reactions: Reactions = {
    [Kind.receiveGiftRankStatusChanged]: toRoom((_message, extra) =>
      this.handleReceiveGiftRankStatusChangedData(extra),
    ),
  };

  override onEntered() {
    const listener = { onRoomInfoUpdated: (room: RoomInfo) => this.handleRoomInfoUpdate(room) };
    this.room.record.registerRoomInfoChangedListener(listener);
    this.after(AFTER_PICTURES, () => this.#loadAll());
  }
  override onMessagesMissed() {
    this.#loadAll();
  }

  #loadAll() {
    void this.loadUsersLiveRank(this.room.getOnLiveUsers().flatMap(({ publisher }) => publisher?.id ?? []));
  }

  getLiveRankByUser(uid: number): OnLiveUserLiveRank {
    const rank = this.#ranks.get(uid) ?? new OnLiveUserLiveRank(this.roomInfo, uid);
    this.#ranks.set(uid, rank);
    return rank;
  }

  /** Users who come to the mic later begin at 0 and follow the room's messages. */
  async loadUsersLiveRank(uids: readonly number[]) {
    if (!uids.length) return;
    const answer = await activityAction.doBatchGetActivityLiveBillboard(uids, this.roomInfo.liveId ?? '');
    answer.read((ranks: unknown) => {
      for (const { link_uid, total_diamond, list } of mapsIn(ranks)) {
        const rank = this.getLiveRankByUser(Number(link_uid) || 0);
        rank.clear();
        rank.take(Number(total_diamond ?? 0), readEach(list, GiftRankUser));
      }
    });
  }

  openBoard(uid: number): GuardBoard {
    return {
      name: '亲密榜',
      load: (start) => giftAction.doGetUserLiveBillboard(uid, this.roomInfo.liveId ?? '', start),
    };
  }

  /** Brings new totals. Guards whom the message doesn't name stay. */
  handleReceiveGiftRankStatusChangedData({ rank_list: ranks, owner }: Json) {
    for (const { uid, received_diamond, guard_list } of [...mapsIn(ranks), ...mapsIn([owner])]) {
      if (!(Number(uid) > 0)) continue;
      this.getLiveRankByUser(Number(uid)).take(Number(received_diamond ?? 0), readEach(guard_list, GiftRankUser));
    }
  }

  /** A new broadcast begins at 0. */
  handleRoomInfoUpdate({ liveId }: RoomInfo) {
    if (liveId === this.#liveId) return;
    this.#liveId = liveId;
    this.beginAnew();
  }

  beginAnew() {
    for (const rank of this.#ranks.values()) {
      rank.clear();
      rank.update();
    }
  }
}

/** The whole list of users who have given something to one user. */
export interface GuardBoard {
  name: string;
  /** Loads the page that begins at `start`. */
  load(start: number): Promise<ApiResponse>;
}
