import { showPopAdPage } from '#/components/dialog/picture_pops';
import { userCharge } from '#/control/wallet/user_charge';
import { promptWhenCalm } from '#/control/when_calm';

/** An app store's promotion has led the user here: shows him what a first recharge brings, if he has made none. */
export async function offerFirstCharge() {
  await userCharge.judgeUserFirstCharge();
  if (userCharge.isFirstCharge) promptWhenCalm(() => void showPopAdPage());
}
