import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { attempt } from '#/utils/attempt';

const settings = () => DorvZTConfigManager.instance.inviteJoinLiveConfig;

/** Limits how often invitations and news of friends are shown. Times are in milliseconds, -1 for never. */
export class InvitationPace extends Controller {
  /** When an invitation to a room that isn't private, or news of a friend, was last shown. */
  lastTopPopTime = -1;
  /** When an invitation to a private room was last shown. */
  lastPrivateDialogTime = -1;
  /** A card is open or about to open. There is never a second one. */
  isDialogShowing = false;
  refuseTimes = 0;
  silenceStartTime = -1;

  isTooSoon(isPrivate = false): boolean {
    const { showFrequency, privateShowFrequency } = settings();
    const last = isPrivate ? this.lastPrivateDialogTime : this.lastTopPopTime;
    return Math.trunc((Date.now() - last) / 1000) < (isPrivate ? privateShowFrequency : showFrequency);
  }

  markShown(isPrivate = false) {
    if (isPrivate) this.lastPrivateDialogTime = Date.now();
    else this.lastTopPopTime = Date.now();
  }

  /** Shows a card, which is alone on the screen until it is closed. */
  async showAlone(show: () => Promise<unknown>, isPrivate = false) {
    this.markShown(isPrivate);
    this.isDialogShowing = true;
    await attempt('show invite to join room alert dialog', show);
    this.isDialogShowing = false;
  }

  /** After some refusals no invitation is shown for a while. */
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

  /** Called when an invitation is shown. An awaited one can come during the silence, which then goes on. */
  endSilence() {
    if (this.silenceStartTime > 0 && !this.shouldKeepSilenceAfterUserRefuse()) this.resetRefuseTimesData();
  }

  resetRefuseTimesData() {
    this.refuseTimes = 0;
    this.silenceStartTime = -1;
  }
}
