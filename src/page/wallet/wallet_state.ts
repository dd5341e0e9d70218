import { activityAction } from '#/api/activity_action';
import type { ChangeType } from '#/api/pay_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { int, record } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackBalanceShow, trackWithdrawalBlocking } from '#/control/track/track_wallet';
import { untilDone } from '#/control/until_told';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { showExchangeFrom } from '#/features/wallet/exchange/exchange_dialog';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { wholeYuan } from '#/model/yuan';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Contract } from './contract';
import { tellMatchmakersOnly } from './matchmakers_only';
import { showOfficialNotice } from './official_notice';
import { showPartnerAgreement } from './partner_agreement';
import { showPromoteSystemPopup } from './promote_system_popup';

/** What a woman who is no matchmaker may withdraw: in all, in units, and each time, in yuan. */
class Limits extends record({ companyLimit: int(0), perCashNum: int(0) }) {}

const WALLETS = {
  coin: { name: '收益红包', page: '/personal/profit' },
  gold: { name: '活动红包', page: '/personal/activity/package' },
} as const;

/** The user's two wallets, and the ways out of them. */
export class WalletState extends Controller {
  limits?: Limits;
  /** The balance isn't known to be what it is now. */
  isStale = false;
  readonly open = this.own(new Act((from: ChangeType) => this.#open(from), { to: (from) => from }));
  #contract?: Promise<Contract | undefined>;

  /** He comes to see what he can earn by telling others of the app. */
  constructor(
    readonly route: Route,
    readonly isPromoteUser = false,
  ) {
    super();
  }

  override onInit() {
    void untilDone(this, this.load);
    this.#contract = this.#loadContract();
    this.listen('get_my_balance', this.load);
    this.listen('vozavev_sign_success', () => {
      this.#contract = Promise.resolve(new Contract({ isPermission: true, isContract: true }));
    });
    trackBalanceShow();
    if (this.isPromoteUser) void Promise.resolve().then(showPromoteSystemPopup);
  }

  /** False where the server doesn't tell. */
  readonly load = async () => {
    const answer = await this.whileOpen(payAdapter.getMyBalanceInfo());
    if (!answer) return false;
    this.isStale = answer.errorCode !== 0 || !answer.data;
    if (!this.isStale) {
      Logger.info(`钱包接口=${JSON.stringify(answer.json)}`);
      this.limits = Limits.fromJson(answer.json);
    }
    this.update();
    return !this.isStale;
  };

  /** The server takes whole yuan only. */
  exchange(from: ChangeType) {
    const { balance } = payAdapter;
    if (!balance) return toastNoAnswer();
    if (wholeYuan(balance[from].num) < 1) return showToastWidget('兑钻余额不足');
    showExchangeFrom(from);
  }

  readonly withdraw = (from: ChangeType) => withPhone('money', () => this.open.run(from));

  /** Where the server doesn't tell, there is none to sign. */
  async #loadContract() {
    const answer = await this.whileOpen(activityAction.doGetContractInfo());
    if (!answer) return;
    const contract = answer.readOr(new Contract(), (data) => Contract.fromJson(data));
    if (answer.errorCode !== 0 && answer.errorMsg) toastFailure(answer);
    Logger.info(`path:/api/payment/query_contract_info${said(contract)}`);
    return contract;
  }

  async #open(from: ChangeType) {
    const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
    const contract = await this.#contract;
    if (!contract || !this.route.isCurrent) return;
    if (role === 0 && !DorvZTConfigManager.instance.withdrawEnable) {
      if (gender) void tellMatchmakersOnly({ canApply: gender === Gender.female });
      return;
    }
    const isBlocked = from === 'coin' && (await this.#isBlocked());
    if (!this.route.isCurrent) return;
    if (isBlocked) {
      trackWithdrawalBlocking();
      return void showOfficialNotice();
    }
    const { name, page } = WALLETS[from];
    const mustSign = contract.isPermission && !contract.isContract;
    Logger.info(`${name}:${mustSign ? said(contract) : page}`);
    if (mustSign) void showPartnerAgreement();
    else void nav.push(page);
  }

  /** Only the server's own word holds anybody back. */
  async #isBlocked(): Promise<boolean> {
    const answer = await activityAction.doGetBindInfo();
    return answer.readOr(false, ({ status }) => status !== 1);
  }
}

const said = ({ isPermission, isContract }: Contract) =>
  `, _isPermission = ${isPermission}, _isContract = ${isContract}`;
