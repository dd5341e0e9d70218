import type { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilDone } from '#/control/until_told';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { BannerModel } from '#/model/entrance';
import { type AndroidPayType, type ChargeItem, ChargeOffer } from '#/model/payment';
import { buyDiamonds } from '../buy_diamonds';
import { payAdapter, whenCredited } from '../pay_adapter';
import { refreshLottery } from '../recharge_lottery';

interface Place {
  /** So many diamonds he is going to need. */
  expected?: number;
  /** As the server calls it. */
  pos?: 'live';
  /** Called a moment after the vendor has got the order. */
  onOrdered?: () => void;
}

/** What diamonds cost, and how the user wants to pay. */
export class RechargeState extends Controller {
  phase: 'loading' | 'failed' | 'ready' = 'loading';
  items: readonly ChargeItem[] = [];
  banners: readonly BannerModel[] = [];
  payType: AndroidPayType = 'weChat';
  hasLottery = false;
  /** By id: after a payment other items may be there, and none may take the place of what he has chosen. */
  #chosen?: number;

  constructor(readonly place: Place = {}) {
    super();
  }

  override onInit() {
    void payAdapter.getMyBalance();
    void this.load();
    void this.findLottery();
    this.listen('morva_pay_callback', () => whenCredited(this, () => this.onCredited()));
  }

  /** Diamonds have come. */
  protected onCredited() {
    void untilDone(this, () => this.load()); // what only a first payment brings is offered no more
    if (this.hasLottery) void this.findLottery();
  }

  /** False where the server doesn't tell. */
  async load(): Promise<boolean> {
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    const answer = await payAction.doGetInfo(this.place.pos);
    const offer = answer.read((data) => ChargeOffer.fromJson(data));
    if (offer?.payments.length) {
      this.items = offer.payments;
      this.banners = this.bannersAfter(offer.newBanner);
    }
    this.phase = this.items.length ? 'ready' : 'failed';
    if (this.phase === 'failed' && !offer && !answer.isUnknown) this.onRefused(answer);
    this.update();
    return !!offer;
  }

  /** The server sells him nothing, and may say why. */
  protected onRefused(_answer: ApiResponse) {}

  protected bannersAfter(told: readonly BannerModel[]): readonly BannerModel[] {
    return told.length ? told : this.banners;
  }

  /** Until he chooses, what gives him enough, or else the most. */
  get chosen(): ChargeItem | undefined {
    const { items } = this;
    const { expected = 0 } = this.place;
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
    if (!this.banners.length || isProfitHidden()) return false;
    return DorvZTConfigManager.instance.isInLuckyBagTestGroup || this.hasLottery;
  }

  /** Whoever has no phone number yet is led to one first. */
  confirmRecharge() {
    const { chosen } = this;
    if (!chosen) return;
    this.choose(chosen);
    withPhone('pay', () => this.buy(chosen));
  }

  protected buy(item: ChargeItem) {
    const { onOrdered } = this.place;
    void buyDiamonds.run(item, this.payType, () => onOrdered && this.after(2000, onOrdered));
  }

  async findLottery() {
    this.hasLottery = (await refreshLottery()) ?? this.hasLottery;
    this.update();
  }
}
