import { activityAction } from '#/api/activity_action';
import type { ChangeType } from '#/api/pay_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, whileHere } from '#/base/navigation';
import { bool, int, record } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackBalanceShow, trackWithdrawalBlocking } from '#/control/track/track_wallet';
import { untilAnswered } from '#/control/until_told';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { showExchangeFrom } from '#/features/wallet/exchange/exchange_dialog';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { wholeYuan } from '#/model/yuan';
import { showToastWidget } from '#/utils/toast/toast_util';
import { tellMatchmakersOnly } from './matchmakers_only';
import { showOfficialNotice } from './official_notice';
import { showPartnerAgreement } from './partner_agreement';
import { showPromoteSystemPopup } from './promote_system_popup';

/** What women who are no matchmakers may withdraw. */
class Limits extends record({
  /** In all, in units. */
  companyLimit: int(0),
  /** Each time, in yuan. */
  perCashNum: int(0),
}) {}

/** The agreement with the firm that pays out: whether it has to be signed, and whether it is. */
class Contract extends record({ isPermission: bool(false), isContract: bool(false) }) {}

const WALLETS = {
  coin: { name: '收益红包', page: '/personal/profit' },
  gold: { name: '活动红包', page: '/personal/activity/package' },
} as const;

/** The user's two wallets, and the ways out of them. */
export class WalletState extends Controller {
  limits?: Limits;
  /** Opens the page to withdraw from a wallet, or what has to come first. */
  readonly open = this.own(new Act((from: ChangeType) => this.#open(from), { to: (from) => from }));
  #contract = loadContract();

  /** `isPromoteUser`: shows what can be earned by recommending the app. */
  constructor(readonly isPromoteUser = false) {
    super();
  }

  override onInit() {
    this.#load();
    this.listen('get_my_balance', this.#load);
    this.listen('vozavev_sign_success', () => {
      this.#contract = Promise.resolve(new Contract({ isPermission: true, isContract: true }));
    });
    trackBalanceShow();
    if (this.isPromoteUser) void Promise.resolve().then(showPromoteSystemPopup);
  }

  readonly #load = async () => {
    const answer = await untilAnswered(this, () => payAdapter.getMyBalanceInfo());
    if (answer?.errorCode !== 0 || !answer.data) return;
    Logger.info(`钱包接口=${JSON.stringify(answer.json)}`);
    this.limits = Limits.fromJson(answer.json);
    this.update();
  };

  /** Only whole yuan can be exchanged. */
  exchange(from: ChangeType) {
    const { balance } = payAdapter;
    if (!balance) return toastNoAnswer();
    if (wholeYuan(balance[from].num) < 1) return showToastWidget('兑钻余额不足');
    showExchangeFrom(from);
  }

  readonly withdraw = (from: ChangeType) => withPhone('money', () => this.open.run(from));

  async #open(from: ChangeType) {
    const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
    if (role === 0 && !DorvZTConfigManager.instance.withdrawEnable) {
      if (gender) void tellMatchmakersOnly({ canApply: gender === Gender.female });
      return;
    }
    const told = await whileHere(Promise.all([this.#contract, from === 'coin' && isBlocked()]));
    if (!told) return;
    const [contract, isHeldBack] = told;
    if (isHeldBack) {
      trackWithdrawalBlocking();
      return void showOfficialNotice();
    }
    const { name, page } = WALLETS[from];
    const mustSign = contract.isPermission && !contract.isContract;
    Logger.info(`${name}:${mustSign ? flagsOf(contract) : page}`);
    if (mustSign) void showPartnerAgreement();
    else void nav.push(page);
  }
}

/** Without an answer there is nothing to sign. */
async function loadContract(): Promise<Contract> {
  const answer = await activityAction.doGetContractInfo();
  if (answer.errorCode > 0) toastFailure(answer);
  const contract = answer.readOr(new Contract(), (data) => Contract.fromJson(data));
  Logger.info(`path:/api/payment/query_contract_info${flagsOf(contract)}`);
  return contract;
}

/** Whether earnings are held back until the user knows a supervisor. */
const isBlocked = async () => (await activityAction.doGetBindInfo()).readOr(false, ({ status }) => status !== 1);

const flagsOf = ({ isPermission, isContract }: Contract) =>
  `, _isPermission = ${isPermission}, _isContract = ${isContract}`;
