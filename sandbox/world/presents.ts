import { type Gift, gifts } from './gifts';
import type { Money } from './money';

/** Who gave what to whom. */
export class Presents {
  /** Called after each gift. */
  onGiven: (from: number, to: number, gift: Gift, num: number) => void = () => {};
  readonly #money: Money;
  readonly #given: { from: number; to: number; gift: Gift; num: number; time: number }[] = [];

  constructor(money: Money) {
    this.#money = money;
  }

  /** `isPaid`: the gift comes from the backpack, or was paid before. */
  give(from: number, to: number[], gift: Gift, num = 1, isPaid = false) {
    const price = gift.price * num;
    if (!isPaid) this.#money.spend(from, 'diamond', price * to.length, `送出${gift.name}`);
    for (const uid of to) {
      this.#money.earn(uid, 'coin', Math.floor(price / 2), `收到${gift.name}`, from);
      this.#given.push({ from, to: uid, gift, num, time: Date.now() });
      this.onGiven(from, uid, gift, num);
    }
  }

  /** Gives a drawing, which is made of many gifts. */
  giveDrawing(from: number, to: number[], parts: { gift: Gift; num: number }[]) {
    const price = parts.reduce((sum, { gift, num }) => sum + gift.price * num, 0);
    this.#money.spend(from, 'diamond', price * to.length, '送出手绘礼物');
    for (const { gift, num } of parts) this.give(from, to, gift, num, true);
  }

  /** Opens a lucky box for each receiver. Expensive gifts are rare, with more `luck` less so. */
  open(from: number, to: number[], box: Gift, luck = 1): { uid: number; gift: Gift }[] {
    this.#money.spend(from, 'diamond', box.price * to.length, `送出${box.name}`);
    return to.map((uid) => {
      const most = Math.random() ** (4 / luck) * 10_000;
      const gift = gifts.all.findLast(({ price, lucky_gift }) => !lucky_gift && price <= Math.max(1, most)) ?? box;
      this.give(from, [uid], gift, 1, true);
      return { uid, gift };
    });
  }

  received(uid: number): { gift: Gift; num: number }[] {
    const nums = new Map<Gift, number>();
    for (const { to, gift, num } of this.#given) if (to === uid) nums.set(gift, (nums.get(gift) ?? 0) + num);
    return [...nums].map(([gift, num]) => ({ gift, num }));
  }

  /** The most generous first, with the number of gifts. */
  givers(uid?: number, since = 0): { uid: number; diamond: number; num: number }[] {
    const sums = new Map<number, { uid: number; diamond: number; num: number }>();
    for (const { from, to, gift, num, time } of this.#given) {
      if ((uid !== undefined && to !== uid) || time < since) continue;
      const before = sums.get(from) ?? { uid: from, diamond: 0, num: 0 };
      sums.set(from, { uid: from, diamond: before.diamond + gift.price * num, num: before.num + num });
    }
    return [...sums.values()].sort((a, b) => b.diamond - a.diamond);
  }
}
