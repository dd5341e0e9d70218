import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/utils/dadavav';
import {
  getIsUserShieldModalSelect,
  getLastUserChangeShieldModalSelect,
  getUserShieldModalDuration,
  setLastClickShieldModalTimes,
  setLastUserChangeShieldModalSelect,
} from '#/utils/prefs/login';

/** The user may have ticked, on the card that he has just closed, that he wants no more of them for a while. */
export async function handleShield() {
  const minutes = getUserShieldModalDuration();
  if (!minutes || !getLastUserChangeShieldModalSelect()) return;
  const { errorCode } = await roomAction.doRejectInvitePopupData(minutes);
  if (errorCode !== 0) return; // the next card tries again
  setLastClickShieldModalTimes(Dadavav.instance.getServerTimestampInSeconds());
  setLastUserChangeShieldModalSelect(getIsUserShieldModalSelect());
}
