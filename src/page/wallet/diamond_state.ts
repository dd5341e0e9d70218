import { maidianApi } from '#/api/maidian';
import { payAction } from '#/api/pay_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { everyOf, record } from '#/base/record';
import { giftBags } from '#/features/gifts/bag/new_user_introduce_manager';
import { RechargeState } from '#/features/wallet/recharge/recharge_state';
import { trackRecharge } from '#/features/wallet/track_payment';
import { userCharge } from '#/features/wallet/user_charge';
import { FirstChargeTipModel } from '#/model/first_charge';
import type { ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';
import {
  getNewUserDiamondAlreadyShowPriceRewardTip as mayShowTip,
  saveNewUserDiamondAlreadyShowPriceRewardTip as spendTip,
} from '#/utils/prefs/live_room';

declare module '#/base/events' {
  interface AppEvents {
    /** The user may have got further with a task. */
    refreshTaskData: undefined;
  }
}

class Notices extends record({ userList: everyOf(() => FirstChargeTipModel) }) {}

/** From this many recent recharges on, a strip tells of them. */
const ENOUGH = 6;

/** The page that sells diamonds. `isProhibit`: they are to pay a fine. */
export class DiamondState extends RechargeState {
  /** What others have just bought. */
  notices: readonly FirstChargeTipModel[] = [];

  constructor(readonly isProhibit: boolean) {
    super();
  }

  override onInit() {
    super.onInit();
    this.listen('morva_pay_callback', () => {
      if (this.showsTip) spendTip();
      emiter.emit('refreshTaskData');
      if (this.isProhibit) emiter.emit('reward-back-to-top');
    });
    void userCharge.judgeUserFirstCharge();
    void this.#loadNotices();
    void giftBags().showNewUserIntroduceGiftBag('firstOpenBalancePage');
    maidianApi.upload('balance_show', 'visit');
  }

  override async load() {
    const answer = await super.load();
    if (answer.errorCode > 0) toastFailure(answer);
    return answer;
  }

  /** Points at the lottery until the user has paid once. */
  get showsTip(): boolean {
    return this.hasLottery && mayShowTip();
  }

  override get showsBanners(): boolean {
    return super.showsBanners && (hostPlatform() === 'android' || this.hasLottery);
  }

  protected override buy(item: ChargeItem) {
    super.buy(item);
    trackRecharge(item, this.payType);
  }

  async #loadNotices() {
    const answer = await payAction.doGetPaymentInfoNotice();
    const list = answer.readOr([], (data) => Notices.fromJson(data).userList);
    if (list.length < ENOUGH) return;
    this.notices = list;
    this.update();
  }
}
