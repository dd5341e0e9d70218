import { duvArurConfig } from '#/control/config/duvarur_config';
import { showBuyVipDialog } from '#/features/vip/buy_vip_dialog';
import { vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import {
  getBuyDialogHasPoppedClick,
  getPersonalClickTimes,
  setBuyDialogHasPoppedClick,
  setPersonalClickTimes,
} from '#/utils/prefs/home';

const HALF_PRICE = 3;
/** So many taps on the personal tab come before the offer. */
const TAPS = 2;

/** Shows a man, once, that VIP is sold at half the price. Tells whether it did. */
export async function offerVip(): Promise<boolean> {
  const { currentLogonUser: me } = Dadavav.instance;
  const { activityType } = vipOffer;
  const mayBuy = hostPlatform() === 'android' && me?.gender === Gender.male && duvArurConfig.isPolicyThirdUser === 1;
  if (!mayBuy || activityType !== HALF_PRICE || getBuyDialogHasPoppedClick(me.id)) return false;
  const taps = getPersonalClickTimes(me.id);
  if (taps < TAPS) {
    setPersonalClickTimes(me.id, taps + 1);
    return false;
  }
  setBuyDialogHasPoppedClick(me.id);
  await showBuyVipDialog(activityType);
  return true;
}
