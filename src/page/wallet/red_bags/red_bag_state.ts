import { type ChangeType, payAction } from '#/api/pay_action';
import { announce, toastFailure, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { ProfitBalanceModel } from '#/model/wallet';
import { unitsOf } from '#/model/yuan';
import { showToastWidget } from '#/utils/toast/toast_util';
import { meNow } from '../me';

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
  /** A red dot leads there until the row was tapped once. */
  seen: readonly [has: () => boolean, mark: () => boolean];
  meet: () => unknown;
}

export const UNDER_WAY = '您有一笔提现正在处理中，请到账后再申请提现哦';

/** A wallet that pays out. */
export abstract class RedBagState extends Controller {
  abstract readonly from: ChangeType;
  /** The name of this page in requests. */
  protected abstract readonly source: string;
  balance?: ProfitBalanceModel;
  hasFailed = false;
  readonly withdrawal = this.own(new Act(() => this.withdraw()));
  protected me: UserInfo | undefined = Dadavav.instance.currentLogonUser;

  abstract get conditions(): readonly Condition[];
  /** How many yuan to pay out, or the words that say why nothing is. Opens the certification where that is missing. */
  protected abstract check(me: UserInfo, balance: ProfitBalanceModel): number | string;

  override onInit() {
    void this.load();
    void this.#loadMe();
    this.listen('refreshBindAttest', () => {
      void this.#loadMe();
      void this.load(); // has the certified name
    });
  }

  readonly load = async (): Promise<ProfitBalanceModel | undefined> => {
    const answer = await this.whileOpen(payAdapter.getPacketInfo(this.from));
    const balance = answer?.read(() => ProfitBalanceModel.fromJson(answer.json));
    this.hasFailed = !balance;
    if (balance) {
      Logger.info(`提现页面数据=${balance.money}, ${balance.withdrawNum}, ${balance.coldNum}`);
      this.balance = balance;
    }
    this.update();
    return balance;
  };

  async #loadMe() {
    this.me = (await this.whileOpen(meNow('load_auth_stage'))) ?? this.me;
    this.update();
  }

  protected async withdraw() {
    const me = await this.whileOpen(meNow(this.source));
    const balance = this.balance ?? (await this.load());
    if (this.closed) return;
    if (!me || !balance) return toastNoAnswer();
    this.me = me;
    const amount = this.check(me, balance);
    if (typeof amount === 'string') return showToastWidget(amount);
    const answer = await payAction.applyWithdraw(unitsOf(amount), this.from);
    if (answer.errorCode === 0) {
      showToastWidget('提现成功');
      announce('get_my_balance');
    } else {
      Logger.info('apply withdraw fial');
      toastFailure(answer);
    }
    await this.load(); // also after a lost answer: the wallet tells whether a withdrawal is under way
  }
}
