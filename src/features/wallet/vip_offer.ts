import { payAction } from '#/api/pay_action';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { isMap } from '#/base/record';
import { VipTotalChargeModel } from '#/model/vip';

declare module '#/base/events' {
  interface AppEvents {
    /** The offer for the SVIP membership has been loaded. */
    'vip_offer.told': undefined;
  }
}

const NONE = { activityType: 0, tagType: 'text', tagValue: '' };

/**
 * The offer for the SVIP membership, as last loaded. `tagType`: "text" shows `tagValue`, "count_down" the time left
 * until it, in seconds.
 */
export const vipOffer = { ...NONE };

/** At logout. */
export const forgetVipOffer = () => Object.assign(vipOffer, NONE);

/** Loads `vipOffer`. False without an answer. */
export async function loadVipOffer(): Promise<boolean> {
  const answer = await payAction.getVipPaymentInfo();
  const offer = answer.read(({ vip_product: plans }) =>
    isMap(plans) ? VipTotalChargeModel.fromJson(plans.svip) : undefined,
  );
  if (!offer) return !answer.isUnknown;
  const { activityType, tagType, tagValue } = offer;
  Object.assign(vipOffer, { activityType, tagType, tagValue });
  emiter.emit('vip_offer.told');
  return true;
}

const SECOND = 1000;
const twoDigits = (number: number) => String(Math.floor(number)).padStart(2, '0');

/** The tag of the offer: a text or a countdown, after which the next offer is loaded. */
export class VipOfferTag extends Controller {
  #stop = () => {};

  override onInit() {
    if (this.#end) this.#count();
    this.listen('vip_offer.told', () => {
      this.#stop();
      if (this.#end > Date.now()) this.#count();
      this.update();
    });
  }

  get label(): string {
    const { tagType, tagValue } = vipOffer;
    if (tagType === 'text') return tagValue;
    if (!this.#end) return '';
    const seconds = Math.max(0, this.#end - Date.now()) / SECOND;
    return `倒计时 ${Math.floor(seconds / 3600)}:${twoDigits((seconds / 60) % 60)}:${twoDigits(seconds % 60)}`;
  }

  /** The end of the countdown in milliseconds, 0 for none. */
  get #end(): number {
    const { tagType, tagValue } = vipOffer;
    return tagType === 'count_down' ? Number(tagValue) * SECOND || 0 : 0;
  }

  #count() {
    this.#stop = this.every(SECOND, () => {
      if (this.#end - Date.now() < SECOND) {
        this.#stop();
        void loadVipOffer();
      }
      this.update();
    });
  }
}
