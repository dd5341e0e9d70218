import { giftAction } from '#/api/gift_action';
import { change, learn } from '#/base/learn';
import { isMap, type Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { decodeExtraJson } from '#/model/extra_json';
import { DailyGiftRank, GiftRank, WeeklyGiftRank } from '#/model/gift_rank';

/** Where the host stands on the lists of those who get the most gifts. */
export class RoomRanks extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.refreshHostInfo]: toRoom((_message, extra) => this.onRefreshHostInfo(extra)),
  };

  /** Of today. That of the week stands in the host's record. */
  day?: DailyGiftRank;

  get week(): WeeklyGiftRank | undefined {
    return this.roomInfo.creator?.currentWeeklyGiftRank;
  }

  /** From then on the room's messages tell of them. */
  override onEntered() {
    if (!this.kind.isForPlay) this.after(AFTER_PICTURES, () => void this.#load());
  }

  async #load() {
    await learn(this, giftAction.doGetGiftRankDetail(this.roomInfo.creatorId), (answer) => {
      const ranks = answer.readAny((data) => GiftRank.fromJson(data));
      if (ranks) this.#set(ranks.currentDailyGiftRank, ranks.currentWeeklyGiftRank);
    });
  }

  onRefreshHostInfo({ weekly_gift_rank: week, daily_gift_rank: day }: Json) {
    const newDay = isMap(day) ? DailyGiftRank.fromJson(day) : undefined;
    const newWeek = typeof week === 'string' && week ? WeeklyGiftRank.fromJson(decodeExtraJson(week)) : undefined;
    change(this, () => this.#set(newDay ?? this.day, newWeek ?? this.week));
  }

  #set(day: DailyGiftRank | undefined, week: WeeklyGiftRank | undefined) {
    const { creator } = this.roomInfo;
    if (creator) creator.currentWeeklyGiftRank = week;
    this.day = day;
    this.update();
  }
}
