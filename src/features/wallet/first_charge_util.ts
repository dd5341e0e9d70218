import { payAction } from '#/api/pay_action';
import { toastNoAnswer } from '#/api/request';
import { ChargeOffer } from '#/model/payment';
import { buyDiamonds } from './buy_diamonds';
import { userCharge } from './user_charge';

/** The first payment of a user: it buys the first item on sale. */
export const FirstChargeUtil = {
  /** Its price in yuan, or an empty text without an answer. */
  firstChargeInfo: async (): Promise<string> => (await firstItem())?.price ?? '',

  /** The payment is reported by "morva_pay_callback". */
  async firstChargePay() {
    if (!userCharge.isFirstCharge) return;
    const item = await firstItem();
    if (item) await buyDiamonds.run(item, 'weChat');
    else toastNoAnswer();
  },
};

const firstItem = async () => (await payAction.doGetInfo()).read((offer) => ChargeOffer.fromJson(offer).payments[0]);
