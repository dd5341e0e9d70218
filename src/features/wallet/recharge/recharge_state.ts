import { payAction } from '#/api/pay_action';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { BannerModel } from '#/model/entrance';
import { type AndroidPayType, type ChargeItem, ChargeOffer } from '#/model/payment';
import { buyDiamonds } from '../buy_diamonds';
import { payAdapter, whenCredited } from '../pay_adapter';
import { refreshLottery } from '../recharge_lottery';

interface Place {
  /** How many diamonds the user is about to need. */
  expected?: number;
  /** The server's name for the place. */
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
  /** The id of the item that the user has tapped. */
  #chosen?: number;

  constructor(readonly place: Place = {}) {
    super();
  }

  override onInit() {
    void payAdapter.getMyBalance();
    void this.load();
    void this.findLottery();
    this.listen('morva_pay_callback', () =>
      whenCredited(this, () => {
        void this.load(); // the offer for a first payment is over
        void this.findLottery(); // the payment may have opened it
      }),
    );
  }

  async load() {
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    const answer = await payAction.doGetInfo(this.place.pos);
    const offer = answer.read((data) => ChargeOffer.fromJson(data));
    if (offer?.payments.length) {
      this.items = offer.payments;
      this.banners = offer.newBanner;
    }
    this.phase = this.items.length ? 'ready' : 'failed';
    this.update();
    return answer;
  }

  /** Until the user chooses: the first item with enough diamonds, or else the largest. */
  get chosen(): ChargeItem | undefined {
    const { items } = this;
    const { expected = 0 } = this.place;
    return (
      items.find(({ id }) => id === this.#chosen) ??
      (expected > 0 ? (items.find(({ num }) => num >= expected) ?? items.at(-1)) : items[0])
    );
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

  /** Asks users without a phone number for one first. */
  confirmRecharge() {
    const { chosen } = this;
    if (chosen) withPhone('pay', () => this.buy(chosen));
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
