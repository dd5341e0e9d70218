import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { attempt } from '#/utils/attempt';

const settings = () => DorvZTConfigManager.instance.inviteJoinLiveConfig;

/** How often the user is bothered with what goes on in other rooms. Times are in milliseconds, -1 for never. */
export class InvitationPace extends Controller {
  /** When he last saw an invitation to a room for many, or was told of a friend. */
  lastTopPopTime = -1;
  /** When he last saw an invitation to a private room. */
  lastPrivateDialogTime = -1;
  /** A card is on the screen, or about to be. There is never a second one. */
  isDialogShowing = false;
  refuseTimes = 0;
  silenceStartTime = -1;

  isTooSoon(isPrivate = false): boolean {
    const { showFrequency, privateShowFrequency } = settings();
    const last = isPrivate ? this.lastPrivateDialogTime : this.lastTopPopTime;
    return Math.trunc((Date.now() - last) / 1000) < (isPrivate ? privateShowFrequency : showFrequency);
  }

  note(isPrivate = false) {
    if (isPrivate) this.lastPrivateDialogTime = Date.now();
    else this.lastTopPopTime = Date.now();
  }

  /** Shows a card, which is alone on the screen until it is closed. */
  async showAlone(show: () => Promise<unknown>, isPrivate = false) {
    this.note(isPrivate);
    this.isDialogShowing = true;
    await attempt('show invite to join room alert dialog', show);
    this.isDialogShowing = false;
  }

  /** After so many refusals he has his peace for some time. */
  handleUserRefuseInvite() {
    const { refuseCount } = settings();
    this.refuseTimes++;
    if (refuseCount <= 0 || this.refuseTimes < refuseCount || this.silenceStartTime !== -1) return;
    this.silenceStartTime = Date.now();
    Logger.info(`refuse times:${this.refuseTimes} reach limit: ${refuseCount} to start keep invite alert silence`);
  }

  shouldKeepSilenceAfterUserRefuse(): boolean {
    const { refuseCount, silence } = settings();
    if (silence <= 0 || refuseCount <= 0 || this.silenceStartTime <= 0) return false;
    return Date.now() - this.silenceStartTime < silence * 1000;
  }

  /** He sees an invitation again. One that he has asked for leaves the silence as it is. */
  endSilence() {
    if (this.silenceStartTime > 0 && !this.shouldKeepSilenceAfterUserRefuse()) this.resetRefuseTimesData();
  }

  /** He likes to be invited, or the silence is over: counting begins anew. */
  resetRefuseTimesData() {
    this.refuseTimes = 0;
    this.silenceStartTime = -1;
  }
}
