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

/** Called when a card closes: the user may have ticked that no more are wanted for a while. */
export async function handleShield() {
  const minutes = getUserShieldModalDuration();
  if (!minutes || !getLastUserChangeShieldModalSelect()) return;
  const answer = await roomAction.doRejectInvitePopupData(minutes);
  if (answer.errorCode !== 0) return;
  setLastClickShieldModalTimes(Dadavav.instance.getServerTimestampInSeconds());
  setLastUserChangeShieldModalSelect(getIsUserShieldModalSelect());
}

class Shield extends record({
  /** When the user last ticked it, in seconds. */
  rejectTime: int(0),
  /** For how many minutes. */
  closeTime: int(0),
  defaultClose: onOff,
}) {}

/** Loads what the cards offer, and what the user chose on another phone. False without an answer. */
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
