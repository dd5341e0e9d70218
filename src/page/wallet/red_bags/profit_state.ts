import { payAction } from '#/api/pay_action';
import { toastFailure } from '#/api/request';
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
import { isCertified, isWomanWithoutRole } from '../me';
import { showBindAlipay } from './bind_alipay';
import { certification } from './certification';
import { type Condition, RedBagState, UNDER_WAY } from './red_bag_state';

/** Earnings, which Alipay pays out. */
export class ProfitState extends RedBagState {
  readonly from = 'coin';
  protected readonly source = 'ProfitWallet';
  /** Women who are no matchmakers withdraw the same amount each time; others type theirs. */
  readonly isAmountFixed = isWomanWithoutRole();
  /** The fixed amount is selected. */
  isChosen = true;
  /** The amount that was typed, where it isn't fixed. */
  typed = '';
  readonly #bind = this.own(new Act((account: string) => this.#bindAccount(account)));

  /** In units. */
  get available(): number {
    return (this.isAmountFixed ? this.balance?.companyLimit : this.balance?.packet.num) ?? 0;
  }

  get conditions(): readonly Condition[] {
    const { me, balance } = this;
    const account = balance?.zfbAccount;
    return [
      certification(me, !!me && isCertified(me)),
      {
        title: '绑定支付宝账号',
        icon: 'images/profit_wallet_zhi.png',
        isMet: !!account,
        status: account ? masked(account) : balance && '去绑定',
        owner: Dadavav.instance.currentLogonUser?.name || balance?.realName,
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

  protected override async withdraw() {
    const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
    if (role === 0 && gender === Gender.male) void tellMatchmakersOnly({ canApply: true });
    else await super.withdraw();
  }

  protected override check(me: UserInfo, balance: ProfitBalanceModel): number | string {
    if (!isCertified(me)) return certifyFirst();
    if (!balance.zfbAccount) return '请先绑定支付宝';
    if (balance.isWithdrawing) return UNDER_WAY;
    if (this.isAmountFixed) {
      if (!this.isChosen) return '请选择提现金额';
      const { perCanCashMoney: amount, companyLimit } = balance;
      return amount > wholeYuan(companyLimit) ? '可提现金额不足' : amount;
    }
    if (!this.typed) return '请输入提现金额';
    const amount = Number(this.typed);
    const { leastWithdrawal: least, packet } = balance;
    if (amount > wholeYuan(packet.num)) return '请输入少于可提现金额的数字';
    return amount < least ? `请输入不少于${least}的提现金额` : amount;
  }

  #askAccount() {
    if (!this.me || !isCertified(this.me)) showToastWidget(certifyFirst());
    else void showBindAlipay({ realName: this.balance?.realName ?? '', bind: this.#bind });
  }

  async #bindAccount(account: string) {
    if (!account) return showToastWidget('请输入正确的支付宝账号');
    const answer = await payAction.doBindZFB(account);
    if (answer.errorCode === 0) {
      showToastWidget('支付宝绑定成功');
      if (this.balance) this.balance.zfbAccount = answer.read(String) || account;
      this.update();
    } else toastFailure(answer);
    return answer;
  }
}

/** Opens the certification. Gives the words for the toast. */
function certifyFirst(): string {
  jumpUtil.jumpToAttestPage({ defalut_page: 1 });
  return '需要先完成身份认证呦～';
}

/** "138******00". Empty for short accounts. */
const masked = (account: string) => (account.length > 6 ? `${account.slice(0, 3)}******${account.slice(-2)}` : '');
