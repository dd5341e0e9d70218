import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackHotPushOthersTermination } from '#/control/track/track_personal';
import { type Reactions, toRoomOrMe } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { askedBy } from '#/utils/dialog_util';

/** Milliseconds in which the bar of the host's card slides in or out. */
export const SLIDE = 1500;
/** The bar flashes in the last seconds. */
const LAST = 5;
/** The message's type where a supervisor has ended the push. */
const BY_SUPERVISOR = 0;

/** A hot push: the room is recommended for some time, which its host sees counted down. */
export class HotPushController extends RoomFeature {
  /** True until the bar has slid out. */
  isHotPushing = false;
  /** The push is over, and the bar slides out. */
  isEnding = false;
  remainingSeconds = 0;
  #callOff = () => {};

  override readonly reactions: Reactions = {
    [Kind.hotPushCardFinished]: toRoomOrMe((_message, { type = BY_SUPERVISOR }) => {
      if (!this.room.isOwner || !Dadavav.instance.isMatchmaker()) return;
      const isStopped = type === BY_SUPERVISOR;
      if (isStopped) trackHotPushOthersTermination();
      this.handleEndAnimationFinished({ finishedStr: isStopped ? '督导已终止热推' : '' });
    }),
  };

  override onEntered() {
    if (this.room.isOwner) this.handleHotPushStart(this.roomInfo.hotCardEndTime);
  }

  /** `endTime`: by the server's clock, in milliseconds. One that has passed does nothing. */
  handleHotPushStart(endTime = 0) {
    const left = endTime - Dadavav.instance.getServerTimestampInMilliseconds();
    if (left < 0) return;
    this.#callOff();
    this.remainingSeconds = Math.trunc(left / 1000);
    const end = Date.now() + this.remainingSeconds * 1000;
    this.#callOff = this.every(1000, () => {
      this.remainingSeconds = Math.max(0, Math.round((end - Date.now()) / 1000));
      if (!this.remainingSeconds) this.handleEndAnimationFinished();
      this.update();
    });
    this.isHotPushing = true;
    this.isEnding = false;
    this.update();
  }

  get isAboutToEnd(): boolean {
    return this.isHotPushing && !this.isEnding && this.remainingSeconds <= LAST;
  }
  get lastTimeText(): string {
    const left = this.remainingSeconds;
    const parts = [Math.trunc(left / 3600) % 24, Math.trunc(left / 60) % 60, left % 60];
    return parts.map((part) => String(part).padStart(2, '0')).join(':');
  }

  /**
   * Slides the bar out, then says that the push is over. The countdown and a message of the server both call this: the
   * later one does nothing.
   */
  handleEndAnimationFinished({ finishedStr = '' } = {}) {
    if (!this.isHotPushing || this.isEnding) return;
    this.#callOff();
    this.isEnding = true;
    this.update();
    this.#callOff = this.after(SLIDE, () => {
      this.isHotPushing = this.isEnding = false;
      this.update();
      const title = finishedStr || '房间热推时间已经结束';
      void askedBy(this, () => showConfirmDialog({ title, singleButton: true, confirmText: '确认' }));
    });
  }
}
