import { payAction } from '#/api/pay_action';
import { toastFailure } from '#/api/request';
import { jumpUtil } from '#/components/open_person';
import { askWechat } from '#/features/login/wechat_login';
import type { UserInfo } from '#/model/user';
import type { CashBalanceItemModel, ProfitBalanceModel } from '#/model/wallet';
import { wholeYuan } from '#/model/yuan';
import { profitFollow } from '#/utils/prefs/wallet';
import { isCertified } from '../me';
import { certification } from './certification';
import { type Condition, RedBagState, UNDER_WAY } from './red_bag_state';

const CERTIFIED_FACE = 1;

/** What activities have brought. WeChat pays it out, in amounts that the server offers. */
export class ActivityState extends RedBagState {
  readonly from = 'gold';
  protected readonly source = 'ActivityPackage';
  #selected?: CashBalanceItemModel;

  get tiers(): readonly CashBalanceItemModel[] {
    return this.balance?.itemList ?? [];
  }
  /** The first one until the user selects another, and again with each new balance. */
  get selected(): CashBalanceItemModel | undefined {
    return this.tiers.find((tier) => tier === this.#selected) ?? this.tiers[0];
  }
  select(tier: CashBalanceItemModel) {
    this.#selected = tier;
    this.update();
  }

  get conditions(): readonly Condition[] {
    const { me, balance } = this;
    const isMet = !!balance?.isAuthorize;
    return [
      certification(me, !!me && isVerified(me), me?.role !== 1),
      {
        title: '微信授权',
        icon: 'images/profit_follow_wechat.png',
        isMet,
        status: isMet ? '已授权' : balance && '未授权',
        seen: profitFollow,
        meet: () => balance && this.#authorize(),
      },
    ];
  }

  protected override check(me: UserInfo, balance: ProfitBalanceModel): number | string {
    if (!isVerified(me)) {
      if (me.role === 1) jumpUtil.jumpToAttestPage({ defalut_page: 1 });
      else void jumpUtil.jumpToCertifyPage();
      return '需要先完成身份认证呦～';
    }
    if (!balance.isAuthorize) return '请先进行微信授权';
    if (balance.isWithdrawing) return UNDER_WAY;
    if (!this.selected) return '请选择提现金额';
    const amount = Number(this.selected.money);
    if (!this.selected.isCanDraw) return '该档位不可以提现';
    return amount > wholeYuan(balance.packet.num) ? '提现档位大于可提现金额' : amount;
  }

  /** Has WeChat name the account that is to be paid. */
  async #authorize() {
    const code = await askWechat();
    if (!code) return;
    const answer = await payAction.bindWechatOpenId(code);
    if (answer.errorCode === 0) await this.load();
    else toastFailure(answer);
  }
}

/** The name is certified, and the face as well, which matchmakers needn't show. */
const isVerified = (me: UserInfo) => isCertified(me) && (me.role !== 0 || me.faceInfo?.reality === CERTIFIED_FACE);
