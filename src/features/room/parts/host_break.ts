import { roomAction } from '#/api/room_action';
import { untilAnswered } from '#/control/until_told';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomFeature } from '../room_feature';

/** Seconds without the host's stream after which the room is over, and a call. */
const PATIENCE = 30;
const CALL_PATIENCE = 5;

/** What the others in a room do while its host's stream is gone, and when it is back. */
export class RoomHostBreak extends RoomFeature {
  #stopWaiting = () => {};

  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    if (publisher?.id === this.roomInfo.creatorId && !this.kind.hasQueue) this.handleHostPublishStreamTempBroken();
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    if (publisher?.id !== this.roomInfo.creatorId) return;
    this.hostIsBack();
    if (!this.kind.isCall) void this.handleHostRePublish();
  }

  hostIsBack() {
    this.#stopWaiting();
  }
  override onLeaving() {
    this.#stopWaiting();
  }

  /** The host's stream has ended. Waits for a new one before leaving the room. */
  handleHostPublishStreamTempBroken() {
    const { isCall } = this.kind;
    const [seat] = this.room.onLiveUsersController.onLiveItems;
    if (seat && !isCall) seat.streamTempBroken = true;
    seat?.update();
    let seconds = 0;
    this.#stopWaiting();
    // Counts the seconds instead of comparing times: a phone that slept hears that the host is back before time is up.
    this.#stopWaiting = this.every(1000, () => {
      seconds++;
      if (seconds === 1 && !isCall)
        showToastWidget(`${this.roomInfo.hostTitle}暂时离开了，请稍等一会呦`, { duration: 3000 });
      if (seconds === (isCall ? CALL_PATIENCE : PATIENCE)) void this.room.exits.handleHostCloseLiveRoom();
    });
  }

  /** The host is back. Former guests join the mic again by themselves. */
  async handleHostRePublish() {
    if (this.room.isOwner) return;
    const { roomId = '', liveId = '' } = this.roomInfo;
    const isPair = this.kind.seating === 'pair';
    const news = isPair ? '已重新连接，嘉宾正在恢复连接中…' : '回来了呦';
    if (this.room.role === 'audience') showToastWidget(`${this.roomInfo.hostTitle}${news}`, { duration: 3000 });
    const ask = () => roomAction.doGetRoomInfo(roomId, liveId);
    const answer = await untilAnswered(this, ask, () => this.room.isRegistered);
    if (!answer || !this.room.isRegistered) return;
    if (answer.errorCode !== 0 || !answer.data) {
      showToastWidget(answer.errorMsg || '读取直播间信息失败，请重新进入该直播间');
      return this.room.closing.handleCloseLiveRoom(roomId, liveId, { isMissed: true });
    }
    for (const seat of this.room.onLiveUsersController.onLiveItems)
      if (!seat.selfPublish) seat.handleTempBrokenWhenHostRepublish();
    const isBack = await this.room.profiles.handleUserReJoinRoom();
    if (isBack && isPair && this.room.role === 'guest') await this.room.rejoining.joinLiveAgain();
    if (isBack && this.room.role === 'audience') await this.room.requestJoinLiveUsersController.askAgain();
  }
}
