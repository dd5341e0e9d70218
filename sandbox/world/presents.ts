import type { Gift } from './gifts';
import type { Money } from './money';

/** Who gave what to whom. */
export class Presents {
  readonly #money: Money;
  readonly #given: { from: number; to: number; gift: Gift }[] = [];

  constructor(money: Money) {
    this.#money = money;
  }

  /** Every receiver gets the gift, or nobody does. */
  give(from: number, to: number[], gift: Gift) {
    this.#money.spend(from, 'diamond', gift.price * to.length, `送出${gift.name}`);
    for (const uid of to) {
      this.#money.earn(uid, 'coin', Math.floor(gift.price / 2), `收到${gift.name}`, from);
      this.#given.push({ from, to: uid, gift });
    }
  }

  received(uid: number): { gift: Gift; num: number }[] {
    const nums = new Map<Gift, number>();
    for (const { to, gift } of this.#given) if (to === uid) nums.set(gift, (nums.get(gift) ?? 0) + 1);
    return [...nums].map(([gift, num]) => ({ gift, num }));
  }

  /** The most generous first. */
  givers(uid: number): { uid: number; diamond: number }[] {
    const sums = new Map<number, number>();
    for (const { from, to, gift } of this.#given) if (to === uid) sums.set(from, (sums.get(from) ?? 0) + gift.price);
    return [...sums].map(([from, diamond]) => ({ uid: from, diamond })).sort((a, b) => b.diamond - a.diamond);
  }
}
