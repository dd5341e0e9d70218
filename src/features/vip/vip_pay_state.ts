import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import {
  VipPrivilegeAdjustSecondStageTrack as byOffer,
  VipPrivilegeAdjustFistStageTrack as bySource,
} from '#/control/track/track_vip';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { vipOffer } from '#/features/wallet/vip_offer';
import type { AndroidPayType } from '#/model/payment';
import type { VipChargeModel, VipType } from '#/model/vip';

/** Runs until the vendor has the order, so that a second tap doesn't make another one. */
export const buyVip = new Act(
  async (plan: VipChargeModel, pay: AndroidPayType, type: VipType, onOrdered: () => void) => {
    if (await AndroidPayManager.vipPayment(plan.chargeId, pay, type)) onOrdered();
  },
);

/** What memberships of one kind cost. */
export class VipPayProvider extends Controller {
  phase: 'loading' | 'failed' | 'ready' = 'loading';
  chargeList: readonly VipChargeModel[] = [];
  /** The button that was tapped last. */
  payType?: AndroidPayType;
  #chosen?: number;

  /** `close` is called once the vendor has the order. */
  constructor(
    readonly type: VipType,
    readonly close: () => void,
  ) {
    super();
  }

  override onInit() {
    maidianApi.upload('vip_pop_show', 'visit');
    void this.getVipChargeData();
  }

  async getVipChargeData() {
    this.phase = 'loading';
    this.update();
    const offer = await AndroidPayManager.getVipPaymentList(this.type);
    this.chargeList = offer?.productNormal.filter((plan) => !!plan) ?? [];
    this.phase = this.chargeList.length ? 'ready' : 'failed';
    this.update();
  }

  /** The first until the user chooses. */
  get chosen(): VipChargeModel | undefined {
    return this.chargeList.find(({ chargeId }) => chargeId === this.#chosen) ?? this.chargeList[0];
  }
  choose({ chargeId }: VipChargeModel) {
    this.#chosen = chargeId;
    this.update();
  }

  pay(how: AndroidPayType) {
    const track = how === 'weChat' ? 'trackWeChatClick' : 'trackPayAliPayClick';
    bySource[track](bySource.fromPage);
    byOffer[track](vipOffer.activityType);
    withPhone('pay', () => {
      if (!this.chosen) return;
      this.payType = how;
      this.update();
      void buyVip.run(this.chosen, how, this.type, this.close);
    });
  }
}
