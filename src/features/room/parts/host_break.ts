import { roomAction } from '#/api/room_action';
import { untilAnswered } from '#/control/until_told';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { RoomFeature } from '../room_feature';

/** A host who stays away for longer doesn't come back. */
const PATIENCE = 30_000;
/** A host whom a call keeps away is waited for so long. */
const MOMENT = 5000;

/** A host who is gone for a moment. */
export class RoomHostBreak extends RoomFeature {
  #endHostBreak = () => {};

  // The host.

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

  /** He may be missed for long. Should he close the room without a network, nobody says so. */
  awaitHost() {
    if (this.kind.outlivesHost) return;
    this.#endHostBreak();
    this.#endHostBreak = this.every(PATIENCE, () => void this.room.record.handleRoomInfoUpdate());
  }

  /** His stream is gone: he may come back. */
  handleHostPublishStreamTempBroken() {
    if (this.kind.isCall) return this.#awaitCaller();
    const [seat] = this.room.onLiveUsersController.onLiveItems;
    if (seat) seat.streamTempBroken = true;
    seat?.update();
    this.#endHostBreak();
    const endHint = this.after(1000, () => {
      if (this.room.convertPrivateController.awaitsHost) return; // she only goes ahead
      showToastWidget(`${this.roomInfo.hostTitle}暂时离开了，请稍等一会呦`, { key: this, duration: 3000 });
      void this.room.record.handleRoomInfoUpdate(); // he may have closed the room on a broken line
    });
    const endWaiting = this.after(PATIENCE, () => void this.room.exits.handleHostCloseLiveRoom());
    this.#endHostBreak = this.atClose(() => {
      endHint();
      endWaiting();
      dismissKeyToast(this); // he is back, or has closed the room
    });
  }

  /** Whoever hangs up says so. She may only begin her stream anew, as when a lost call goes on. */
  #awaitCaller() {
    this.#endHostBreak();
    this.#endHostBreak = this.after(MOMENT, () => void this.room.exits.handleHostCloseLiveRoom());
  }

  /** He is back. His former guests join anew by themselves. */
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
      const isOver = !this.room.convertPrivateController.awaitsHost; // or he has only gone ahead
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
