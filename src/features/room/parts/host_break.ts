import type { ConfirmJoinLiveResponse } from '#/api/room/mic';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { untilAnswered } from '#/control/until_told';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { hasPassed } from '#/utils/time_util';
import { showToastReason } from '#/utils/toast/reason';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { endings } from '../endings';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import { RoomAgent } from '../room_agent';
import { RoomFeature } from '../room_feature';
import { isNewbieNow } from './mic';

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
    const endWaiting = this.#unlessAsleep(PATIENCE, () => void this.room.exits.handleHostCloseLiveRoom());
    this.#endHostBreak = this.atClose(() => {
      endHint();
      endWaiting();
      dismissKeyToast(this); // he is back, or has closed the room
    });
  }

  /** Whoever hangs up says so. She may only begin her stream anew, as when a lost call goes on. */
  #awaitCaller() {
    this.#endHostBreak();
    this.#endHostBreak = this.#unlessAsleep(MOMENT, () => {
      this.room.call?.offerToGoOn();
      void this.room.exits.handleHostCloseLiveRoom();
    });
  }

  /** A phone that has slept meanwhile hasn't heard whether he is back: he is waited for anew. */
  #unlessAsleep(ms: number, giveUp: () => void) {
    const since = Date.now();
    return this.after(ms, () => (hasPassed(2 * ms, since) ? this.handleHostPublishStreamTempBroken() : giveUp()));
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
    if (isBack && isPair && this.room.role === 'guest') await this.#joinLiveAgain();
    if (isBack && this.room.role === 'audience') await this.room.requestJoinLiveUsersController.askAgain();
  }

  /** The server has forgotten who was on the mic. Camera and preview go on meanwhile. */
  async #joinLiveAgain() {
    const own = this.room.onLiveUsersController.getSelfOnLiveUser();
    if (!own) return;
    const isWanted = this.room.publishing.untilOffLive();
    this.room.mic.trackOffLive(this.room.publishing.getSelfJoinLiveDuration());
    const others = this.room.getOnLiveGuestCount() < 2 ? '正在尝试恢复连接中…' : '其他嘉宾正在恢复连接中…';
    showToastWidget(`${this.roomInfo.hostTitle}已重新连接，${others}`, { isPassing: true, duration: 5000 });

    if (await this.#replaceLink(own, isWanted)) return;
    if (isWanted()) return this.room.mic.handleGuestOffLive({ skipUploadEvent: true });
    if (this.room.role !== 'guest' || !this.room.isRegistered) return;
    // His own connection was lost meanwhile, and leads him back to a seat that the server doesn't know of.
    const again = () => void this.#joinLiveAgain();
    if (!this.room.recovery.postpone(again)) again();
  }

  async #replaceLink(own: LiveRoomOnLiveUser, isWanted: () => boolean): Promise<boolean> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    await endings.takeBack(roomId, 'leaveMic');
    await roomAction.doEndLink(roomId, liveId, own.streamId);
    if (!isWanted()) return false;
    this.room.streamAgent.publishing.stopSelfPublish({ skipStopPreview: true });
    const link = await this.#linkAgain(own.streamId, isWanted);
    if (link && (await this.#publishOn(link, own, isWanted))) return true;
    Logger.warning('guest request join live failed');
    if (link) void endings.say('leaveMic', [roomId, liveId, link.streamId]);
    return false;
  }

  /** He may have paid for his seat: no lost answer costs him that. */
  async #linkAgain(republishStreamId: string, isWanted: () => boolean): Promise<ConfirmJoinLiveResponse | undefined> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const again = { republish: true, republishStreamId };
    const request = () => roomAction.doRequestJoinLive(roomId, liveId, false, again);
    const asked = await untilAnswered(this, request, isWanted);
    if (!asked || asked.isUnknown) return;
    if (asked.errorCode !== 0) return explainRefusal(asked.errorCode, asked.errorMsg);
    const link = await untilAnswered(this, () => roomAction.doConfirmJoinLive(roomId, liveId, again), isWanted);
    return link?.errorCode === 0 && link.streamId ? link : undefined;
  }

  async #publishOn(link: ConfirmJoinLiveResponse, own: LiveRoomOnLiveUser, isWanted: () => boolean) {
    const { streamId, position: livePosition = 0, useFreeTicket, linkMoney = 0, linkCard = 0, linkFree } = link;
    this.room.record.handleRoomInfoChanged({ linkMoney, linkCard, linkFree });
    const ticket = { useFreeTicket, freeTicketEndTime: link.endTime, isNewbie: await isNewbieNow() };
    const { withVideo, muted } = this.room.recovery.asBefore(own);
    const publish = { streamId, livePosition, ...ticket, withVideo, muted, republish: true };
    const user = await this.room.stepQueue.add(() =>
      isWanted()
        ? this.room.streamAgent.publishing.startSelfPublish({ ...publish, republishWhenHostRepublish: true })
        : undefined,
    );
    if (!user || !isWanted()) return false;
    RoomAgent.handleCurrentUserRejoinLive();
    this.room.stage.handleJoinLiveRoomMsgReceived(user);
    this.room.update();
    return true;
  }
}

/** Why the server doesn't let a guest back on the mic. */
const REFUSALS: Record<number, string> = {
  1204: '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。实名认证后，才可以上麦哦',
  908: '根据相关法规要求，直播需要绑定手机号，平台保证信息严格保密。绑定手机号后，才可以上麦哦',
};
const MATCHMAKER = 1054;

function explainRefusal(code: number, message: string): undefined {
  Logger.warning(`request join live failed with error code: ${code}, error msg: ${message}`);
  if (code === MATCHMAKER) void showMatchmakersKeptOff();
  else showToastReason(REFUSALS[code] ?? message, { duration: 3000 });
}
