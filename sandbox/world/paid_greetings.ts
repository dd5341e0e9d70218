import { refuse } from '../refusal';
import { after } from './after';
import { type Gift, giftOf } from './gifts';
import { YUAN } from './money';
import { dayOf } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { replies } from './small_talk';
import type { World } from './world';

/** A chat for which a matchmaker is paid. */
export interface Task {
  id: number;
  matchmaker: number;
  uid: number;
  total: number;
  /** In milliseconds. */
  until: number;
  /** How many messages each of the two has sent. */
  said: Map<number, number>;
  /** Begun by the matchmaker and paid in money. Otherwise the server has assigned the user, and pays in gifts. */
  isProposed: boolean;
  stages: number;
}

interface Day {
  day: string;
  /** In yuan. */
  income: number;
  assigned: number;
  greetings: number;
}

/** What the app is told of a task, by the server's number. */
enum News {
  assigned = 1,
  done = 2,
  over = 3,
  earned = 5,
}

const stage = (round: number, id: number) => ({ round, gift: giftOf(id) as Gift });
export const stages = [stage(3, 4), stage(5, 5)];
export const PROPOSED = { total: 8, yuan: 5 };
const TURNS = 5;
const SOON = 3000;
const LASTS = 30 * 60_000;
/** `open` at the same time, the others a day. */
const MOST = { open: 3, assigned: 12, greetings: 10 };
const SPOKEN = ['RC:TxtMsg', 'RC:ImgMsg', 'QV:VoiceMsg'];

/** Matchmakers are paid for writing to people whom the server assigns or proposes to them. */
export class PaidGreetings {
  readonly #world: World;
  /** Matchmakers to whom the server assigns people. */
  readonly #open = new Set<number>();
  readonly #days = new Map<number, Day>();
  #tasks: Task[] = [];
  /** Pairs that were assigned before. */
  readonly #met = new Set<string>();
  #count = 0;

  constructor(world: World) {
    this.#world = world;
  }

  of(matchmaker: number): Task[] {
    return this.#tasks.filter((task) => task.matchmaker === matchmaker);
  }

  with(matchmaker: number, uid: number): Task | undefined {
    return this.of(matchmaker).find((task) => task.uid === uid);
  }

  today(uid: number): Day {
    const known = this.#days.get(uid);
    if (known?.day === dayOf()) return known;
    const day = { day: dayOf(), income: 0, assigned: 0, greetings: 0 };
    this.#days.set(uid, day);
    return day;
  }

  isOpen(matchmaker: number) {
    return this.#open.has(matchmaker);
  }

  greetingsLeft(matchmaker: number) {
    return MOST.greetings - this.today(matchmaker).greetings;
  }

  hasMore(matchmaker: number) {
    return this.today(matchmaker).assigned < MOST.assigned;
  }

