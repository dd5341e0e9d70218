import { refuse } from '../refusal';
import { announceRecharge } from './headlines';
import { PrivateCtrl, tellUser } from './private_messages';
import { rowsOf } from './table';
import type { World } from './world';

interface DiamondPack {
  id: number;
  num: number;
  /** In fen. */
  pay_money: number;
  product_id: string;
  /** 1: for a first payment only. */
  type: number;
  title: string;
}

/** Id, diamonds, price in fen, what is said of it. */
const packs: readonly DiamondPack[] = rowsOf(`
  101 | 120   | 600   | 首充双倍
  1   | 60    | 600   |
  2   | 300   | 3000  |
  3   | 680   | 6800  | 热卖
  4   | 980   | 9800  |
  5   | 1980  | 19800 |
  6   | 3280  | 32800 | 送头像框
  7   | 6480  | 64800 |`).map(([id, num, price, title = '']) => ({
  id: Number(id),
  num: Number(num),
  pay_money: Number(price),
  product_id: `com.tesmar.morva.diamond.${id}`,
  type: Number(id) > 100 ? 1 : 0,
  title,
}));

/** Sells diamonds. */
export class DiamondShop {
  readonly #world: World;
  /** Users who have paid before. */
  readonly #customers = new Set<number>();

  constructor(world: World) {
    this.#world = world;
  }

  isNew(uid: number): boolean {
    return !this.#customers.has(uid);
  }

  packsFor(uid: number): DiamondPack[] {
    return packs.filter(({ type }) => type !== 1 || this.isNew(uid));
  }

  /** The pack with this id in Apple's store. */
  inStore(product: string): DiamondPack | undefined {
    return packs.find((pack) => pack.product_id === product);
  }

  pack(uid: number, id: number): DiamondPack {
    const pack = this.packsFor(uid).find((one) => one.id === id);
    if (!pack) throw refuse(1601, '该充值项已失效，请重新选择');
    return pack;
  }

  /** Called when a pack is paid. */
  deliver(uid: number, { num }: DiamondPack) {
    this.#world.money.earn(uid, 'diamond', num, '充值');
    announceRecharge(this.#world, uid, num);
    this.countPayment(uid);
  }

  /** Counts a payment of any kind. */
  countPayment(uid: number) {
    if (this.isNew(uid)) tellUser(this.#world, uid, PrivateCtrl.FirstChargeSuccess, {});
    this.#customers.add(uid);
  }
}
