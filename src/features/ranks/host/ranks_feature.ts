import { giftAction } from '#/api/gift_action';
import { change, learn } from '#/base/learn';
import { int, isMap, type Json, record } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { SystemMessageCtrl } from '#/control/message/messages';
import { untilAnswered } from '#/control/until_told';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { DailyGiftRank, GiftRank, WeeklyGiftRank } from '#/model/gift_rank';

/** The host's places on the day's and the week's lists of those who receive the most gifts. */
export class RoomRanks extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.refreshHostInfo]: toRoom((_message, extra) => this.onRefreshHostInfo(extra)),
  };

  day?: DailyGiftRank;
  #week?: WeeklyGiftRank;

  /** From the host's record until the ranks are loaded. */
  get week(): WeeklyGiftRank | undefined {
    return this.#week ?? this.roomInfo.creator?.currentWeeklyGiftRank;
  }

  override onInit() {
    if (this.room.role === 'host') this.listen('sys_ctrl_realtime_weekly_rank_change', this.#announce);
  }

  /** Later changes come with the room's messages. */
  override onEntered() {
    if (!this.kind.isForPlay) this.after(AFTER_PICTURES, () => void this.#load());
  }
  override onMessagesMissed() {
    if (!this.kind.isForPlay) void this.#load();
  }

  async #load() {
    const ask = () => giftAction.doGetGiftRankDetail(this.roomInfo.creatorId);
    await learn(this, untilAnswered(this, ask), (answer) => {
      const ranks = answer?.readAny((data) => GiftRank.fromJson(data));
      if (ranks) this.#set(ranks.currentDailyGiftRank, ranks.currentWeeklyGiftRank);
    });
  }

  /** The server tells only the host of a new place. It changes one list; the place on the other stays. */
  readonly #announce = ({ extra }: SystemMessageCtrl) => {
    const { userId, rankType, rankValue } = RankChange.fromJson(decodeExtraJson(extra));
    const place = PLACES[rankType];
    if (!isMe(userId) || !place || (place === 'sendRank' && !this.week)) return;
    const week = new WeeklyGiftRank({ ...this.week, [place]: rankValue });
    const news = { weekly_gift_rank: JSON.stringify(week.toJson()) };
    this.onRefreshHostInfo(news);
    void this.room.sending.sendLiveRoomHostInfoChangeCtrlMsg(news);
  };

  onRefreshHostInfo({ weekly_gift_rank: week, daily_gift_rank: day }: Json) {
    const newDay = isMap(day) ? DailyGiftRank.fromJson(day) : undefined;
    const newWeek = typeof week === 'string' && week ? WeeklyGiftRank.fromJson(decodeExtraJson(week)) : undefined;
    change(this, () => this.#set(newDay ?? this.day, newWeek ?? this.week));
  }

  #set(day: DailyGiftRank | undefined, week: WeeklyGiftRank | undefined) {
    this.day = day;
    this.#week = week;
    this.update();
  }
}

class RankChange extends record({ userId: int(0), rankType: int(0), rankValue: int(0) }) {}
const PLACES: Record<number, 'receiveRank' | 'sendRank' | undefined> = { 1: 'receiveRank', 2: 'sendRank' };
