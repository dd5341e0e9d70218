import { payAction } from '#/api/pay_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { change, learn } from '#/base/learn';
import { whileHere } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { ProfitBalanceModel } from '#/model/wallet';
import { wholeYuan } from '#/model/yuan';
import { profitBindCacheKey } from '#/utils/prefs/wallet';
import { showToastWidget } from '#/utils/toast/toast_util';
import { tellMatchmakersOnly } from '../matchmakers_only';
import { isCertified } from '../me_now';
import { isWomanWithoutRole } from '../who';
import { showBindAlipay } from './bind_alipay';
import { certification } from './certification';
import { type Condition, RedBagState } from './red_bag_state';

/** Earnings, which Alipay pays out. */
export class ProfitState extends RedBagState {
  readonly from = 'coin';
  protected readonly source = 'ProfitWallet';
  /** She withdraws the same amount each time; others type theirs. */
  readonly isFixed = isWomanWithoutRole();
  isChosen = true;
  typed = '';
  /** At Alipay; empty for none. */
  #account = '';
  readonly #bind = new Act((account: string) => payAction.doBindZFB(account, 'bind'));

  override onInit() {
    super.onInit();
    void this.#loadAccount();
  }

  /** In units. */
  get available(): number {
    return (this.isFixed ? this.balance?.companyLimit : this.balance?.packet.num) ?? 0;
  }
  get each(): number | undefined {
    return this.balance?.perCanCashMoney;
  }
  protected get amount(): number | undefined {
    if (this.isFixed) return this.isChosen ? this.each : undefined;
    return this.typed ? Number(this.typed) : undefined;
  }

  get conditions(): readonly Condition[] {
    const { me } = this;
    const isBound = !!this.#account;
    const { name } = Dadavav.instance.currentLogonUser ?? {};
    return [
      certification(me, !!me && isCertified(me)),
      {
        title: '绑定支付宝账号',
        icon: 'images/profit_wallet_zhi.png',
        isMet: isBound,
        status: isBound ? veiled(this.#account) : this.balance && '去绑定',
        owner: name || (this.balance?.realName ?? ''),
        seen: profitBindCacheKey,
        meet: () => this.#askAccount(),
      },
    ];
  }

  type(text: string) {
    const isTooMuch = !!this.balance && Number(text) > wholeYuan(this.available);
    if (isTooMuch) showToastWidget('请输入少于可提现金额的数字');
    this.typed = isTooMuch ? text.slice(0, -1) : text;
    this.update();
  }

  toggle() {
    this.isChosen = !this.isChosen;
    this.update();
  }

  /** What was typed for money that is gone by now isn't what he wants next. */
  protected override take(balance: ProfitBalanceModel) {
    if (this.balance && balance.packet.num < this.balance.packet.num) this.typed = '';
    super.take(balance);
    this.#account ||= balance.zfbAccount;
  }

  protected override isReady(me: UserInfo): boolean {
    if (me.role === 0 && me.gender === Gender.male) void tellMatchmakersOnly({ canApply: true });
    else if (!isCertified(me)) certifyFirst();
    else if (!this.#account) showToastWidget('请先绑定支付宝');
    else return true;
    return false;
  }

  protected override refusal(amount: number | undefined, balance: ProfitBalanceModel): string | undefined {
    if (this.isFixed) {
      if (amount === undefined) return '请选择提现金额';
      if (!amount || amount > wholeYuan(balance.companyLimit)) return '可提现金额不足';
      return;
    }
    const least = balance.leastWithdrawal;
    if (amount === undefined) return '请输入提现金额';
    if (amount > wholeYuan(balance.packet.num)) return '请输入少于可提现金额的数字';
    if (amount < Math.max(1, least)) return `请输入不少于${Math.max(1, least)}的提现金额`;
  }

  /** Only the server's yes means that there is one. */
  async #loadAccount() {
    await learn(this, payAction.doBindZFB(undefined, 'query'), (answer) => {
      this.#account = answer.read(String) || this.#account;
    });
    this.update();
  }

  async #askAccount() {
    if (!this.me || !isCertified(this.me)) return certifyFirst();
    const balance = this.balance ?? (await whileHere(this.load()));
    if (!balance || this.#account) return;
    void showBindAlipay({ realName: balance.realName, act: this.#bind, bind: this.#bindAccount });
  }

  readonly #bindAccount = async (account: string): Promise<boolean> => {
    if (!account) {
      showToastWidget('请输入正确的支付宝账号');
      return false;
    }
    const answer = await this.#bind.run(account);
    if (answer?.errorCode === 0) {
      showToastWidget('支付宝绑定成功');
      change(this, () => {
        this.#account = answer.read(String) || account;
      });
      this.update();
      return true;
    }
    if (answer?.isUnknown) toastNoAnswer();
    else if (answer) toastFailure(answer);
    return false;
  };
}

function certifyFirst() {
  showToastWidget('需要先完成身份认证呦～');
  jumpUtil.jumpToAttestPage({ defalut_page: 1 });
}

/** Fit to be seen by whoever looks over somebody's shoulder. Short accounts show nothing. */
const veiled = (account: string) => (account.length > 6 ? `${account.slice(0, 3)}******${account.slice(-2)}` : '');
