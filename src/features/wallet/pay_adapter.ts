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
import { userId } from '#/utils/prefs/pref';
import { Ledger } from './ledger';

declare module '#/base/events' {
  interface AppEvents {
    /** There is more or less to spend than before. */
    my_balance_changed: Balance;
  }
}

/** The balance for views, from the start of the home page to the logout. */
export class BalanceController extends Controller {
  readonly balance = new Obs<Partial<Balance>>(payAdapter.balance ?? {});
  #endOrder = () => {};

  override onInit() {
    // Diamonds come with a rank of the nobility, too.
    for (const event of ['morva_pay_callback', 'pay_noble_success'] as const) this.listen(event, this.#readSoon);
  }

  readonly #readSoon = () => whenCredited(this, () => payAdapter.renew());

  /** WeChat or Alipay has an order for it. Whoever leaves them by the phone's own keys may have paid, and brings no answer. */
  follow(product: ProductType) {
    this.#endOrder();
    const endDiamonds = this.#awaitDiamonds();
    const forget = this.listen('back_from_elsewhere', () => {
      forget();
      this.after(LONGEST, endDiamonds);
      this.#readSoon();
      if (product === 'liveCard') announce('live_card_pay_callback');
      if (product === 'privateVip') announce('refresh_private_data');
      if (product === 'firstPay') whenCredited(this, lookIntoBag);
    });
    this.#endOrder = () => {
      endDiamonds();
      forget();
    };
  }

  /** More of them are an answer, too: a page may still say that he has too few. */
  #awaitDiamonds(): () => void {
    let last = payAdapter.balance?.diamond.num ?? Number.POSITIVE_INFINITY;
    const ends = [
      this.listen('my_balance_changed', ({ diamond: { num } }) => {
        const isMore = num > last;
        last = num;
        if (isMore) announce('morva_pay_callback');
      }),
      this.listen('morva_pay_callback', () => end()),
    ];
    const end = () => {
      for (const forget of ends) forget();
    };
    return end;
  }
}

/** The gift bag of a first payment brings gifts and a card for the mic, but no diamonds that would tell of it. */
function lookIntoBag() {
  announce('refresh_back_pack');
  announce('refresh_link_card');
}

/** So long after a payment, in milliseconds, the server has mostly been told of it by whoever took the money, */
export const CREDITED = 1000;
/** and so long where that takes its time. */
const LATE = [4000, 12_000, 30_000];
/** Nobody looks for it any more. */
const LONGEST = 40_000;

/** Looks for what the user has just paid for, or he would pay for it again. */
export function whenCredited(owner: Controller, look: () => unknown) {
  for (const ms of [CREDITED, ...LATE]) owner.after(ms, () => void look());
}

/** So long after the last payment, in milliseconds, the server is asked what is left. */
const CALM = 3000;

/** What the user has to spend, as the server told it last, less what he has paid since. */
class PayAdapter {
  balance: Balance | undefined;
  #ledger = new Ledger();
  #calm?: ReturnType<typeof setTimeout>;
  /** Counts the questions, so that no answer replaces that to a later one. */
  #asked = 0;
  #answered = 0;

  /** Another user has another one. */
  get ledger(): Ledger {
    const uid = userId();
    if (this.#ledger.uid !== uid) this.#ledger = new Ledger(uid);
    return this.#ledger;
  }

  /** After something that has changed it: asks until the server tells, and once more, as busy ones may tell it late. */
  renew(): Promise<Balance | undefined> {
    this.renewWhenCalm();
    return this.#untilTold();
  }

  readonly #untilTold = () => untilTold(thisLogin(), () => this.getMyBalance());

  /** Nothing where the server didn't tell: then what is known stays. */
  async getMyBalance(): Promise<Balance | undefined> {
    const answer = await this.getMyBalanceInfo();
    return answer.errorCode === 0 && answer.data ? this.balance : undefined;
  }

  async getMyBalanceInfo(): Promise<ApiResponse<unknown[]>> {
    const { currentLogonUser: user } = Dadavav.instance;
    const note = this.ledger.read();
    const question = ++this.#asked;
    const answer = await payAction.doQueryUserBill();
    const balance = answer.read((list) => new Balance(list));
    if (!balance || !Dadavav.instance.isStill(user) || question < this.#answered) return answer;
    this.#answered = question;
    if (!note(balance.diamond.num)) {
      balance.diamond = this.balance?.diamond ?? balance.diamond;
      this.renewWhenCalm();
    }
    this.#keep(balance);
    return answer;
  }

  /** So many diamonds have been paid. */
  lower(diamonds: number) {
    if (this.balance) this.#keep(this.balance.less(diamonds));
    this.renewWhenCalm();
  }

  /** After what may have changed it, and where more may follow. */
  renewWhenCalm() {
    clearTimeout(this.#calm);
    this.#calm = setTimeout(this.#untilTold, CALM);
  }

  /** The earnings ("coin") or what activities brought ("gold"), with what was paid out of it. */
  getPacketInfo = payAction.doPacketBill;

  /** At logout. */
  clear() {
    clearTimeout(this.#calm);
    this.balance = undefined;
    this.#ledger = new Ledger();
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
