import { refuse } from '../refusal';
import { giftOf } from './gifts';
import { YUAN } from './money';
import { dayOf, isNewHere, type Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

const GIFTS_A_DAY = 3;
/** A free gift can be answered for so long. */
const DAY = 86_400_000;

export const ROSE = 4;
/** The bag that newcomers can buy, as its pendant is called. */
export const BAG = '新人礼包';
/** The kind of `UserDataChanged` that tells of the purchase. */
const BOUGHT = 12;

/** New male users get free gifts, one for each woman. Women are paid for an answer. */
export class NewcomerGifts {
  /** Users who have bought the bag for newcomers. */
  readonly bagsBought = new Set<number>();
  readonly #world: World;
  readonly #stock = new Map<number, number>();
  readonly #granted = new Set<string>();
  readonly #given: { from: number; to: number; time: number; isAnswered?: boolean }[] = [];

  constructor(world: World) {
    this.#world = world;
  }

  /** Grants the day's free gifts. Returns how many. */
  grant(man: Person): number {
    const grant = `${man.id} ${dayOf()}`;
    if (!isNewMan(man) || this.#granted.has(grant)) return 0;
    this.#granted.add(grant);
    this.#stock.set(man.id, this.left(man.id) + GIFTS_A_DAY);
    return GIFTS_A_DAY;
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

  /** Pays for a message that answers a free gift. */
  onMessage(from: number, to: number) {
    const gift = this.#given.find((one) => one.from === to && one.to === from);
    if (!gift || gift.isAnswered || Date.now() - gift.time > DAY) return;
    gift.isAnswered = true;
    this.#world.money.earn(from, 'coin', YUAN.coin, '回复有礼');
    for (const uid of [from, to]) tellUser(this.#world, uid, PrivateCtrl.FreeGiftAnswered, { id: to });
  }

  /** 0: waits for an answer, 1: was answered, 2: too late. */
  stateOf(one: number, other: number): number {
    const gift = this.#between(one, other) ?? this.#between(other, one);
    if (!gift) return 0;
    const { from, to, time } = gift;
    if (this.#world.letters.time(to, from) > time) return 1;
    return Date.now() - time > DAY ? 2 : 0;
  }

  /** How many free gifts a user got, and how many were answered. */
  received(uid: number): { all: number; answered: number } {
    const gifts = this.#given.filter(({ to }) => to === uid);
    return { all: gifts.length, answered: gifts.filter(({ from }) => this.stateOf(from, uid) === 1).length };
  }

  /** Delivers a bag that was paid. */
  deliverBag(uid: number) {
    const { backpacks, cards, money } = this.#world;
    const until = Math.floor((Date.now() + 7 * DAY) / 1000);
    const rose = giftOf(ROSE);
    this.bagsBought.add(uid);
    money.earn(uid, 'diamond', 60, BAG);
    cards.addLinkCards(uid, 0, 1);
    if (rose) backpacks.put(uid, rose, 1, until);
    const changed_value = { background_url: '/sandbox/poster/bag-bought.png', gift: { ...rose, gift_expire: until } };
    tellUser(this.#world, uid, PrivateCtrl.UserDataChanged, {
      changed_type: BOUGHT,
      changed_value,
      pendant_title: BAG,
    });
  }

  #between = (from: number, to: number) => this.#given.find((gift) => gift.from === from && gift.to === to);
}

export const isNewMan = (person: Person) => person.gender === 2 && isNewHere(person);
