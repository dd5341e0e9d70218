import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { int, onOff, record } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import {
  getIsUserShieldModalSelect,
  getLastUserChangeShieldModalSelect,
  getUserShieldModalDuration,
  setIsUserShieldModalSelect,
  setLastClickShieldModalTimes,
  setLastUserChangeShieldModalSelect,
  setUserShieldModalDuration,
} from '#/utils/prefs/login';

/** The user may have ticked, on the card that he has just closed, that he wants no more of them for a while. */
export async function handleShield() {
  const minutes = getUserShieldModalDuration();
  if (!minutes || !getLastUserChangeShieldModalSelect()) return;
  const answer = await roomAction.doRejectInvitePopupData(minutes);
  if (answer.errorCode !== 0) return toastFailure(answer); // they go on, and he can tick it on the next one
  setLastClickShieldModalTimes(Dadavav.instance.getServerTimestampInSeconds());
  setLastUserChangeShieldModalSelect(getIsUserShieldModalSelect());
}

class Shield extends record({
  /** When the user raised it last, in seconds. */
  rejectTime: int(0),
  /** For how many minutes. */
  closeTime: int(0),
  defaultClose: onOff,
}) {}

/** Takes over what the cards offer, and what the user chose on another phone. False where the server doesn't tell. */
export async function loadShield(): Promise<boolean> {
  const answer = await roomAction.getUserControlGroupData();
  const shield = answer.read((data) => Shield.fromJson(data));
  if (!shield) return false;
  setLastClickShieldModalTimes(shield.rejectTime);
  setUserShieldModalDuration(shield.closeTime);
  setIsUserShieldModalSelect(shield.defaultClose);
  setLastUserChangeShieldModalSelect(shield.defaultClose);
  return true;
}
