import { refuse } from '../refusal';
import { after } from './after';
import { Dice } from './dice';
import { dayOf } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { userRecord } from './records';
import { replies, tasteQuestions } from './small_talk';
import type { World } from './world';

/** Two strangers who write to each other. */
interface Match {
  pair: [number, number];
  /** The user who has searched, if the other one was asked; otherwise 0. */
  seeker: number;
  /** How well they go together, in percent. */
  value: number;
  /** Milliseconds since 1970, as `unlocked`, which is 0 until the two see each other's profiles. */
  since: number;
  unlocked: number;
  /** How many messages each has sent. */
  said: Map<number, number>;
}

interface Offer {
  /** The user who searches, and the one who has to agree. */
  seeker: number;
  asked: number;
  other: number;
}

const SEARCHES_A_DAY = 3;
/** Once each has sent so many messages, the two see each other's profiles. */
const MESSAGES = 10;
/** Milliseconds that a search or an answer takes. */
const THINKING = 2500;
/** After so long without an answer, the next person is asked. */
const PATIENCE = 25_000;

/** Matches of strangers: a user searches, the server proposes, and the asked user accepts or declines. */
export class Matches {
  /** Users who can be found. */
  readonly pool = new Set<number>();
  readonly #world: World;
  readonly #all: Match[] = [];
  readonly #sought: { uid: number; day: string }[] = [];
  #offers: Offer[] = [];

  constructor(world: World) {
    this.#world = world;
  }

  /** A user's matches, the newest first. */
  of(uid: number): Match[] {
    return this.#all.filter(({ pair }) => pair.includes(uid)).reverse();
  }

  get unlockedToday(): Match[] {
    return this.#all.filter(({ unlocked }) => unlocked && dayOf(unlocked) === dayOf());
  }

  /** The searches left today. Each unlocked match adds one. */
  left(uid: number): number {
    const used = this.#sought.filter((one) => one.uid === uid && one.day === dayOf()).length;
    return SEARCHES_A_DAY + this.unlockedToday.filter(({ pair }) => pair.includes(uid)).length - used;
  }

  seek(uid: number) {
    if (this.left(uid) <= 0) throw refuse(1701, '今日匹配次数已用完，明天再来吧');
    this.pool.add(uid);
    after(THINKING, () => this.#propose(uid));
  }

  confirm(uid: number, other: number) {
    const offer = this.#take(uid, other);
    if (!offer) throw refuse(1702, '对方已离开，换一个人试试吧');
    if (this.find(uid, other)) return; // both have searched, and are matched already
    const { seeker } = offer;
    this.#sought.push({ uid: seeker, day: dayOf() });
    const value = fitOf(uid, other);
    this.#all.push({
      pair: [uid, other],
      seeker: seeker === uid ? 0 : seeker,
      value,
      since: Date.now(),
      unlocked: 0,
      said: new Map(),
    });
    if (seeker !== uid) this.#tell(seeker, uid, 2);
  }

  decline(uid: number, other: number) {
    const offer = this.#take(uid, other);
    if (offer && offer.seeker !== uid) this.#propose(offer.seeker, [uid]);
  }

  end(uid: number, other: number) {
    this.#all.splice(this.#all.indexOf(this.#between(uid, other)), 1);
    tellUser(this.#world, other, PrivateCtrl.DeleteConversation, { uid });
  }

  unlock(uid: number, other: number) {
    const match = this.#between(uid, other);
    match.unlocked ||= Date.now();
    this.#tellProgress(match, 100);
  }

  /** Counts a message. Sample people answer it. */
  onMessage(from: number, to: number) {
    const match = this.find(from, to);
    if (!match || match.unlocked) return;
    const said = (match.said.get(from) ?? 0) + 1;
    match.said.set(from, said);
    const progress = progressOf(match);
    if (progress === 100) match.unlocked = Date.now();
    this.#tellProgress(match, progress);
    if (this.#world.life.isUser(to) || !this.#world.life.isUser(from)) return;
    after(THINKING, () => {
      this.#world.messages.sendPrivate(to, from, 'RC:TxtMsg', { content: replies[said % replies.length] });
      this.onMessage(to, from);
    });
  }

  #tellProgress({ pair: [a, b] }: Match, proc_num: number) {
    tellUser(this.#world, a, PrivateCtrl.MatchProgress, { proc_num, change_uid: b });
    tellUser(this.#world, b, PrivateCtrl.MatchProgress, { proc_num, change_uid: a });
  }

  /** Asks the person who was found. Sample people always agree, so that the seeker is asked. */
  #propose(seeker: number, not: number[] = []) {
    const other = this.#choose(seeker, not);
    if (!other) return;
    const asked = this.#world.life.isUser(other) ? other : seeker;
    const offer = { seeker, asked, other: asked === seeker ? other : seeker };
    this.#offers.push(offer);
    this.#tell(asked, offer.other, 1);
    if (asked !== seeker) after(PATIENCE, () => this.#offers.includes(offer) && this.decline(asked, seeker));
  }

  #choose(seeker: number, not: number[]): number | undefined {
    const { blocks, follows, guests, letters, life, people, presents } = this.#world;
    // Users who have followed, written or given to each other are no strangers.
    const knows = (one: number, other: number) =>
      [blocks, follows, letters].some((bonds) => bonds.has(one, other)) ||
      presents.givers(other).some(({ uid }) => uid === one);
    const fits = (uid: number) =>
      people.get(uid)?.gender !== people.get(seeker)?.gender &&
      ![seeker, ...not].includes(uid) &&
      !this.find(seeker, uid) &&
      !knows(uid, seeker) &&
      !knows(seeker, uid);
    const here = [...this.pool].find((uid) => life.isUser(uid) && fits(uid));
    const samples = guests.map(({ id }) => id).filter((uid) => !life.isUser(uid) && fits(uid));
    return here ?? samples[Math.floor(Math.random() * samples.length)];
  }

  /** Type 1 asks, 2 tells that the other has agreed. */
  #tell(to: number, about: number, type: 1 | 2) {
    const person = this.#world.people.get(about);
    const question = tasteQuestions[(to + about) % tasteQuestions.length];
    if (!person) return;
    const extra = { type, user: userRecord(this.#world, person), match_value: fitOf(to, about) };
    tellUser(this.#world, to, PrivateCtrl.MatchResult, { ...extra, question_id: question?.id ?? 0 });
  }

  #take(asked: number, other: number): Offer | undefined {
    const offer = this.#offers.find((one) => one.asked === asked && one.other === other);
    this.#offers = this.#offers.filter((one) => one !== offer);
    return offer;
  }

  readonly find = (a: number, b: number) => this.#all.find(({ pair }) => pair.includes(a) && pair.includes(b));

  #between(a: number, b: number): Match {
    const match = this.find(a, b);
    if (!match) throw refuse(1703, '你们还没有匹配');
    return match;
  }
}

/** In percent: how much of what unlocks their profiles the two have written. */
export const progressOf = ({ pair, said }: Match) =>
  (pair.reduce((sum, uid) => sum + Math.min(MESSAGES, said.get(uid) ?? 0), 0) * 50) / MESSAGES;

const fitOf = (a: number, b: number) => new Dice(a * b).int(68, 99);
