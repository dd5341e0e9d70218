import { always, at, bool, field, int, list, map, nested, record, text } from '#/base/record';
import { yuan } from './yuan';

/** The amount of one kind of money. */
export class Currency extends record({
  kind: text(''),
  num: int(0),
  /** Paid out so far. */
  withdralNum: int(0),
  /** Held back by withdrawals under way. */
  coldNum: int(0),
}) {
  get yuan() {
    return yuan(this.num);
  }

  /** All that has come in and wasn't exchanged, whether or not it was withdrawn since. */
  get received() {
    return this.num + this.coldNum + this.withdralNum;
  }
}

const currencyTypes = ['diamond', 'coin', 'gold'] as const;
type CurrencyType = (typeof currencyTypes)[number];

const currencies = list(
  nested(() => Currency),
  [],
);

/** What a user has: diamonds to spend, coins from earnings, gold from activities. */
export class Balance implements Record<CurrencyType, Currency> {
  diamond = new Currency();
  coin = new Currency();
  gold = new Currency();

  /** Takes the server's list of them. */
  constructor(told?: unknown) {
    for (const money of currencies.read(told ?? [])) {
      const type = currencyTypes.find((one) => one === money?.kind);
      if (money && type) this[type] = money;
    }
  }

  /** After a payment. */
  less(diamonds: number): Balance {
    const { diamond } = this;
    return Object.assign(new Balance(), this, {
      diamond: Object.assign(new Currency(), diamond, { num: diamond.num - diamonds }),
    });
  }

  /** Whether the amounts that can be spent are the same. */
  isSame(other?: Balance) {
    return currencyTypes.every((type) => this[type].num === other?.[type].num);
  }
}

/** An amount that can be withdrawn. */
export interface CashBalanceItemModel {
  /** In yuan. */
  money: string;
  isCanDraw: boolean;
}

const grades = field<CashBalanceItemModel[]>(
  (value) =>
    Object.entries(map({}).read(value))
      .map(([money, open]) => ({ money, isCanDraw: open === 1 }))
      .sort((a, b) => Number(a.money) - Number(b.money)),
  [],
);

/** The wallet of earnings or activities, read from the whole answer. Texts and minimums are in yuan. */
export class ProfitBalanceModel extends record({
  packet: at(
    'data',
    always(() => Currency),
  ),
  firstWithdrawMoney: at('first_withdral', int(0)),
  secondWithdrawMoney: at('second_withdral', int(0)),
  /** Of Alipay. */
  zfbAccount: text(''),
  realName: text(''),
  /** The user's WeChat account is known: money can be paid to it. */
  isAuthorize: bool(false),
  companyLimit: int(0),
  perCanCashMoney: at('per_cash_num', int(0)),
  itemList: at('withdraw_grade', grades),
}) {
  get money() {
    return this.packet.yuan;
  }

  get withdrawNum() {
    return yuan(this.packet.withdralNum, 0);
  }

  get coldNum() {
    return yuan(this.packet.coldNum, 0);
  }

  get companyDrawMoney() {
    return yuan(this.companyLimit);
  }

  /** Until it is paid out, no other withdrawal can be asked for. What rounds to nothing doesn't count. */
  get isWithdrawing() {
    return Number(this.coldNum) > 0;
  }

  get leastWithdrawal() {
    return Number(this.withdrawNum) > 0 ? this.secondWithdrawMoney : this.firstWithdrawMoney;
  }
}

/** A line of the user's bill. */
export class Profit extends record({
  billId: text(),
  toUid: int(),
  toName: text(),
  toNum: int(),
  toMoneyKind: text(),
  fromUid: int(),
  fromName: text(),
  fromNum: int(),
  fromMoneyKind: text(),
  sourceType: int(),
  transTime: text(),
  sourceTitle: text(''),
}) {}

/** A withdrawal that was asked for. */
export class CashDrawHistoryModel extends record({
  createTime: text(''),
  state: int(),
  num: int(),
}) {}
