import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showCountDownPopAlter } from '#/components/dialog/count_down_dialogs';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { placeOf, trackMuteCancel } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';
import { getLastMuteTimes, hasUserMutedManually, setLastMuteTimes } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type Reactions, toMe } from '../reactions';
import { RoomFeature } from '../room_feature';

/** How often a day users may mute themselves. */
export const MOST_MUTES = 3;
/** Milliseconds after which a microphone that its user has closed opens by itself. */
export const LONGEST_MUTE = 180_000;
/** Seconds until a guest who was muted for long leaves the mic, unless the dialog is answered. */
const STEP_DOWN = 15;

/** Muting on the mic: by the users themselves, and by the host. */
export class RoomMuting extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.muteLive]: toMe(({ sender }, { mute }) => this.onCurrentUserMute(sender, mute === 1)),
  };

  /** When the user closed the own microphone, in milliseconds; 0 if it isn't closed. */
  closedByUserAt = 0;
  /** The same for the host, who can mute the user, too. Both can hold at once. */
  #closedByHostAt = 0;
  /** The room shows for how long the microphone stays closed. */
  get isCountingDown(): boolean {
    return this.kind.limitsMuting && !!this.closedByUserAt && !this.#closedByHostAt;
  }

  /** How often the user may still close the microphone today. */
  remainingMuteTimes = 0;
  /** The microphone that the user has closed opens by itself after a while. */
  #cancelOpening = () => {};
  /** By user id: ends the timer or the question about a muted user. */
  readonly #reminders = new Map<number, () => void>();

  override onOffLive() {
    this.#forgetMutes();
  }
  override onBackOnMic() {
    if (this.closedByUserAt) this.#openInTime();
  }
  /** The app was restarted while the user was muted. */
  override onJoinLive() {
    if (!this.room.mic.ownSeat?.muted) return;
    this.closedByUserAt = Date.now();
    this.#openInTime();
  }
  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    this.endMuteReminder(publisher?.id ?? 0);
  }

  /** The user closes the own microphone, which is possible a few times a day, or opens it. Gives whether it was done. */
  mutePublish(mute: boolean): Promise<boolean> {
    return mute ? this.#close() : this.#open();
  }

  async #close(): Promise<boolean> {
    if (!this.#mayClose()) return false;
    this.closedByUserAt = Date.now(); // from now on the host can't open it
    const isClosed = await this.#mute(true);
    if (isClosed) {
      this.remainingMuteTimes = Math.max(0, MOST_MUTES - getLastMuteTimes());
      this.#openInTime();
    } else if (!this.room.mic.ownSeat?.muted) this.closedByUserAt = 0;
    return isClosed;
  }

  async #open(): Promise<boolean> {
    const isOpen = await this.#mute(false);
    if (isOpen) this.#forgetMutes();
    return isOpen;
  }

  async #mute(mute: boolean): Promise<boolean> {
    const isDone = await this.room.streamAgent.publishing.mutePublish(mute);
    if (!isDone || !this.room.isRegistered) return false;
    const { roomId = '', liveId = '' } = this.roomInfo;
    this.room.onLiveUsersController.handleUserMuted(myId(), mute);
    this.room.update();
    const own = this.room.onLiveUsersController.getSelfOnLiveUser();
    if (own) void roomAction.doPostMuteStatus(liveId, own.streamId, own.muted, roomId);
    return true;
  }

  #openInTime() {
    this.#cancelOpening();
    const left = this.closedByUserAt + LONGEST_MUTE - Date.now();
    if (this.kind.limitsMuting) this.#cancelOpening = this.after(Math.max(0, left), () => this.#openByItself());
  }

  /** Opens the microphone, unless the host has muted the user, too. Outside the app it waits for the user's return. */
  async #openByItself() {
    if (Dadavav.instance.isAway) this.#cancelOpening = this.listen('app_lifecycle_resumed', () => this.#openInTime());
    else if (this.#closedByHostAt) this.closedByUserAt = 0;
    else if (await this.#open()) showToastWidget('麦克风已自动打开');
  }

  /** Counts the mute, unless there were too many today. Explains the rules at the first one ever. */
  #mayClose(): boolean {
    if (!this.kind.limitsMuting) return true;
    if (this.room.mic.ownSeat?.muted) return true; // already muted: doesn't count again
    if (!hasUserMutedManually()) explain('闭麦规则', '每人每天可以使用3次,超过时间自动打开麦克风');
    const times = getLastMuteTimes();
    if (times < MOST_MUTES) setLastMuteTimes(times + 1);
    else explain('闭麦提示', '今日闭麦次数已经到达上限');
    return times < MOST_MUTES;
  }

  /** The host mutes the user or ends that, but can't open a microphone that the user has closed. */
  async onCurrentUserMute(_sender: UserInfo, mute: boolean) {
    if (this.room.role !== 'guest' || !this.room.onLiveUsersController.getSelfOnLiveGuest()) return;
    if (mute) this.#closedByHostAt = Date.now();
    else this.#endHostMute();
    if (!mute && this.closedByUserAt) return this.room.update();
    if (!(await this.#mute(mute))) return;
    if (mute) this.#remind(myId(), () => this.#askToStepDown());
    else this.endMuteReminder(myId());
  }

  /** The microphone is open, or the user has left the mic. */
  #forgetMutes() {
    this.closedByUserAt = 0;
    this.#cancelOpening();
    this.endMuteReminder(myId());
    this.#endHostMute();
  }

  #endHostMute() {
    const seconds = Math.trunc((Date.now() - (this.#closedByHostAt || Date.now())) / 1000);
    this.#closedByHostAt = 0;
    trackMuteCancel(this.roomInfo, seconds);
  }

  /** On the host's phone: mutes a guest, or lets the guest speak again. */
  async sendMuteLiveCtrlMsg({ publisher }: LiveRoomOnLiveUser, mute: boolean) {
    if (!publisher?.id) return null;
    if (mute) this.#remind(publisher.id, () => this.#askToTakeOff(publisher.id));
    const message = await this.room.sending.tellUser(publisher.id, Kind.muteLive, { mute: mute ? 1 : 0 });
    if (mute) maidianApi.upload('mute_click', 'click', { to_uid: publisher.id, ...placeOf(this.roomInfo) });
    return message;
  }

  // Guests who stay muted for long are asked to leave the mic.

  #remind(uid: number, ask: () => void) {
    const { muteHintOnOff, muteHintTime } = DorvZTConfigManager.instance;
    if (!muteHintOnOff || !this.kind.hasMatchmaker) return;
    this.endMuteReminder(uid);
    const end = this.after(muteHintTime * 1000, () => {
      this.#reminders.delete(uid);
      if (this.#isMuted(uid)) ask();
    });
    this.#reminders.set(uid, end);
  }

  endMuteReminder(uid: number) {
    this.#reminders.get(uid)?.();
    this.#reminders.delete(uid);
  }

  #isMuted = (uid: number | undefined) => this.room.isRegistered && !!this.room.checkUserOnLive(uid)?.muted;

  #askToStepDown() {
    const uid = myId();
    void this.#asking(uid, () =>
      showCountDownPopAlter({
        content: DorvZTConfigManager.instance.guestText,
        countDown: STEP_DOWN,
        confirmBtnCallback: (dialog) => {
          if (this.#isMuted(uid)) void this.room.mic.handleGuestOffLive();
          nav.remove(dialog);
        },
      }),
    );
  }

  async #askToTakeOff(uid: number) {
    const content = `${this.room.checkUserOnLive(uid)?.publisher?.nick}，${DorvZTConfigManager.instance.hostText}`;
    const buttons = { cancelText: '关闭', confirmText: '抱ta下麦', destructive: true };
    const answer = await this.#asking(uid, () => showConfirmDialog({ content, ...buttons }));
    const user = this.room.checkUserOnLive(uid);
    if (answer && user && this.#isMuted(uid)) await this.room.moderation.kickUserOffLive(user);
  }

  /** The question closes when the user speaks again. */
  #asking<R>(uid: number, show: () => Promise<R>): Promise<R | undefined> {
    return askedBy(this, show, (close) => void this.#reminders.set(uid, close));
  }
}

const myId = () => Dadavav.instance.currentLogonUser?.id ?? 0;

const explain = (title: string, content: string) =>
  void showConfirmDialog({ title, content, singleButton: true, confirmText: '我知道了' });
