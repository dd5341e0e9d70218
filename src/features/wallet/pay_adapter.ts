import type { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { announce } from '#/api/request';
import { Controller, registry } from '#/base/controller';
import { Obs } from '#/base/observable';
import { untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import type { ProductType } from '#/features/wechat/wexlink_manager';
import { Dadavav } from '#/model/dadavav';
import { Balance } from '#/model/wallet';

declare module '#/base/events' {
  interface AppEvents {
    /** The balance is another one than before. */
    my_balance_changed: Balance;
  }
}

/** Keeps the balance for views while the user is logged in. */
export class BalanceController extends Controller {
  readonly balance = new Obs<Partial<Balance>>(payAdapter.balance ?? {});
  #endOrder = () => {};

  override onInit() {
    // A rank of the nobility comes with diamonds.
    for (const event of ['morva_pay_callback', 'pay_noble_success'] as const) this.listen(event, this.#readSoon);
  }

  readonly #readSoon = () => whenCredited(this, () => payAdapter.getMyBalance());

  /** Call once WeChat or Alipay has the order: users who come back by the phone's own keys bring no answer, but may have paid. */
  follow(product: ProductType) {
    this.#endOrder();
    const before = payAdapter.balance?.diamond.num ?? Number.POSITIVE_INFINITY;
    const back = this.listen('back_from_elsewhere', () => {
      back();
      this.#readSoon();
      if (product === 'liveCard') announce('live_card_pay_callback');
      if (product === 'privateVip') announce('refresh_private_data');
      if (product === 'firstPay') whenCredited(this, lookIntoBag);
    });
    const ends = [
      back,
      this.listen('my_balance_changed', ({ diamond: { num } }) => {
        if (num > before) announce('morva_pay_callback'); // the order was paid
      }),
      this.listen('morva_pay_callback', () => this.#endOrder()),
    ];
    this.#endOrder = () => {
      for (const end of ends) end();
    };
  }
}

/** The gift bag of a first payment has gifts and a card for the mic, but no diamonds. */
function lookIntoBag() {
  announce('refresh_back_pack');
  announce('refresh_link_card');
}

/** Milliseconds after a payment until the vendor has usually told the server of it. */
export const CREDITED = 1000;
/** When to look again in case it takes longer. */
const LATE = [4000, 12_000, 30_000];

/** Calls `look` several times after a payment, as the vendor may report it to the server late. */
export function whenCredited(owner: Controller, look: () => unknown) {
  for (const ms of [CREDITED, ...LATE]) owner.after(ms, () => void look());
}

/** Milliseconds after the last payment until the balance is read again. */
const CALM = 3000;

/** A payment whose answer was lost. */
interface Doubt {
  price: number;
  /** The `funds` when it began. */
  before: number;
  /** Known once the balance has been read. */
  isPaid?: boolean;
}

/** The user's balance: what the server has told, less what was paid since. */
class PayAdapter {
  balance: Balance | undefined;
  /** Payments whose answers were lost, by what they were for. */
  readonly doubts = new Map<string, Doubt>();
  /** Diamonds paid since the login. */
  #paid = 0;
  /** An exchange whose answer was lost. `before`: what the wallet held, in units. */
  exchange?: { yuan: number; from: 'coin' | 'gold'; before: number };
  /** Withdrawals whose answers were lost, by wallet: what it has paid out and holds back if they were accepted. */
  readonly withdrawals = new Map<string, number>();
  #calm?: ReturnType<typeof setTimeout>;
  /** Counts the requests, so that a late answer doesn't replace a newer one. */
  #asked = 0;
  #answered = 0;

  /** Diamonds, plus all known payments: it shrinks only by payments whose answers were lost. */
  get funds(): number {
    return (this.balance?.diamond.num ?? 0) + this.#paid;
  }

  /** Reads the balance after a change, until the server answers, and once more a little later. */
  renew(): Promise<Balance | undefined> {
    this.renewWhenCalm();
    return this.#untilTold();
  }

  readonly #untilTold = () => untilTold(thisLogin(), () => this.getMyBalance());

  /** Nothing if the server didn't answer: `balance` stays as it was. */
  async getMyBalance(): Promise<Balance | undefined> {
    const answer = await this.getMyBalanceInfo();
    return answer.errorCode === 0 && answer.data ? this.balance : undefined;
  }

  async getMyBalanceInfo(): Promise<ApiResponse<unknown[]>> {
    const { currentLogonUser: user } = Dadavav.instance;
    const question = ++this.#asked;
    const answer = await payAction.doQueryUserBill();
    const balance = answer.read((list) => new Balance(list));
    if (!balance || !Dadavav.instance.isStill(user) || question < this.#answered) return answer;
    this.#answered = question;
    this.#keep(balance);
    this.#settle();
    return answer;
  }

  #settle() {
    for (const doubt of this.doubts.values()) {
      if (doubt.isPaid !== undefined) continue;
      doubt.isPaid = this.funds <= doubt.before - doubt.price;
      if (doubt.isPaid) this.#paid += doubt.price;
    }
  }

  /** Subtracts a payment before the server has told the new balance. */
  lower(diamonds: number) {
    this.#paid += diamonds;
    if (this.balance) this.#keep(this.balance.less(diamonds));
    this.renewWhenCalm();
  }

  /** Reads the balance once no more payments follow. */
  renewWhenCalm() {
    clearTimeout(this.#calm);
    this.#calm = setTimeout(this.#untilTold, CALM);
  }

  /** The wallet of earnings ("coin") or of activity money ("gold"), with its withdrawals. */
  getPacketInfo = payAction.doPacketBill;

  /** At logout. */
  clear() {
    clearTimeout(this.#calm);
    this.balance = undefined;
    this.exchange = undefined;
    this.doubts.clear();
    this.withdrawals.clear();
  }

  #keep(balance: Balance) {
    const isSame = balance.isSame(this.balance);
    this.balance = balance;
    const shown = registry.find(BalanceController)?.balance;
    if (shown) shown.value = balance;
    if (!isSame) announce('my_balance_changed', balance);
  }
}

export const payAdapter = new PayAdapter();
