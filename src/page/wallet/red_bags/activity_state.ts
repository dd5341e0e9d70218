import { payAction } from '#/api/pay_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { askWechat } from '#/features/login/wechat_login';
import type { UserInfo } from '#/model/user';
import type { ProfitBalanceModel } from '#/model/wallet';
import { wholeYuan } from '#/model/yuan';
import { profitFollow } from '#/utils/prefs/wallet';
import { forSameUser } from '#/utils/same_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { untilBack } from '#/utils/until_back';
import { isCertified } from '../me_now';
import { certification } from './certification';
import { type Condition, RedBagState } from './red_bag_state';

const CERTIFIED_FACE = 1;

/** What activities have brought, which WeChat pays out in amounts that the server names. */
export class ActivityState extends RedBagState {
  readonly from = 'gold';
  protected readonly source = 'ActivityPackage';
  selected = 0;
  readonly #authorize = this.own(new Act(() => untilBack(this.#bindWechat())));

  get tiers() {
    return this.balance?.itemList ?? [];
  }
  protected get amount(): number | undefined {
    const { money } = this.tiers[this.selected] ?? {};
    return money === undefined ? undefined : Number(money);
  }

  get conditions(): readonly Condition[] {
    const { me } = this;
    const isMet = !!this.balance?.isAuthorize;
    return [
      certification(me, !!me && isKnown(me), me?.role !== 1),
      {
        title: '微信授权',
        icon: 'images/profit_follow_wechat.png',
        isMet,
        status: isMet ? '已授权' : this.balance && '未授权',
        seen: profitFollow,
        meet: () => this.balance && this.#authorize.run(),
      },
    ];
  }

  select(tier: number) {
    this.selected = tier;
    this.update();
  }

  /**
   * Each withdrawal is a new choice, which begins with the first amount that he can still have; what else has the balance
   * loaded again leaves him the one that he made.
   */
  protected override take(balance: ProfitBalanceModel) {
    if (balance.packet.num !== this.balance?.packet.num)
      this.selected = Math.max(
        0,
        balance.itemList.findIndex(({ isCanDraw }) => isCanDraw),
      );
    super.take(balance);
  }

  protected override isReady(me: UserInfo): boolean {
    if (!isKnown(me)) {
      showToastWidget('需要先完成身份认证呦～');
      if (me.role === 1) jumpUtil.jumpToAttestPage({ defalut_page: 1 });
      else void jumpUtil.jumpToCertifyPage();
    } else if (!this.balance?.isAuthorize) showToastWidget('请先进行微信授权');
    else return true;
    return false;
  }

  protected override refusal(amount: number | undefined, balance: ProfitBalanceModel): string | undefined {
    const tier = balance.itemList.find(({ money }) => Number(money) === amount);
    if (!amount || !tier) return '请选择提现金额';
    if (!tier.isCanDraw) return '该档位不可以提现';
    if (amount > wholeYuan(balance.packet.num)) return '提现档位大于可提现金额';
  }

  /** Money goes only to the account that this user has just shown. */
  async #bindWechat() {
    const code = await forSameUser(askWechat());
    if (!code) return;
    const answer = await payAction.bindWechatOpenId(code);
    if (answer.errorCode === 0) await this.load();
    else if (answer.isUnknown) toastNoAnswer();
    else toastFailure(answer);
    return answer;
  }
}

/** Matchmakers have shown their faces already. */
const isKnown = (me: UserInfo) => isCertified(me) && (me.role !== 0 || me.faceInfo?.reality === CERTIFIED_FACE);
