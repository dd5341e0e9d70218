import { roomAction } from '#/api/room_action';
import { untilAnswered } from '#/control/until_told';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { RoomFeature } from '../room_feature';

/** Milliseconds after which the room closes without its host. */
const PATIENCE = 30_000;
/** The same for the host of a call. */
const MOMENT = 5000;

/** What the others in a room do while its host's stream is gone, and when it is back. */
export class RoomHostBreak extends RoomFeature {
  #endHostBreak = () => {};

  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    if (publisher?.id !== this.roomInfo.creatorId) return;
    if (this.kind.hasQueue) this.awaitHost();
    else this.handleHostPublishStreamTempBroken();
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    if (publisher?.id !== this.roomInfo.creatorId) return;
    if (this.kind.isCall) this.hostIsBack();
    else void this.handleHostRePublish();
  }

  hostIsBack() {
    this.#endHostBreak();
  }
  override onLeaving() {
    this.#endHostBreak();
  }

  /** Asks the server every 30 s whether the room still exists, as long as its host isn't on the mic. */
  awaitHost() {
    if (this.kind.outlivesHost) return;
    this.#endHostBreak();
    this.#endHostBreak = this.every(PATIENCE, () => void this.room.record.handleRoomInfoUpdate());
  }

  /** The host's stream has ended. Waits for a new one before the room closes. */
  handleHostPublishStreamTempBroken() {
    if (this.kind.isCall) return this.#awaitCaller();
    const [seat] = this.room.onLiveUsersController.onLiveItems;
    if (seat) seat.streamTempBroken = true;
    seat?.update();
    this.#endHostBreak();
    const endHint = this.after(1000, () => {
      if (this.room.convertPrivateController.awaitsHost) return; // the host has gone ahead to a private room
      showToastWidget(`${this.roomInfo.hostTitle}暂时离开了，请稍等一会呦`, { key: this, duration: 3000 });
      void this.room.record.handleRoomInfoUpdate(); // the host may have closed the room
    });
    const endWaiting = this.after(PATIENCE, () => void this.room.exits.handleHostCloseLiveRoom());
    this.#endHostBreak = this.atClose(() => {
      endHint();
      endWaiting();
      dismissKeyToast(this);
    });
  }

  /** The woman's stream is gone without a hang-up. She may publish again, as when a lost call is continued. */
  #awaitCaller() {
    this.#endHostBreak();
    this.#endHostBreak = this.after(MOMENT, () => void this.room.exits.handleHostCloseLiveRoom());
  }

  /** The host is back. His former guests join the mic again by themselves. */
  async handleHostRePublish() {
    if (this.room.isOwner) return;
    this.#endHostBreak();
    const { roomId = '', liveId = '' } = this.roomInfo;
    const isPair = this.kind.seating === 'pair';
    const news = isPair ? '已重新连接，嘉宾正在恢复连接中…' : '回来了呦';
    if (this.room.role === 'audience')
      showToastWidget(`${this.roomInfo.hostTitle}${news}`, { isPassing: true, duration: 3000 });
    const ask = () => roomAction.doGetRoomInfo(roomId, liveId);
    const answer = await untilAnswered(this, ask, () => this.room.isRegistered);
    if (!answer || !this.room.isRegistered) return;
    if (answer.errorCode !== 0 || !answer.data) {
      const isOver = !this.room.convertPrivateController.awaitsHost; // the host has gone ahead to a private room
      if (isOver) showToastWidget(answer.errorMsg || '读取直播间信息失败，请重新进入该直播间');
      return this.room.closing.handleCloseLiveRoom(roomId, liveId, { isMissed: true });
    }
    for (const seat of this.room.onLiveUsersController.onLiveItems)
      if (!seat.selfPublish) seat.handleTempBrokenWhenHostRepublish();
    const isBack = await this.room.profiles.handleUserReJoinRoom();
    if (isBack && isPair && this.room.role === 'guest') await this.room.rejoining.joinLiveAgain();
    if (isBack && this.room.role === 'audience') await this.room.requestJoinLiveUsersController.askAgain();
  }
}
