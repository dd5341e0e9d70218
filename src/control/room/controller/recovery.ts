/*
 * Brings a room back after a failed stream, a lost connection or the absence of its host. A failed
 * publish is repeated a few times; after that the connection is given up and takes the same path
 * as a real disconnect: everybody goes off the mic, the login is repeated, the streams are played
 * again and the user returns to the seat kept in `lostSeat`. Apart from that, the host's going off
 * the mic starts a countdown to the end of the room, and his return stops it and has guests link
 * anew. The user may leave during a wait, so `isRegistered` or `untilOffLive` is asked again
 * before going on.
 */
import { StreamFailure } from '#/api/room/live_state';
import type { ConfirmJoinLiveResponse } from '#/api/room/mic';
import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { JoinLiveUser } from '#/model/join_live_user';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { OK } from '#/platform/stream/types';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { getCurrentUserJoinLiveTimes, setCurrentUserJoinLiveTimes } from '#/utils/prefs/live_room';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import { RoomAgent } from '../room_agent';
import { isNewbieNow } from './joining';
import { RoomModeration } from './moderation';

/**
 * Three retries in a row: the fourth failure without a success in between gives up the connection.
 */
const MOST_PUBLISHES = 3;
/**
 * With a pause after each failure but the last, 30 logins take at least 29 × 10 s = 290 s.
 */
const MOST_LOGINS = 30;
const PAUSE = 10_000;
/** A host who stays away for longer doesn't come back. */
const PATIENCE = 30_000;

/** Streams that break off, lost connections, and a host who is gone for a moment. */
export abstract class RoomRecovery extends RoomModeration {
  #failures = 0;
  /**
   * True while the login loop runs, so that another disconnect doesn't start a second one.
   */
  #isReturning = false;
  /**
   * Calls off the countdown for an absent host. It does nothing at first, so it can be called at
   * any time.
   */
  #endHostBreak = () => {};

  // The own stream.

  /** `state`: 0 where it has reached the room. */
  async onLiveRoomPublishStateUpdate(state: number, streamId: string, info: Record<string, unknown>) {
    const { roomId, liveId = '' } = this.roomInfo;
    Logger.info(`stream: ${streamId} publish state update to ${state} with info: ${JSON.stringify(info)}`);
    if (state === OK) {
      this.#failures = 0;
      setCurrentUserJoinLiveTimes(getCurrentUserJoinLiveTimes() + 1);
      if (this.role === 'guest') await this.sendStartPublishCtrlMsg(streamId);
      return;
    }
    if (!this.isRegistered) return Logger.info(`room: ${roomId} has been unregistered, skip this re-publish`);
    // Not awaited: the report must not hold up the retry.
    void roomAction.doReportLiveStatusException(StreamFailure.publishing, liveId, { streamIds: [streamId] });
    if (this.#failures >= MOST_PUBLISHES) {
      // Starts from 0 again, so that the stream published after the new login has all its retries.
      this.#failures = 0;
      showToastWidget(`当前网络状况不佳，重试推流失败，错误码：${state}。`, { duration: 3000 });
      return this.onLiveRoomDisconnect(state, { retryPublishFailed: true });
    }
    this.#failures++;
    showToastWidget(`当前网络状况不佳，正在重试推流，错误码：${state}`, { duration: 3000 });
    const own = this.onLiveUsersController.getSelfOnLiveUser();
    // A late report about a former stream must not start the present one again.
    if (own?.streamId === streamId) await this.#publishAgain(own);
  }

  /** The seat is still the user's. */
  #publishAgain(own: LiveRoomOnLiveUser) {
    // Taken before the step is queued: if the user goes off the mic while it waits its turn,
    // nothing is published.
    const isWanted = this.untilOffLive();
    const isPush = this.hasSeletPushSwitch.value;
    const publish = { streamId: own.streamId, livePosition: own.pos ?? 0, isPush, ...this.#asBefore(own) };
    return this.stepQueue.add(() => (isWanted() ? this.streamAgent.startSelfPublish(publish) : undefined));
  }

