import { toastNoAnswer } from '#/api/request';
import { StreamFailure } from '#/api/room/live_state';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import type { JoinLiveUser } from '#/model/join_live_user';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { nextChance, onOnline } from '#/platform/device/on_online';
import { Failure } from '#/platform/stream/protocol';
import { OK } from '#/platform/stream/types';
import { askedBy } from '#/utils/dialog_util';
import { getCurrentUserJoinLiveTimes, setCurrentUserJoinLiveTimes } from '#/utils/prefs/live_room';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { RoomFeature } from '../room_feature';

const MOST_PUBLISHES = 3;
const MOST_LOGINS = 30;
const PAUSE = 10_000;

/** Republishes the user's stream when it fails, and logs in again when the streaming room is lost. */
export class RoomRecovery extends RoomFeature {
  /** The streaming room is lost: the seats are empty on this screen only. */
  isDisconnected = false;
  /** Who was on the mic when the connection was lost. */
  #others: readonly LiveRoomOnLiveUser[] = [];
  /** Failed publishings in a row. */
  #failures = 0;

  // The user's stream.

  /** `state`: 0 when the stream is published, otherwise an error code. */
  async onLiveRoomPublishStateUpdate(state: number, streamId: string, info: Record<string, unknown>) {
    const { roomId, liveId = '' } = this.roomInfo;
    Logger.info(`stream: ${streamId} publish state update to ${state} with info: ${JSON.stringify(info)}`);
    if (state === OK) {
      this.#failures = 0;
      setCurrentUserJoinLiveTimes(getCurrentUserJoinLiveTimes() + 1);
      if (this.room.role === 'guest') await this.room.sending.sendStartPublishCtrlMsg(streamId);
      return;
    }
    if (!this.room.isRegistered) return Logger.info(`room: ${roomId} has been unregistered, skip this re-publish`);
    void roomAction.doReportLiveStatusException(StreamFailure.publishing, liveId, { streamIds: [streamId] });
    if (this.#failures >= MOST_PUBLISHES) {
      this.#failures = 0;
      showToastWidget(`当前网络状况不佳，重试推流失败，错误码：${state}。`, { duration: 3000 });
      return this.onLiveRoomDisconnect(state, { retryPublishFailed: true });
    }
    this.#failures++;
    showToastWidget(`当前网络状况不佳，正在重试推流，错误码：${state}`, { duration: 3000 });
    const own = this.room.onLiveUsersController.getSelfOnLiveUser();
    if (own?.streamId === streamId) await this.#publishAgain(own);
  }

