import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import type { AndroidPayType } from '#/model/payment';
import type { NoblePayment } from '#/model/vip';

/** Runs until the vendor has the order, so that a second tap doesn't make another one. */
export const buyNobility = new Act(async (noble: number, plan: number, pay: AndroidPayType, onOrdered: () => void) => {
  if (await AndroidPayManager.noblePayment(noble, plan, pay)) onOrdered();
});

/** Puts the longest plan second, where the sheet preselects it. The sheet shows two or three plans, or none. */
export function arranged(plans: readonly NoblePayment[] = []): readonly NoblePayment[] {
  if (plans.length < 2 || plans.length > 3) return [];
  const [longest, second, ...last] = [...plans].sort((one, other) => (other.circle ?? 0) - (one.circle ?? 0));
  return [second, longest, ...last].filter((plan) => !!plan);
}

/** What a rank of the nobility costs. */
export class NobleOffer extends Controller {
  plans: readonly NoblePayment[] = [];
  /** The server hasn't told them. */
  isMissing = false;
  /** The index of a plan. */
  chosen = 1;
  payType: AndroidPayType = 'weChat';

  /** `status`: 0 if the user doesn't hold the rank yet. `close` is called once the vendor has the order. */
  constructor(
    readonly noble: number,
    readonly status: number,
    readonly close: () => void,
  ) {
    super();
  }

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    this.isMissing = false;
    this.update();
    const plans = await this.whileOpen(AndroidPayManager.getNoblePaymentList(this.noble));
    this.plans = arranged(plans?.filter((plan) => !!plan));
    this.isMissing = !this.plans.length;
    this.update();
  };

  choose(index: number) {
    this.chosen = index;
    this.update();
  }

  payWith(type: AndroidPayType) {
    this.payType = type;
    this.update();
  }

  readonly buy = () => {
    const plan = this.plans[this.chosen]?.chargeId;
    if (plan === undefined) return;
    withPhone('pay', () => {
      AndroidPayManager.nobleStatus = this.status;
      void buyNobility.run(this.noble, plan, this.payType, this.close);
    });
  };
}