  /** Nobody is seen or heard again who had closed his camera or his microphone. */
  #asBefore({ cameraStatus = 0, muted = false }: Partial<LiveRoomOnLiveUser> = {}) {
    // Status 0 means that the camera is on, and a missing record counts as on and not muted.
    // Status 1 with `muted` true comes back without video and silent.
    return { withVideo: this.hasPictures && cameraStatus === 0, muted, republish: true };
  }

  // The connection.

  /** The streaming room is lost, and with it everybody on the mic. `retryPublishFailed`: the app gives it up itself. */
  async onLiveRoomDisconnect(errorCode: number, { retryPublishFailed = false } = {}) {
    Logger.error(`on live room: ${this.roomInfo.roomId} disconnect with errorCode: ${errorCode}`);
    const own = this.onLiveUsersController.getSelfOnLiveUser();
    // Read before `stopSelfPublish` clears the seat. A second disconnect, when he is no longer
    // seated, keeps the seat remembered from the first.
    this.lostSeat = own ?? this.lostSeat;
    // When the app itself gives up, the streaming room is still there and the stream has to be
    // stopped properly.
    this.stopSelfPublish({ skipStopZegoPublish: !retryPublishFailed });
    for (const user of this.getOnLiveUsers()) void this.handleUserOffLive(user, { skipOtherProcess: true });
    if (retryPublishFailed) await this.stepQueue.add(() => this.streamAgent.logoutZegoLiveRoom());

    if (this.roomInfo.isCompanyRoom) return this.#endLostCall();
    // A running login loop brings the user back for this disconnect too.
    if (errorCode === OK || this.#isReturning) return;
    this.#isReturning = true;
    const isBack = await this.#logInAgain();
    // Reset before coming back, so that a connection lost during that can start a new loop.
    this.#isReturning = false;
    if (isBack) await this.#comeBack();
  }

  async #endLostCall() {
    if (this.role === 'host') await this.handleHostCloseRoom();
    if (this.role === 'guest') await this.handleGuestLeaveRoom();
    showToastWidget('无法连接到视频通话服务器，通话已结束，请稍后重试');
  }

  async #logInAgain(): Promise<boolean> {
    for (let times = 1; this.isRegistered; times++) {
      showToastWidget('与视频服务连接出现异常，正在重试连接，请稍候...', { duration: 5000 });
      const { errorCode } = await this.stepQueue.add(() => this.streamAgent.loginZegoLiveRoom(this.role));
      // The user may have left while the login was under way; then there is nothing to come back
      // to.
      if (errorCode === OK) return this.isRegistered;
      Logger.error(`login zego live room failed with code: ${errorCode} after ${times} times retry`);
      if (times === MOST_LOGINS) {
        void this.showReloginZegoLiveRoomFailedAlertDialog();
        return false;
      }
      await new Promise<void>((end) => this.after(PAUSE, end));
    }
    return false;
  }

  async #comeBack() {
    // Taken only now, as `stopSelfPublish` during the disconnect has ended the earlier stay. From
    // here on, another stop makes it false.
    const isWanted = this.untilOffLive();
    await this.startPlayAllOnLiveUserStreams(this.getInitOnLiveUsers());
    if (this.onLiveUsersController.getOnLiveHost()) this.#endHostBreak();
    if (this.role === 'audience' || !isWanted()) return;

    // Without a remembered seat he publishes the host's stream on seat 0.
    const { streamId = this.roomInfo.hostStreamId ?? '', pos = 0 } = this.lostSeat ?? {};
    // Checked after the others are seated again, since one of them may have taken the place
    // meanwhile.
    const isFree = !this.onLiveUsersController.onLiveItems[pos]?.onLiveUser;
    const { withVideo, ...how } = this.#asBefore(this.lostSeat);
    const isOnMic = isFree && (await this.startSelfPublish(streamId, pos, this.role, withVideo, how));
    // Forgotten only once he is on the mic, so that a failed attempt doesn't lose the seat.
    if (isOnMic) this.lostSeat = undefined;
    if (isOnMic || !isWanted()) return;
    if (!isFree) showToastWidget('非常抱歉，已有他人加入连麦，请重新申请上麦');
    await this.handleGuestOffLive();
  }

  async showReloginZegoLiveRoomFailedAlertDialog() {
    const content = '无法连接到视频直播服务器，请退出直播间后重试';
    await showConfirmDialog({ title: '网络错误', content, confirmDialogType: 'singleBtn', confirmBtnText: '确定' });
    // The room may have closed while the dialog was open.
    if (!this.isRegistered) return;
    if (this.role === 'host') await this.handleHostCloseRoom();
    else if (this.role === 'guest') await this.handleGuestLeaveRoom();
    else await this.handleAudienceLeaveRoom();
  }

  /** A guest who comes in anew may still have his seat. Gives it, with the stream to publish there. */
  async checkUserShouldRepublish(uid: number): Promise<JoinLiveUser | undefined> {
    const { roomId = '', liveId = '', linkUser = {} } = this.roomInfo;
    const seat = Object.values(linkUser).find(({ id }) => id === uid);
    if (!seat) return;
    const again = { republish: true, republishStreamId: seat.streamId };
    const { errorCode, streamId, position, endTime } = await roomAction.doConfirmJoinLive(roomId, liveId, again);
    // An `endTime` of 0 sets no limit. Otherwise it is in seconds, and the very second counts as
    // over: 1000 at server time 1000 is too late.
    const isOver = endTime !== 0 && endTime <= Dadavav.instance.getServerTimestampInSeconds();
    // Changes the entry in `roomInfo.linkUser` itself, so the room's record holds the confirmed
    // stream and seat too.
    if (errorCode === 0 && !isOver) return Object.assign(seat, { streamId, seat: position, endTime });
    showToastWidget(errorCode === 0 ? '上麦体验已结束，可以重新申请上麦' : '很抱歉，麦上已有其他嘉宾，请重新申请上麦');
  }

  // The host.

  protected override onOffLive(user: LiveRoomOnLiveUser) {
    super.onOffLive(user);
    const { creatorId, isAuctionRoom, isChatRoom } = this.roomInfo;
    // In auction and chat rooms the host may go off the mic without a countdown starting.
    if (user.publisher?.id === creatorId && !isAuctionRoom && !isChatRoom) this.handleHostPublishStreamTempBroken();
  }

  protected override onJoinLive(user: LiveRoomOnLiveUser) {
    super.onJoinLive(user);
    if (user.publisher?.id === this.roomInfo.creatorId && !this.roomInfo.isCompanyRoom) void this.handleHostRePublish();
  }

  /** His stream is gone: he may come back. */
  handleHostPublishStreamTempBroken() {
    if (this.roomInfo.isCompanyRoom) return void this.handleHostCloseLiveRoom();
    const [seat] = this.onLiveUsersController.onLiveItems;
    if (seat) seat.streamTempBroken = true;
    seat?.update();
    // An older countdown has to go first, or it would close the room before the new 30 seconds are
    // over.
    this.#endHostBreak();
    // A break of less than a second passes without a word.
    const endHint = this.after(1000, () =>
      showToastWidget(`${this.hostTitle}暂时离开了，请稍等一会呦`, { key: this, duration: 3000 }),
    );
    const endWaiting = this.after(PATIENCE, () => void this.handleHostCloseLiveRoom());
    // Hint and end are called off together, through one function.
    this.#endHostBreak = this.atClose(() => {
      endHint();
      endWaiting();
      dismissKeyToast(this); // he is back, or has closed the room
    });
  }

  /** He is back. His former guests join anew by themselves. */
  async handleHostRePublish() {
    if (this.isOwner) return;
    // Before the request, lest the countdown run out and close the room while the server is
    // answering.
    this.#endHostBreak();
    const { roomId = '', liveId = '', hasThreeSeats } = this.roomInfo;
    const news = hasThreeSeats ? '已重新连接，嘉宾正在恢复连接中…' : '回来了呦';
    if (this.role === 'audience') showToastWidget(`${this.hostTitle}${news}`, { duration: 3000 });
    const { errorCode, errorMsg, data } = await roomAction.doGetRoomInfo(roomId, liveId);
    if (!this.isRegistered) return;
    if (errorCode !== 0 || !data) {
      showToastWidget(errorMsg || '读取直播间信息失败，请重新进入该直播间');
      return this.handleHostCloseLiveRoom();
    }
    // The user's own seat is left out: his stream is still running and is dealt with below.
    for (const seat of this.onLiveUsersController.onLiveItems)
      if (!seat.selfPublish) seat.handleTempBrokenWhenHostRepublish();
    // Must come before the guest asks for the mic, as it lets him into the room anew. If it fails,
    // neither guest nor audience goes on.
    const isBack = await this.handleUserReJoinRoom();
    if (isBack && hasThreeSeats && this.role === 'guest') await this.#joinLiveAgain();
    if (isBack && this.role === 'audience') await this.requestJoinLiveUsersController.askAgain();
  }

  /** The server has forgotten who was on the mic. Camera and preview go on meanwhile. */
  async #joinLiveAgain() {
    const own = this.onLiveUsersController.getSelfOnLiveUser();
    if (!own) return;
    const { roomId = '', liveId = '' } = this.roomInfo;
    const { streamId } = own;
    const isWanted = this.untilOffLive();
    // Tracked while he still has his old start time.
    this.trackOffLive(this.getSelfJoinLiveDuration());
    const others = this.getOnLiveGuestCount() < 2 ? '正在尝试恢复连接中…' : '其他嘉宾正在恢复连接中…';
    showToastWidget(`${this.hostTitle}已重新连接，${others}`, { duration: 5000 });

    await roomAction.doEndLink(roomId, liveId, streamId);
    if (!isWanted()) return;
    // Goes to the stream agent directly. This class's own `stopSelfPublish` would clear the seat
    // and make `isWanted` false, and the return would end here.
    this.streamAgent.stopSelfPublish({ skipStopPreview: true });
    const link = await this.#linkAgain(streamId);
    if (link && (await this.#publishOn(link, own, isWanted))) return;
    Logger.warning('guest request join live failed');
    // The server has given him a new link by now; it is ended so that he doesn't hold a place
    // without a stream.
    if (link) void roomAction.doEndLink(roomId, liveId, link.streamId);
    if (isWanted()) await this.handleGuestOffLive({ skipUploadEvent: true });
  }

  async #linkAgain(republishStreamId: string): Promise<ConfirmJoinLiveResponse | undefined> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const again = { republish: true, republishStreamId };
    const { errorCode, errorMsg } = await roomAction.doRequestJoinLive(roomId, liveId, false, again);
    if (errorCode !== 0) return explainRefusal(errorCode, errorMsg);
    const link = await roomAction.doConfirmJoinLive(roomId, liveId, again);
    // A confirmation without a stream id is of no use and counts as a failure.
    return link.errorCode === 0 && link.streamId ? link : undefined;
  }

  async #publishOn(link: ConfirmJoinLiveResponse, own: LiveRoomOnLiveUser, isWanted: () => boolean) {
    const { streamId, position: livePosition = 0, useFreeTicket, linkMoney = 0, linkCard = 0 } = link;
    Object.assign(this.roomInfo, { linkMoney, linkCard });
    const ticket = { useFreeTicket, freeTicketEndTime: link.endTime, isNewbie: await isNewbieNow() };
    const publish = { streamId, livePosition, ...ticket, ...this.#asBefore(own) };
    // Asked once when the step's turn comes and once after it, because he can be taken off the mic
    // during either wait.
    const user = await this.stepQueue.add(() =>
      isWanted() ? this.streamAgent.startSelfPublish({ ...publish, republishWhenHostRepublish: true }) : undefined,
    );
    if (!user || !isWanted()) return false;
    RoomAgent.handleCurrentUserRejoinLive();
    this.handleJoinLiveRoomMsgReceived(user);
    this.update();
    return true;
  }
}

/** Why the server doesn't let a guest back on the mic. */
const REFUSALS: Record<number, string> = {
  1204: '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。实名认证后，才可以上麦哦',
  908: '根据相关法规要求，直播需要绑定手机号，平台保证信息严格保密。绑定手机号后，才可以上麦哦',
};
const MATCHMAKER = 1054;

/**
 * Gives `undefined` so that `#linkAgain` can return it directly as "no link". A code without a
 * text of its own shows the server's message.
 */
function explainRefusal(code: number, message: string): undefined {
  Logger.warning(`request join live failed with error code: ${code}, error msg: ${message}`);
  if (code === MATCHMAKER) void showMatchmakersKeptOff();
  else showToastWidget(REFUSALS[code] ?? message, { duration: 3000 });
}
