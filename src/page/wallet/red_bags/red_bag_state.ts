import type { ChangeType } from '#/api/pay_action';
import { announce, toastFailure, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { untilDone } from '#/control/until_told';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { withdraw } from '#/features/wallet/withdraw';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { ProfitBalanceModel } from '#/model/wallet';
import { showToastWidget } from '#/utils/toast/toast_util';
import { meNow } from '../me_now';

/** What must be fulfilled before a withdrawal, and the way there. */
export interface Condition {
  title: string;
  /** "images/….png" */
  icon: string;
  isMet: boolean;
  /** Stands at the right; nothing while it isn't known. */
  status?: string;
  /** Stands above the status, once the condition is met. */
  owner?: string;
  /** A red dot leads there until it was tapped once. */
  seen: readonly [has: () => boolean, mark: () => boolean];
  meet: () => unknown;
}

/** A wallet that pays out. */
export abstract class RedBagState extends Controller {
  abstract readonly from: ChangeType;
  /** How the server knows this page. */
  protected abstract readonly source: string;
  balance?: ProfitBalanceModel;
  hasFailed = false;
  /** Busy from the press until the new balance is there: the old one would let a second withdrawal pass. */
  readonly withdrawal = this.own(new Act(() => this.#withdraw()));
  protected me: UserInfo | undefined = Dadavav.instance.currentLogonUser;
  /** Grows with every withdrawal that begins or ends: a balance that was asked for before is an old one. */
  #moves = 0;
  #movesKnown = 0;
  #latest?: Promise<ProfitBalanceModel | undefined>;

  abstract get conditions(): readonly Condition[];
  /** In whole yuan; nothing while none is chosen. */
  protected abstract readonly amount: number | undefined;
  /** Leads on who can't withdraw yet. */
  protected abstract isReady(me: UserInfo): boolean;
  /** Why this wallet doesn't pay so much. */
  protected abstract refusal(amount: number | undefined, balance: ProfitBalanceModel): string | undefined;

  override onInit() {
    void this.load();
    void this.#loadMe();
    this.listen('my_balance_changed', () => void this.load()); // a call over the page has brought more
    this.listen('refreshBindAttest', () => {
      void this.#loadMe();
      void this.load(); // it tells the name on his papers
    });
  }

  /** Of several loads only the latest counts, for all who wait. */
  readonly load = (): Promise<ProfitBalanceModel | undefined> => {
    const load: Promise<ProfitBalanceModel | undefined> = this.#ask().then((balance) =>
      load === this.#latest ? this.#show(balance) : this.#latest,
    );
    this.#latest = load;
    return load;
  };

  async #ask() {
    const moves = this.#moves;
    const answer = await this.whileOpen(payAdapter.getPacketInfo(this.from));
    const balance = answer?.read(() => ProfitBalanceModel.fromJson(answer.json));
    return balance && { balance, moves };
  }

  #show(told?: { balance: ProfitBalanceModel; moves: number }) {
    this.hasFailed = !told;
    if (told) {
      this.take(told.balance);
      this.#movesKnown = told.moves;
    }
    this.update();
    return told?.balance;
  }

  protected take(balance: ProfitBalanceModel) {
    const { money, withdrawNum, coldNum } = balance;
    Logger.info(`提现页面数据=${money}, ${withdrawNum}, ${coldNum}`);
    this.balance = balance;
  }

  /** What is known still holds: nothing was asked for since, and nothing is being paid out. */
  get #isSettled(): boolean {
    return this.#movesKnown === this.#moves && this.balance?.isWithdrawing === false;
  }

  async #loadMe() {
    const me = await this.whileOpen(meNow('load_auth_stage'));
    if (me) this.me = me;
    this.update();
  }

  async #withdraw() {
    const { amount } = this; // as it is at the press: another one may be chosen meanwhile
    const me = await this.whileOpen(meNow(this.source));
    if (this.closed) return;
    if (!me) return toastNoAnswer();
    this.me = me;
    const balance = this.#isSettled ? this.balance : await this.load();
    if (this.closed) return;
    if (!balance) return toastNoAnswer();
    if (!this.isReady(me)) return;
    if (balance.isWithdrawing) return showToastWidget('您有一笔提现正在处理中，请到账后再申请提现哦');
    const refusal = this.refusal(amount, balance);
    if (refusal) return showToastWidget(refusal);
    if (amount) await this.#order(amount, balance);
  }

  async #order(amount: number, balance: ProfitBalanceModel) {
    this.#moves++;
    const answer = await withdraw.run(this.from, amount, balance.packet);
    this.#moves++;
    if (!answer) return;
    if (answer.errorCode === 0) {
      showToastWidget('提现成功');
      announce('get_my_balance');
    } else {
      Logger.info('apply withdraw fial');
      if (answer.isUnknown && !answer.errorMsg) toastNoAnswer();
      else toastFailure(answer);
    }
    const isKnown = async () => !!(await this.load());
    if (!(await isKnown())) void untilDone(this, isKnown); // it may be on its way all the same
  }
}
