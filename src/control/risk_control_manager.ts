import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { Risk } from '#/model/risk';
import { PrefX } from '#/utils/pref_x';

/** What the server holds against the user's account. It outlives a restart. */
export const riskControlManager = {
  inRisk: undefined as Risk | undefined,

  /** At a login. */
  init(uid: number) {
    riskControlManager.inRisk = storedRisk(uid);
  },

  setRisk(risk: Risk, uid: number) {
    riskControlManager.inRisk = risk;
    PrefX.setString(keyOf(uid), JSON.stringify(risk));
  },

  removeFromRisk(uid: number) {
    riskControlManager.inRisk = undefined;
    PrefX.remove(keyOf(uid));
  },
};

/**
 * True for an account that has to show its face before it may go on: the page for that opens. `isHere` tells after a wait
 * whether the user is still on the page.
 */
export function needWashWhite(isHere = () => true): boolean {
  const isNeeded = needWashWhiteWithNotJump();
  if (isNeeded && isHere()) void nav.push('login_face_verify');
  return isNeeded;
}

export const needWashWhiteWithNotJump = () => riskControlManager.inRisk?.level === 2;

/** The last brace has been in the stored key from the beginning. */
const keyOf = (uid: number) => `key_risk_control_${uid}}`;

function storedRisk(uid: number): Risk | undefined {
  const stored = PrefX.getString(keyOf(uid));
  if (!stored) return;
  try {
    return Risk.fromJson(JSON.parse(stored));
  } catch (error) {
    Logger.error(`the stored risk cannot be read and is given up: ${error}`);
    PrefX.remove(keyOf(uid));
  }
}
