/*
 * Keeps in memory which users have prepaid turns and minutes with which matchmaker. Sample
 * memberships and purchases both go through `#extend`, which prolongs a running membership or
 * starts a new one, so a pair has at most one running at a time. Lookups return the stored objects
 * themselves, and the mic code counts their turns and minutes down directly.
 */
import { refuse } from '../refusal';
import { Dice } from './dice';
import { dayOf, type Person } from './person';

const DAY = 86_400_000;

interface Plan {
  id: number;
  /** In yuan. */
  price: number;
  days: number;
  title: string;
  /** Free turns on the mic in her public rooms, and free minutes in her private ones. */
  turns: number;
  minutes: number;
}

export const plans: Plan[] = [
  { id: 1, price: 98, days: 30, title: '月度会员', turns: 5, minutes: 30 },
  { id: 2, price: 258, days: 90, title: '季度会员', turns: 18, minutes: 120 },
  { id: 3, price: 888, days: 365, title: '年度会员', turns: 80, minutes: 600 },
];

export interface Membership {
  matchmaker: number;
  uid: number;
  /** In milliseconds. */
  until: number;
  turns: number;
  minutes: number;
}

/** Who is a member of which matchmaker. */
export class Memberships {
  readonly #all: Membership[] = [];
  /**
   * Purchases only: the sample memberships from the constructor don't count as sales.
   */
  readonly #orders: { matchmaker: number; time: number }[] = [];

  constructor(people: Person[]) {
    const dice = new Dice('memberships');
    const men = people.filter(({ gender, role }) => gender === 2 && !role);
    for (const { id, role } of people)
      if (role) for (const man of dice.some(men, dice.int(0, 4))) this.#extend(id, man.id, dice.pick(plans));
  }

  /** Those that still run, the newest first. */
  running(): Membership[] {
    // `filter` makes a new array, so `reverse` leaves the stored order alone. A prolonged
    // membership keeps its old place.
    return this.#all.filter(({ until }) => until > Date.now()).reverse();
  }

  find(matchmaker: number, uid: number): Membership | undefined {
    return this.running().find((one) => one.matchmaker === matchmaker && one.uid === uid);
  }

  buy(matchmaker: number, uid: number, plan: Plan) {
    this.#extend(matchmaker, uid, plan);
    this.#orders.push({ matchmaker, time: Date.now() });
  }

  soldThisMonth(matchmaker: number): number {
    const month = dayOf().slice(0, 7);
    return this.#orders.filter((order) => order.matchmaker === matchmaker && dayOf(order.time).startsWith(month))
      .length;
  }

  /**
   * With 10 days and 2 turns left, a plan of 90 days and 18 turns makes 100 days and 20 turns.
   * Whatever was left in an expired membership is not carried over.
   */
  #extend(matchmaker: number, uid: number, { days, turns, minutes }: Plan) {
    const old = this.find(matchmaker, uid);
    if (!old) this.#all.push({ matchmaker, uid, until: Date.now() + days * DAY, turns, minutes });
    else
      Object.assign(old, { until: old.until + days * DAY, turns: old.turns + turns, minutes: old.minutes + minutes });
  }
}

export function planOf(id: number): Plan {
  const plan = plans.find((one) => one.id === id);
  if (!plan) throw refuse(1901, '套餐已下架');
  return plan;
}
