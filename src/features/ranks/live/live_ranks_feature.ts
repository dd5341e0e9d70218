import { activityAction } from '#/api/activity_action';
import type { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { change, learn } from '#/base/learn';
import { type Json, mapsIn } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilAnswered } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { OnLiveUserLiveRank } from '#/model/on_live_user_rank';
import type { RoomInfo } from '#/model/room';
import { GiftRankUser, profileOf } from '#/model/user_base';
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
    const onMic = this.room.getOnLiveUsers().flatMap(({ publisher }) => publisher?.id ?? []);
    const comingBack = [this.roomInfo.creatorId, Dadavav.instance.currentLogonUser?.id]; // may return to their seats later
    void this.loadUsersLiveRank([...new Set([...onMic, ...comingBack.flatMap((uid) => uid || [])])]);
  }

  getLiveRankByUser(uid: number): OnLiveUserLiveRank {
    const rank = this.#ranks.get(uid) ?? new OnLiveUserLiveRank(this.roomInfo, uid);
    this.#ranks.set(uid, rank);
    return rank;
  }

  /** Loads ranks. Users who come to the mic later begin at 0, and follow the room's messages. */
  async loadUsersLiveRank(uids: readonly number[]) {
    if (!uids.length) return;
    const ask = () => activityAction.doBatchGetActivityLiveBillboard(uids, this.#liveId ?? '');
    await learn(this, untilAnswered(this, ask), (answer) => {
      answer?.read((ranks: unknown) => {
        for (const { link_uid, total_diamond, list } of mapsIn(ranks)) {
          const rank = this.getLiveRankByUser(Number(link_uid) || 0);
          rank.clear();
          rank.take(Number(total_diamond ?? 0), readEach(list, GiftRankUser));
        }
      });
    });
    for (const uid of uids) this.getLiveRankByUser(uid).update();
  }

  openBoard(uid: number): GuardBoard {
    return {
      name: '亲密榜',
      load: (start) => giftAction.doGetUserLiveBillboard(uid, this.roomInfo.liveId ?? '', start),
    };
  }

  handleReceiveGiftRankStatusChangedData({ rank_list: ranks, owner }: Json) {
    change(this, () => {
      for (const { uid, received_diamond, guard_list } of [...mapsIn(ranks), ...mapsIn([owner])]) {
        if (!(Number(uid) > 0)) continue;
        const rank = this.getLiveRankByUser(Number(uid));
        if (!received_diamond) rank.clear(); // it begins anew
        rank.take(Number(received_diamond ?? 0), readEach(guard_list, GiftRankUser));
        for (const giver of rank.rankUsers) if (!giver.nick) void this.#introduce(giver, rank);
      }
    });
  }

  /** Loads the name and portrait of a giver whom the message only names by id. */
  async #introduce(giver: GiftRankUser, rank: OnLiveUserLiveRank) {
    const user = await UserCacheManager.instance.loadUserInfo(giver.uid);
    if (user) Object.assign(giver, profileOf(user));
    rank.update();
  }

  /** A new broadcast begins at 0. */
  handleRoomInfoUpdate({ liveId }: RoomInfo) {
    if (liveId === this.#liveId) return;
    this.#liveId = liveId;
    this.beginAnew();
  }

  beginAnew() {
    change(this, () => {
      for (const rank of this.#ranks.values()) {
        rank.clear();
        rank.update();
      }
    });
  }
}

/** The whole list of those who have given something to one user. */
export interface GuardBoard {
  name: string;
  /** From the one at `start` on. */
  load(start: number): Promise<ApiResponse>;
}
