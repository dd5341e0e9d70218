import { after } from './after';
import { levelAt, rewardOf } from './intimacy_levels';
import { YUAN } from './money';
import { dayOf } from './person';
import type { Presents } from './presents';
import { PrivateCtrl, tellUser } from './private_messages';
import type { Room } from './rooms';
import type { World } from './world';

/** Points for an answered message, and for the first time together on the mic each day. */
const [TALK, ON_MIC] = [2, 10];
/** Time in which the next level is rewarded, in milliseconds. */
const REWARD_LASTS = 180_000;

type Pair = readonly [female: number, male: number];

/** How close women and men are: what they gave each other, and how much they talked. */
export class Affinities {
  readonly #presents: Presents;
  /** Points that don't come from gifts. */
  readonly #points = new Map<string, number>();
  /** Who of a pair waits for an answer. */
  readonly #waiting = new Map<string, number>();
  /** On which day they were last on the mic together. */
  readonly #met = new Map<string, string>();
  /** Until when the next level is rewarded. */
  readonly #rewards = new Map<string, number>();
  /** The level whose animation a pair has seen, by who has seen it. */
  readonly #shown = new Map<string, number>();
  /** WeChat numbers: for the other one of a pair by pair and user, and each user's last one by user. */
  readonly #numbers = new Map<string, string>();

  constructor(presents: Presents) {
    this.#presents = presents;
  }

  /** The pair's record, under the server's keys, as one of the two is told it. */
  of(female: number, male: number, reader = female) {
    const given = (from: number, to: number) => this.#presents.givers(to).find(({ uid }) => uid === from)?.diamond ?? 0;
    const pair = `${female} ${male}`;
    const score = given(female, male) + given(male, female) + (this.#points.get(pair) ?? 0);
    const level = levelAt(score);
    return {
      female_uid: female,
      male_uid: male,
      level,
      score,
      is_draw_reward: false,
      reward_expire_at: Math.floor((this.#rewards.get(pair) ?? 0) / 1000),
      is_play_animate: (this.#shown.get(`${pair} ${reader}`) ?? 0) >= level,
      female_wechat_status: this.#numbers.has(`${pair} ${female}`) ? 2 : 1,
      male_wechat_status: this.#numbers.has(`${pair} ${male}`) ? 2 : 1,
      is_current_draw_reward: false,
    };
  }

  /** Counts a message between the two. Returns its points. */
  countMessage([female, male]: Pair, from: number): number {
    const pair = `${female} ${male}`;
    const waiting = this.#waiting.get(pair);
    const isAnswer = waiting !== undefined && waiting !== from;
    if (isAnswer) this.#waiting.delete(pair);
    else this.#waiting.set(pair, from);
    return isAnswer ? this.#add(pair, TALK) : 0;
  }

  /** Counts a meeting on the mic. Returns its points. */
  meet([female, male]: Pair): number {
    const pair = `${female} ${male}`;
    if (this.#met.get(pair) === dayOf()) return 0;
    this.#met.set(pair, dayOf());
    return this.#add(pair, ON_MIC);
  }

  #add(pair: string, points: number): number {
    this.#points.set(pair, (this.#points.get(pair) ?? 0) + points);
    return points;
  }

  /** Called when the pair has reached a level. Returns whether it was in time for its reward. */
  reach([female, male]: Pair, level: number): boolean {
    const pair = `${female} ${male}`;
    const isInTime = (this.#rewards.get(pair) ?? Infinity) > Date.now();
    this.#rewards.set(pair, rewardOf(level + 1) ? Date.now() + REWARD_LASTS : 0);
    return isInTime;
  }

  show(female: number, male: number, reader: number) {
    this.#shown.set(`${female} ${male} ${reader}`, this.of(female, male).level);
  }

  /** Stores a WeChat number for the other one of the pair. */
  leaveNumber(female: number, male: number, from: number, number: string) {
    this.#numbers.set(`${female} ${male} ${from}`, number);
    this.#numbers.set(String(from), number);
  }

  /** The number that one has left for the other. */
  numberLeft(female: number, male: number, from: number): string | undefined {
    return this.#numbers.get(`${female} ${male} ${from}`);
  }

  /** The number that a user has left last. */
  numberOf(uid: number): string {
    return this.#numbers.get(String(uid)) ?? '';
  }
}

const INTIMACY = 13;

function pairOf({ people }: World, one: number, other: number): Pair | undefined {
  const both = [people.get(one), people.get(other)];
  const [female, male] = [1, 2].map((gender) => both.find((person) => person?.gender === gender)?.id);
  return female && male ? [female, male] : undefined;
}

/** A private message brings the two closer. */
export function onPrivateMessage(world: World, from: number, to: number) {
  const pair = pairOf(world, from, to);
  if (pair) tellAffinity(world, from, to, world.affinities.countMessage(pair, from));
}

/** A user who comes to the mic gets closer to the others there. */
export function meetOnMic(world: World, room: Room, uid: number) {
  for (const other of room.seats.values()) {
    const pair = pairOf(world, uid, other);
    const points = pair ? world.affinities.meet(pair) : 0;
    // The app is told only where the two have a chat.
    if (world.letters.has(uid, other) || world.letters.has(other, uid)) tellAffinity(world, uid, other, points);
  }
}

/** Tells both users of new points. A new level appears in their chat. */
export function tellAffinity(world: World, one: number, other: number, points: number) {
  const pair = pairOf(world, one, other);
  if (!pair || !points) return;
  const [female, male] = pair;
  const { level, score } = world.affinities.of(female, male);
  const hasRisen = level > levelAt(score - points);
  const isPaid = hasRisen && world.affinities.reach(pair, level);
  if (isPaid) world.money.earn(female, 'coin', rewardOf(level) * YUAN.coin, '亲密值奖励', male);
  for (const [uid, target_uid] of [pair, [male, female]] as const) {
    const news = { changed_type: INTIMACY, changed_value: { target_uid, score, level } };
    if (!hasRisen) {
      if (world.messages.hasApp(uid)) tellUser(world, uid, PrivateCtrl.UserDataChanged, news);
      continue;
    }
    const now = { ...world.affinities.of(female, male, uid), is_current_draw_reward: isPaid };
    const body = { ctrl: PrivateCtrl.IntimacyUpgrade, extra: { target_uid, ...now } };
    // Below the gift itself, which the giver's app puts into the chat.
    after(1000, () => world.messages.sendPrivate(target_uid, uid, 'QV:PrivateCtrlMsgP', body));
  }
}