  turn(matchmaker: number, on: boolean) {
    if (!on) return void this.#open.delete(matchmaker);
    this.#open.add(matchmaker);
    after(SOON, () => this.#assign(matchmaker));
  }

  /** The matchmaker writes to a proposed person. */
  greet(matchmaker: number, uid: number) {
    if (this.greetingsLeft(matchmaker) <= 0) throw refuse(3010, '今日搭讪已经超出限制啦，明天再来搭讪吧');
    if (this.with(matchmaker, uid)) throw refuse(3011, '你已经搭讪过TA了');
    this.today(matchmaker).greetings++;
    this.#begin(matchmaker, uid, true);
  }

  /** Counts a message. Sample people answer it. */
  onMessage(from: number, to: number, objectName: string) {
    const task = this.with(from, to) ?? this.with(to, from);
    if (!task || !SPOKEN.includes(objectName)) return;
    const before = turnsOf(task);
    task.said.set(from, (task.said.get(from) ?? 0) + 1);
    if (turnsOf(task) > before) this.#pay(task);
    const { life } = this.#world;
    if (from !== task.matchmaker || life.isUser(to)) return;
    const said = task.said.get(from) ?? 0;
    after(SOON, () => this.#say(to, from, replies[said % replies.length]));
  }

  #say(from: number, to: number, content = '') {
    this.#world.messages.sendPrivate(from, to, 'RC:TxtMsg', { content });
    this.onMessage(from, to, 'RC:TxtMsg');
  }

  /** Assigns users who are online first, then sample people. */
  #assign(matchmaker: number) {
    const { blocks, guests, life } = this.#world;
    if (!this.#open.has(matchmaker) || !this.hasMore(matchmaker)) return;
    const mayBe = (candidate: number) =>
      candidate !== matchmaker &&
      !this.#met.has(`${matchmaker} ${candidate}`) &&
      !blocks.has(candidate, matchmaker) &&
      !blocks.has(matchmaker, candidate);
    const free = guests.filter(({ id }) => mayBe(id)).map(({ id }) => id);
    const isFull = this.of(matchmaker).filter(({ isProposed }) => !isProposed).length >= MOST.open;
    const uid = free.find((id) => life.isUser(id)) ?? free[Math.floor(Math.random() * free.length)];
    if (uid && !isFull) {
      this.today(matchmaker).assigned++;
      this.#begin(matchmaker, uid, false);
      if (!life.isUser(uid) && this.#count % 2)
        after(
          2 * SOON,
          () => this.with(matchmaker, uid) && this.#say(uid, matchmaker, '你好呀，是来帮我介绍对象的吗？'),
        );
    }
    after(2 * SOON, () => this.#assign(matchmaker));
  }

  #begin(matchmaker: number, uid: number, isProposed: boolean) {
    const total = isProposed ? PROPOSED.total : TURNS;
    const until = Date.now() + LASTS;
    const task = { id: ++this.#count, matchmaker, uid, total, until, said: new Map(), isProposed, stages: 0 };
    this.#tasks.push(task);
    this.#met.add(`${matchmaker} ${uid}`);
    this.#tell(task, News.assigned);
    after(LASTS, () => this.#tasks.includes(task) && this.#end(task, News.over));
  }

  #end(task: Task, news: News.done | News.over, yuan = 0) {
    this.#tasks = this.#tasks.filter((other) => other !== task);
    this.#tell(task, news, yuan);
  }

  /** Pays the matchmaker for a stage that is reached. Gifts come in the other user's name. */
  #pay(task: Task) {
    const { matchmaker, uid, isProposed, total } = task;
    const turns = turnsOf(task);
    const reached = isProposed ? undefined : stages[task.stages];
    const isDone = turns >= total;
    if (isProposed ? !isDone : turns < (reached?.round ?? Infinity)) return;
    const yuan = reached ? reached.gift.price / YUAN.diamond : PROPOSED.yuan;
    task.stages++;
    this.today(matchmaker).income += yuan;
    this.#world.money.earn(matchmaker, 'coin', Math.round(yuan * YUAN.coin), '聊聊交友', uid);
    if (reached) {
      const extra = { gift: JSON.stringify(reached.gift), gift_count: 1 };
      this.#world.messages.sendToBoth(uid, matchmaker, 'QV:PrivateCtrlMsgPC', { ctrl: PrivateCtrl.Gift, extra });
    }
    if (isDone) this.#end(task, News.done, yuan);
    else this.#tell(task, News.earned, yuan);
  }

  #tell({ matchmaker, uid }: Task, news: News, yuan = 0) {
    const earnings = yuan ? { income_today: this.today(matchmaker).income, income_latest: yuan } : {};
    tellUser(this.#world, matchmaker, PrivateCtrl.PaidGreeting, { msg_type: news, ...earnings }, uid);
  }
}

/** The rounds in which both have written. */
export const turnsOf = ({ matchmaker, uid, said, total }: Task) =>
  Math.min(said.get(matchmaker) ?? 0, said.get(uid) ?? 0, total);
