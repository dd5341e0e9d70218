import { refuse } from '../refusal';
import type { Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { rowsOf } from './table';
import type { World } from './world';

export type VipType = 'vip' | 'svip';

interface Plan {
  id: number;
  type: VipType;
  /** In fen. */
  price: number;
  num: number;
  unit: string;
  days: number;
  desc: string;
  /** Renews itself. */
  renews: boolean;
  /** What is said of it once it is chosen, and a tag beside it. */
  label: string;
  tag: string;
}

/** Id, kind, price in fen, how long, in days, what is said of the price, of the plan, and its tag. */
const plans: readonly Plan[] = rowsOf(`
  311 | svip | 3000  | 1 m  | 30  | 每天1元        | 先试试看   |
  312 | svip | 7800  | 3 m  | 92  | 每天不到9角    | 最多人选择 | vip-popular
  313 | svip | 19800 | 1 y  | 365 | 每天只要5角4分 | 全年最划算 | vip-best
  314 | svip | 700   | 7 d  | 7   | 每天1元        |            |
  301 | vip  | 1800  | 1 m  | 30  | 每天6角        | 先试试看   |
  302 | vip  | 4500  | 3 m  | 92  | 每天不到5角    | 最多人选择 | vip-popular
  303 | vip  | 11800 | 1 y  | 365 | 每天只要3角2分 | 全年最划算 | vip-best
  321 | svip | 2500  | 1 m+ | 30  | 每月自动续费   |            |
  322 | vip  | 1500  | 1 m+ | 30  | 每月自动续费   |            |`).map(
  ([id, type, price, duration = '', days, desc = '', label = '', tag = '']) => ({
    id: Number(id),
    type: type as VipType,
    price: Number(price),
    num: Number.parseInt(duration, 10),
    unit: duration.split(' ')[1]?.charAt(0) ?? '',
    renews: duration.endsWith('+'),
    days: Number(days),
    ...{ desc, label, tag },
  }),
);

/** The price of the first month of SVIP, for users who have never had one. */
export const FIRST_MONTH = { price: 990, desc: '首月特惠价' };
const MONTH = 311;

/** The kinds of `UserDataChanged`. */
const [VIP, NOBILITY] = [8, 9];
const DAY = 86_400;

interface Rank {
  id: number;
  /** In yuan. */
  price: number;
  days: number;
  /** Diamonds that come with it. */
  back: number;
}

/** Sells memberships and ranks of the nobility. */
export class VipShop {
  readonly #world: World;
  /** Users whose membership renews itself. */
  readonly renewing = new Set<number>();
  /** Users who have bought SVIP. */
  readonly buyers = new Set<number>();
  readonly #ranks = new Map<string, number>();

  constructor(world: World) {
    this.#world = world;
  }

  /** What one can buy, at the price for this user. */
  plans(uid: number, type: VipType, renews: boolean): Plan[] {
    return plans
      .filter((plan) => plan.type === type && plan.renews === renews)
      .map((plan) => (plan.id === MONTH && !this.buyers.has(uid) ? { ...plan, ...FIRST_MONTH } : plan));
  }

  plan(uid: number, id: number, type: VipType, renews: boolean): Plan {
    const plan = this.plans(uid, type, renews).find((one) => one.id === id);
    if (!plan) throw refuse(1911, '该套餐已下架，请重新选择');
    return plan;
  }

  /** Begins a membership, or makes it longer. */
  extend(person: Person, type: VipType, days: number) {
    const now = Math.floor(Date.now() / 1000);
    const { status, startline, deadline } = person.vip_info[type];
    const isOn = status === 1 && deadline > now;
    const until = (isOn ? deadline : now) + days * DAY;
    person.vip_info = {
      ...person.vip_info,
      [type]: { status: 1, startline: isOn ? startline : now, deadline: until },
    };
    tellUser(this.#world, person.id, PrivateCtrl.UserDataChanged, { changed_type: VIP });
  }

  /** What a rank costs: the higher, the dearer. */
  ranks(noble: number): Rank[] {
    const step = Math.log2(noble);
    if (!Number.isInteger(step) || step < 0 || step > 5) throw refuse(1912, '没有这个爵位');
    const price = 30 * 2 ** step;
    return [
      { id: noble * 10 + 1, price, days: 30, back: price },
      { id: noble * 10 + 2, price: Math.round(price * 2.7), days: 90, back: price * 4 },
      { id: noble * 10 + 3, price: price * 9, days: 360, back: price * 18 },
    ];
  }

  /** The end of a user's rank, in seconds. */
  nobleUntil(uid: number, noble: number): number {
    return this.#ranks.get(`${uid} ${noble}`) ?? 0;
  }

  /** Grants or extends a rank. The highest one is shown. */
  ennoble(person: Person, noble: number, { back, days }: Rank) {
    const from = Math.max(Math.floor(Date.now() / 1000), this.nobleUntil(person.id, noble));
    this.#ranks.set(`${person.id} ${noble}`, from + days * DAY);
    person.noble_info = { ...person.noble_info, noble: Math.max(noble, person.noble_info?.noble ?? 0) };
    this.#world.money.earn(person.id, 'diamond', back, '开通贵族返钻');
    tellUser(this.#world, person.id, PrivateCtrl.UserDataChanged, { changed_type: NOBILITY });
  }
}
