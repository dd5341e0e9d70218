import { showPopAdPage } from '#/components/dialog/picture_pops';
import { prompt } from '#/features/room/prompt';
import { userCharge } from '#/features/wallet/user_charge';

/** For users who come from a promotion in an app store: shows what a first recharge brings, if they have made none. */
export async function offerPromotion() {
  await userCharge.judgeUserFirstCharge();
  if (userCharge.isFirstCharge) prompt(() => void showPopAdPage());
}
