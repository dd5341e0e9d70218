import { refuse } from '../refusal';
import type { Bonds } from './bonds';
import { dayOf, isNewHere, type Person } from './person';

const A_DAY = 3;
const WAITS = 86_400_000;

/** New men get a few presents to give, one for each woman; whoever answers gets something for it. */
export class NewcomerGifts {
  readonly #letters: Bonds;
  readonly #stock = new Map<number, number>();
  readonly #granted = new Set<string>();
  readonly #given: { from: number; to: number; time: number }[] = [];

  constructor(letters: Bonds) {
    this.#letters = letters;
  }

  /** Gives how many there are new, once a day. */
  grant(man: Person): number {
    const grant = `${man.id} ${dayOf()}`;
    if (!isNewMan(man) || this.#granted.has(grant)) return 0;
    this.#granted.add(grant);
    this.#stock.set(man.id, this.left(man.id) + A_DAY);
    return A_DAY;
  }

  left(uid: number): number {
    return this.#stock.get(uid) ?? 0;
  }

  canGive(from: number, to: Person): boolean {
    return this.left(from) > 0 && to.gender === 1 && !this.#between(from, to.id);
  }

  give(from: number, to: Person) {
    if (!this.canGive(from, to)) throw refuse(1931, '没有可以送给TA的免费礼物');
    this.#stock.set(from, this.left(from) - 1);
    this.#given.push({ from, to: to.id, time: Date.now() });
  }

  /** 0 waits for an answer, 1 was answered, 2 wasn't in time. */
  stateOf(one: number, other: number): number {
    const gift = this.#between(one, other) ?? this.#between(other, one);
    if (!gift) return 0;
    const { from, to, time } = gift;
    if (this.#letters.time(to, from) > time) return 1;
    return Date.now() - time > WAITS ? 2 : 0;
  }

  /** How many somebody got, and how many of them she answered. */
  received(uid: number): { all: number; answered: number } {
    const gifts = this.#given.filter(({ to }) => to === uid);
    return { all: gifts.length, answered: gifts.filter(({ from }) => this.stateOf(from, uid) === 1).length };
  }

  #between = (from: number, to: number) => this.#given.find((gift) => gift.from === from && gift.to === to);
}

export const isNewMan = (person: Person) => person.gender === 2 && isNewHere(person);
