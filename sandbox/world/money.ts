import { refuse } from '../refusal';
import { dateTime } from './person';

/** Diamonds pay for gifts, coins are earnings, gold comes from activities. */
export type Kind = 'diamond' | 'coin' | 'gold';
/** What one yuan is worth. */
export const YUAN = { diamond: 10, coin: 25, gold: 25 };

interface Account {
  num: number;
  withdrawn: number;
  /** Held back by withdrawals under way. */
  frozen: number;
}

/** A line of a user's bills, under the server's keys. */
interface Bill {
  bill_id: string;
  to_uid: number;
  to_num: number;
  to_money_kind: Kind;
  from_uid: number;
  from_num: number;
  from_money_kind: Kind;
  trans_time: string;
  source_title: string;
}

const START: Record<Kind, number> = { diamond: 5000, coin: 1250, gold: 300 };
const SHORT: Record<Kind, string> = {
  diamond: '钻石余额不足，请充值',
  coin: '收益余额不足',
  gold: '活动礼包余额不足',
};

/** The accounts of all users. None can go below zero. */
export class Money {
  readonly #accounts = new Map<string, Account>();
  readonly #bills: Bill[] = [];

  of(uid: number, kind: Kind): Readonly<Account> {
    return this.#account(uid, kind);
  }

  spend(uid: number, kind: Kind, amount: number, title: string, to = 0) {
    const account = this.#account(uid, kind);
    if (!Number.isSafeInteger(amount) || amount < 0) throw refuse(400, '金额错误');
    if (account.num < amount) throw refuse(303, SHORT[kind]);
    account.num -= amount;
    this.#write(uid, to, kind, amount, title);
  }

  earn(uid: number, kind: Kind, amount: number, title: string, from = 0) {
    if (!Number.isSafeInteger(amount) || amount < 0) throw refuse(400, '金额错误');
    this.#account(uid, kind).num += amount;
    this.#write(from, uid, kind, amount, title);
  }

  /** Holds back what is going to be paid out. */
  freeze(uid: number, kind: Kind, amount: number) {
    this.spend(uid, kind, amount, '提现');
    this.#account(uid, kind).frozen += amount;
  }
  payOut(uid: number, kind: Kind, amount: number) {
    const account = this.#account(uid, kind);
    account.frozen -= amount;
    account.withdrawn += amount;
  }

  /** `since`: in milliseconds. */
  earned(uid: number, kind: Kind, since: number): number {
    const earnings = this.#bills.filter((bill) => bill.to_uid === uid && bill.to_money_kind === kind);
    return earnings.filter((bill) => bill.trans_time >= dateTime(since)).reduce((sum, bill) => sum + bill.to_num, 0);
  }

  /** The newest first. */
  bills(uid: number): Bill[] {
    return this.#bills.filter((bill) => bill.from_uid === uid || bill.to_uid === uid).reverse();
  }

  #account(uid: number, kind: Kind): Account {
    const key = `${uid} ${kind}`;
    let account = this.#accounts.get(key);
    if (!account) {
      account = { num: START[kind], withdrawn: 0, frozen: 0 };
      this.#accounts.set(key, account);
    }
    return account;
  }

  #write(from: number, to: number, kind: Kind, amount: number, title: string) {
    if (!amount) return; // the receiver's share of the smallest gift
    this.#bills.push({
      bill_id: String(this.#bills.length + 1),
      to_uid: to,
      to_num: amount,
      to_money_kind: kind,
      from_uid: from,
      from_num: amount,
      from_money_kind: kind,
      trans_time: dateTime(Date.now()),
      source_title: title,
    });
  }
}
