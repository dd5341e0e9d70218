import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import type { AndroidPayType } from '#/model/payment';
import type { NoblePayment } from '#/model/vip';

/** Ends when the vendor has the order: until then a second tap makes no other one. */
export const buyNobility = new Act(async (noble: number, plan: number, pay: AndroidPayType, onOrdered: () => void) => {
  if (await AndroidPayManager.noblePayment(noble, plan, pay)) onOrdered();
});

const byLength = (one: NoblePayment, other: NoblePayment) => (one.circle ?? 0) - (other.circle ?? 0);

/** The longest is the second of them, also where there are three. The sheet has no place for other numbers. */
export function arranged(plans: readonly NoblePayment[] = []): readonly NoblePayment[] {
  if (plans.length === 2) return [...plans].sort(byLength);
  if (plans.length !== 3) return [];
  const [longest, ...others] = [...plans].sort((one, other) => byLength(other, one));
  return [...others.slice(0, 1), longest, ...others.slice(1)].filter((plan) => !!plan);
}

/** What a rank of the nobility costs. */
export class NobleOffer extends Controller {
  plans: readonly NoblePayment[] = [];
  /** The server hasn't told them. */
  isMissing = false;
  chosen = 1;
  payType: AndroidPayType = 'weChat';

  /** `status`: 0 for whoever doesn't have the rank yet. `close` is called once the vendor has the order. */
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
      AndroidPayManager.nobleStatus = this.status; // whoever congratulates him asks
      void buyNobility.run(this.noble, plan, this.payType, this.close);
    });
  };
}
