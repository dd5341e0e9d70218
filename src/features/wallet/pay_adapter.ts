import type { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { announce } from '#/api/request';
import { Controller, registry } from '#/base/controller';
import { Obs } from '#/base/observable';
import { untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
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

  override onInit() {
    // A rank of the nobility comes with diamonds.
    for (const event of ['morva_pay_callback', 'pay_noble_success'] as const)
      this.listen(event, () => whenCredited(this, () => payAdapter.renew()));
  }
}

/** Calls `then` a second after a payment: by then the vendor has told the server of it. */
export const whenCredited = (owner: Controller, then: () => unknown) => owner.after(1000, () => void then());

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
  #calm?: ReturnType<typeof setTimeout>;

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

  /** The same, with all that the server has answered. */
  async getMyBalanceInfo(): Promise<ApiResponse<unknown[]>> {
    const answer = await payAction.doQueryUserBill();
    const balance = answer.read((list) => new Balance(list));
    if (!balance) return answer;
    this.#keep(balance);
    this.#settle();
    return answer;
  }

  /** Finds out which of the payments without an answer were made: they have made `funds` smaller. */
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
