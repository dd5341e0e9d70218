import { activityAction } from '#/api/activity_action';
import { payAction } from '#/api/pay_action';
import { Controller, registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { NotBindWechatController } from '#/control/login/not_bind_wechat_controller';
import { buyDiamonds } from '#/control/wallet/buy_diamonds';
import { CREDITED, payAdapter } from '#/control/wallet/pay_adapter';
import type { BannerModel } from '#/model/entrance';
import type { AndroidPayType, ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';

/** What diamonds cost, and how the user wants to pay. */
export class RechargeState extends Controller {
  phase: 'loading' | 'failed' | 'ready' = 'loading';
  items: readonly ChargeItem[] = [];
  banners: readonly BannerModel[] = [];
  payType: AndroidPayType = 'weChat';
  #hasLottery = false;
  /** By id: after a payment other items may be there, and none may take the place of what he has chosen. */
  #chosen?: number;

  /** `expected`: so many diamonds he is going to need. `close` is called a moment after the vendor has got the order. */
  constructor(
    readonly expected: number,
    readonly close: () => void,
  ) {
    super();
  }

  override onInit() {
    void payAdapter.getMyBalance();
    void this.load();
    void this.#findLottery();
    this.listen('morva_pay_callback', () => this.after(CREDITED, () => void this.load()));
  }

  async load() {
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    const offer = await payAction.doGetInfo('live');
    if (offer?.payments.length) this.items = offer.payments;
    if (offer?.newBanner.length) this.banners = offer.newBanner;
    this.phase = this.items.length ? 'ready' : 'failed';
    this.update();
  }

  /** Until he chooses, what gives him enough, or else the most. */
  get chosen(): ChargeItem | undefined {
    const { items, expected } = this;
    if (this.#chosen !== undefined) return items.find(({ id }) => id === this.#chosen);
    return expected > 0 ? (items.find(({ num }) => num >= expected) ?? items.at(-1)) : items[0];
  }

  choose({ id }: ChargeItem) {
    this.#chosen = id;
    this.update();
  }
  payWith(type: AndroidPayType) {
    this.payType = type;
    this.update();
  }

  get showsBanners(): boolean {
    if (!this.banners.length || (hostPlatform() === 'ios' && UserConfigManager.instance.profitHidden)) return false;
    return DorvZTConfigManager.instance.isInLuckyBagTestGroup || this.#hasLottery;
  }

  /** Whoever has no phone number yet is led to one first. */
  confirmRecharge() {
    const { chosen } = this;
    if (!chosen) return;
    this.choose(chosen);
    const pay = () => void buyDiamonds.run(chosen, this.payType, () => this.after(2000, this.close));
    const gate = registry.find(NotBindWechatController);
    if (gate) void gate.handleCheckHasBindWeChat(pay, { source: 'pay' });
    else pay();
  }

  async #findLottery() {
    if (DorvZTConfigManager.instance.isShowRechargeLotteryEntrance !== 2) return;
    const answer = await this.whileOpen(activityAction.doGetRechargeEntrance());
    this.#hasLottery = answer?.data?.show === 1;
    this.update();
  }
}
