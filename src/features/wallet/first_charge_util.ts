import { payAction } from '#/api/pay_action';
import { toastNoAnswer } from '#/api/request';
import { ChargeOffer } from '#/model/payment';
import { buyDiamonds } from './buy_diamonds';
import { userCharge } from './user_charge';

/** What a first payment buys: the first thing on sale, as long as somebody has never paid. */
export const FirstChargeUtil = {
  /** Its price in yuan, empty where the server doesn't tell. */
  firstChargeInfo: async (): Promise<string> => (await firstItem())?.price ?? '',

  /** Who has paid is told by "morva_pay_callback". */
  async firstChargePay() {
    if (!userCharge.isFirstCharge) return;
    const item = await firstItem();
    if (item) await buyDiamonds.run(item, 'weChat');
    else toastNoAnswer();
  },
};

const firstItem = async () => (await payAction.doGetInfo()).read((offer) => ChargeOffer.fromJson(offer).payments[0]);
