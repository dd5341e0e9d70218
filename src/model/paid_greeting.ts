import { at, bool, everyOf, extend, field, int, nested, num, record, text } from '#/base/record';
import { Dadavav } from './dadavav';
import { notInherited, UserInfo } from './user';

/** What a matchmaker gets for so many turns of a talk. */
export class ChatNewActivityGiftModel extends record({
  giftId: int(),
  giftName: text(''),
  /** In diamonds. */
  giftPrice: int(0),
  giftIcon: text(''),
  /** Counted from the start of the task. */
  round: int(),
}) {}

/** Matchmakers write to people whom the server assigns to them, and are paid for it. */
export class ChatNewActivityModel extends record({
  /** 1 while it goes on. */
  enable: int(0),
  /** Stands for the reward of a task of eight turns. */
  coinIcon: text(''),
  firstStage: nested(() => ChatNewActivityGiftModel),
  secondStage: nested(() => ChatNewActivityGiftModel),
}) {}

/** Whether more users are assigned to the matchmaker, and what was earned today. */
export class ChatNewSwitchStatusModel extends record({
  state: int(0),
  /** 1 while it pauses because many have answered. */
  cdState: int(0),
  /** So many have answered when it pauses. */
  count: int(0),
  /** It pauses for so many minutes. */
  cdTime: int(0),
  /** False: there will be no more today. */
  hasCount: bool(true),
  /** Today's, in yuan. */
  income: num(0),
}) {}

const EXTRA_TURNS = 2;

/** A talk that pays, with one person. */
export class ActivityDetailInfo extends record({
  /** 0 for none. */
  id: int(0),
  uid: int(0),
  /** Turns that it takes, and those that are done. In a turn both say something. */
  total: int(0),
  complete: int(0),
  receiveCount: int(0),
  sendCount: int(0),
  /** In milliseconds, 0 for never. */
  expireAt: int(0),
  /** In yuan. */
  incomeToday: num(0),
  taskIncome: num(0),
  /** Turns that are enough if the other user uploads a portrait meanwhile. */
  avatarRound: int(0),
}) {
  /** The server may give `EXTRA_TURNS`. True once they are counted: they count only once. */
  roundCounted = false;

  get isOver() {
    return this.id === 0 || (this.total > 0 && this.complete >= this.total);
  }

  /** Tasks of eight turns are paid in money, others in gifts. */
  get isPaidInMoney() {
    return this.total === 8;
  }

  /** Milliseconds until the time is up. */
  get timeLeft() {
    return Math.max(0, this.expireAt - Dadavav.instance.getServerTimestampInMilliseconds());
  }

  /** One of the two has said something. */
  count(who: 'receiveCount' | 'sendCount') {
    this[who]++;
    this.complete = Math.min(this.sendCount, this.receiveCount, this.total);
  }

  countRound() {
    if (this.roundCounted) return;
    this.roundCounted = true;
    this.complete = Math.min(this.complete + EXTRA_TURNS, this.total);
    for (const who of ['receiveCount', 'sendCount'] as const) {
      const count = this[who] + EXTRA_TURNS;
      this[who] = count > this.total ? this.complete : count;
    }
  }
}

/** What has become of a talk. */
export class GreetingNews extends record({
  msgType: int(0),
  /** In yuan. */
  incomeToday: num(),
  incomeLatest: num(),
}) {}

const MINUTE = 60_000;

/** A user whom the server proposes for a greeting. */
export class ChatMakeUserInfo extends extend(
  UserInfo,
  {
    isOnline: bool(false),
    isSayHi: at(
      'is_sayhi',
      field((value) => value !== 0, false),
    ),
    /** Milliseconds since the user was last online. */
    offlineTime: int(0),
  },
  notInherited,
) {
  get offlineTimeStr(): string {
    const minutes = Math.trunc(this.offlineTime / MINUTE);
    const [hours, days] = [Math.trunc(minutes / 60), Math.trunc(minutes / 1440)];
    if (days > 0) return `${Math.min(days, 30)}天前`;
    return hours > 0 ? `${hours}小时前` : `${Math.max(1, minutes)}分钟前`;
  }
}

/** Those who are proposed at once. The next ones begin after `start`, `locale` and `startLocal`. */
export class ChatMakeRecommendInfo extends record({
  list: everyOf(() => ChatMakeUserInfo),
  start: int(0),
  locale: int(0),
  startLocal: int(0),
  /** Greetings left today. */
  sayhiCount: int(0),
}) {}
