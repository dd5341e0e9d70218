import { showPopAdPage } from '#/components/dialog/picture_pops';
import { prompt } from '#/features/room/prompt';
import { userCharge } from '#/features/wallet/user_charge';

/** An app store's promotion has led the user here: shows him what a first recharge brings, if he has made none. */
export async function offerFirstCharge() {
  await userCharge.judgeUserFirstCharge();
  if (userCharge.isFirstCharge) prompt(() => void showPopAdPage());
}