  #publishAgain(own: LiveRoomOnLiveUser) {
    const isPush = this.room.hasSeletPushSwitch.value;
    const publish = { streamId: own.streamId, livePosition: own.pos ?? 0, isPush, ...this.asBefore(own) };
    return this.room.publishing.publish(publish);
  }

  /** How to publish again: camera, microphone and ticket stay as they were. */
  asBefore({ cameraStatus = 0, muted = false, isNewBie: isNewbie, ...own }: Partial<LiveRoomOnLiveUser> = {}) {
    const { useFreeTicket, freeTicketEndTime, publishStartTime } = own;
    const turn = { isNewbie, useFreeTicket, freeTicketEndTime, publishStartTime, republish: true };
    return { withVideo: this.kind.hasPictures && cameraStatus === 0, muted, ...turn };
  }

  // The connection.

  /** The streaming room is lost. `retryPublishFailed`: the app leaves it by itself because publishing keeps failing. */
  async onLiveRoomDisconnect(errorCode: number, { retryPublishFailed = false } = {}) {
    Logger.error(`on live room: ${this.roomInfo.roomId} disconnect with errorCode: ${errorCode}`);
    const { isCall } = this.kind;
    this.room.publishing.stopSelfPublish({ skipStopZegoPublish: !retryPublishFailed, isReturning: !isCall });
    const others = this.room.getOnLiveUsers();
    if (others.length) this.#others = others;
    for (const user of others) void this.room.stage.handleUserOffLive(user, { skipOtherProcess: true });
    if (retryPublishFailed) await this.room.stepQueue.add(() => this.room.streamAgent.logoutZegoLiveRoom());

    if (isCall) return this.#endLostCall();
    if (errorCode === OK || this.isDisconnected) return;
    this.isDisconnected = true;
    const isBack = await this.#logInAgain();
    this.isDisconnected = false;
    if (isBack) await this.#comeBack();
  }

  async #endLostCall() {
    showToastWidget('无法连接到视频通话服务器，通话已结束，请稍后重试');
    if (this.room.role === 'host') await this.room.closing.handleHostCloseRoom();
    if (this.room.role === 'guest') await this.room.exits.handleGuestLeaveRoom();
  }

  async #logInAgain(): Promise<boolean> {
    for (let times = 1; this.room.isRegistered; times++) {
      const words = '与视频服务连接出现异常，正在重试连接，请稍候...';
      showToastWidget(words, { key: this, duration: 5000 });
      const { errorCode } = await this.room.stepQueue.add(() =>
        this.room.streamAgent.loginZegoLiveRoom(this.room.role),
      );
      if (errorCode === OK) dismissKeyToast(this);
      if (!this.room.isRegistered) return false;
      if (errorCode === OK && this.room.streamAgent.hasLogonZegoLiveRoom) return true; // it can be lost again by now
      if (errorCode === Failure.Refused) {
        await this.room.moderation.onKickOutRoom();
        return false;
      }
      Logger.error(`login zego live room failed with code: ${errorCode} after ${times} times retry`);
      if (times % MOST_LOGINS) await nextChance(PAUSE, this);
      else if (!(await this.showReloginZegoLiveRoomFailedAlertDialog())) return false;
    }
    return false;
  }

  /** Seats and plays the others, then the user takes the former seat if it is still free. */
  async #comeBack() {
    const { hostBreak, mic, onLiveUsersController, publishing, stage } = this.room;
    await stage.startPlayAllOnLiveUserStreams(this.room.getInitOnLiveUsers());
    if (onLiveUsersController.getOnLiveHost()) hostBreak.hostIsBack();
    this.#tellOfOthers();

    const isHost = this.room.role === 'host' && !this.kind.outlivesHost;
    if (!mic.lostSeat && !isHost) return;
    const { streamId = this.roomInfo.hostStreamId ?? '', pos = 0 } = mic.lostSeat ?? {};
    // With a queue the server gives the seats: another user at this position hasn't taken this one.
    const isFree = this.kind.hasQueue || !onLiveUsersController.onLiveItems[pos]?.onLiveUser;
    const { withVideo, ...how } = this.asBefore(mic.lostSeat);
    if (isFree && (await publishing.startSelfPublish(streamId, pos, this.room.role, withVideo, how))) return;
    if (!mic.lostSeat) return; // the user has left the mic meanwhile
    if (!isFree) showToastWidget('非常抱歉，已有他人加入连麦，请重新申请上麦');
    await mic.handleGuestOffLive();
  }

  /** Tells the room's features who took or left a seat during the break. */
  #tellOfOthers() {
    const before = this.#others;
    const now = this.room.getOnLiveUsers();
    this.#others = [];
    const isIn = (users: readonly LiveRoomOnLiveUser[], uid: number | undefined) =>
      users.some(({ publisher }) => publisher?.id === uid);
    for (const user of before) if (!isIn(now, user.publisher?.id)) this.room.tell('onSeatLeft', user);
    for (const user of now) if (!isIn(before, user.publisher?.id)) this.room.tell('onSeatTaken', user);
  }

  /** Leaves the room once the dialog is confirmed. True if the network was back first, which closes the dialog. */
  async showReloginZegoLiveRoomFailedAlertDialog(): Promise<boolean> {
    const content = '无法连接到视频直播服务器，请退出直播间后重试';
    let isOnline = false;
    const ask = () => showConfirmDialog({ title: '网络错误', content, singleButton: true, confirmText: '确定' });
    await askedBy(this, ask, (close) =>
      onOnline(() => {
        isOnline = true;
        close();
      }),
    );
    if (isOnline || !this.room.isRegistered) return isOnline;
    if (this.room.role === 'host') await this.room.closing.handleHostCloseRoom();
    else if (this.room.role === 'guest') await this.room.exits.handleGuestLeaveRoom();
    else await this.room.exits.handleAudienceLeaveRoom();
    return false;
  }

  /** A guest who enters the room again may still have a seat. Gives it, with the stream to publish. */
  async checkUserShouldRepublish(uid: number): Promise<JoinLiveUser | undefined> {
    const { roomId = '', liveId = '', linkUser = {} } = this.roomInfo;
    const seat = Object.values(linkUser).find(({ id }) => id === uid);
    if (!seat) return;
    const again = { republish: true, republishStreamId: seat.streamId };
    const link = await roomAction.doConfirmJoinLive(roomId, liveId, again);
    const { errorCode, streamId, position, endTime } = link;
    const isOver = endTime !== 0 && endTime <= Dadavav.instance.getServerTimestampInSeconds();
    if (errorCode === 0 && !isOver) return Object.assign(seat, { streamId, seat: position, endTime });
    if (errorCode === 0) await roomAction.doEndLink(roomId, liveId, streamId || seat.streamId); // frees the seat
    if (link.isUnknown) toastNoAnswer();
    else
      showToastWidget(
        errorCode === 0 ? '上麦体验已结束，可以重新申请上麦' : '很抱歉，麦上已有其他嘉宾，请重新申请上麦',
      );
  }
}
