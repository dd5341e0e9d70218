/*
 * Holds each user's gifts in memory as stacks, one for each pair of gift and expiry. The first
 * access creates the starting stock, and later calls change those same stacks. Used up or expired
 * stacks stay stored and are left out on reading.
 */
import { refuse } from '../refusal';
import { type Gift, giftOf } from './gifts';

const DAY = 86_400;

/** Gifts in a user's backpack. `until`: in seconds, 0 for ever. */
interface Held {
  gift: Gift;
  num: number;
  until: number;
}

/** The backpacks of all users. Everybody begins with a few gifts. */
export class Backpacks {
  readonly #held = new Map<number, Held[]>();
  readonly #seen = new Set<number>();

  of(uid: number): readonly Held[] {
    const now = Date.now() / 1000;
    return this.#all(uid).filter(({ num, until }) => num > 0 && (!until || until > now));
  }

  /** Something new has come since the user last looked. */
  hasNew = (uid: number) => !this.#seen.has(uid) && this.of(uid).length > 0;
  look = (uid: number) => this.#seen.add(uid);

  put(uid: number, gift: Gift, num: number, until = 0) {
    // The search covers hidden stacks too, so an emptied one is filled again instead of doubled.
    const same = this.#all(uid).find((held) => held.gift.id === gift.id && held.until === until);
    if (same) same.num += num;
    else this.#all(uid).push({ gift, num, until });
    this.#seen.delete(uid);
  }

  take(uid: number, giftId: number, until: number, num: number) {
    // The filtered list shares its objects with the store, so lowering `num` below takes effect
    // there. Stacks aren't combined: 3 dated and 9 lasting pieces of a gift can't pay for 10.
    const held = this.of(uid).find((one) => one.gift.id === giftId && one.until === until);
    if (!held || held.num < num) throw refuse(1103, '背包礼物数量不足');
    held.num -= num;
  }

  #all(uid: number): Held[] {
    const known = this.#held.get(uid);
    if (known) return known;
    const until = (days: number) => Math.floor(Date.now() / 1000) + days * DAY;
    const first: [id: number, num: number, until: number][] = [
      [4, 3, until(3)],
      [4, 9, 0],
      [1, 120, 0],
      [19, 1, until(1)],
    ];
    const held = first.flatMap(([id, num, end]) => {
      const gift = giftOf(id);
      return gift ? [{ gift, num, until: end }] : [];
    });
    // Without storing the list, each access would hand out the first gifts anew.
    this.#held.set(uid, held);
    return held;
  }
}
