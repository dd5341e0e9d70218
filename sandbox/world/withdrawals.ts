import { refuse } from '../refusal';
import type { Kind, Money } from './money';
import { dateTime } from './person';

interface Withdrawal {
  uid: number;
  kind: Kind;
  /** Coins or gold: `YUAN` tells what they are worth. */
  num: number;
  create_time: string;
  /** 0 under way, 1 paid out. */
  state: 0 | 1;
}

/** Withdrawals of earnings. */
export class Withdrawals {
  /** Accounts at Alipay. */
  readonly accounts = new Map<number, string>();
  /** Users who have allowed payments by WeChat. */
  readonly authorized = new Set<number>();
  /** Users who need a supervisor before they can withdraw. */
  readonly unsupervised = new Set<number>();
  readonly #money: Money;
  readonly #all: Withdrawal[] = [];

  constructor(money: Money) {
    this.#money = money;
  }

  /** The newest first. */
  of(uid: number, kind: Kind): Withdrawal[] {
    return this.#all.filter((one) => one.uid === uid && one.kind === kind).reverse();
  }

  /** One at a time: the money is held back until it is paid out. */
  ask(uid: number, kind: Kind, num: number) {
    if (num <= 0) throw refuse(400, '金额错误');
    if (this.of(uid, kind).some(({ state }) => state === 0)) throw refuse(1921, '上一笔提现正在处理中');
    this.#money.freeze(uid, kind, num);
    this.#all.push({ uid, kind, num, create_time: dateTime(Date.now()), state: 0 });
  }

  payOut(uid: number) {
    for (const one of this.#all.filter((each) => each.uid === uid && each.state === 0)) {
      this.#money.payOut(uid, one.kind, one.num);
      one.state = 1;
    }
  }
}
