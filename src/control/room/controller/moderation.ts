/*
 * Carries out the removing and silencing of people in a room, both when the user orders it and
 * when it happens to him. His own orders go to the server through `roomAction` and end in a toast
 * made from the answer. What befalls the user himself becomes a closing or leaving step, chosen by
 * his role: a host's whole room closes, while others go through `handleGuestOffLive` before they
 * leave. For somebody else, only his seat or his stream is touched.
 */
import type { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { LiveRoomMsgBan } from '#/model/live_room_msg';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomClosing } from './closing';
import { leaveCompanyRoomPage } from './ended';
import { showSupervisorNotice } from './leaving';

declare module '#/base/events' {
  interface AppEvents {
    /** A guest was thrown out; the home page asks him how the host was. */
    show_host_evaluation: { room_info: RoomInfo; onlive_time_in_seconds: number };
  }
}

/** Whom the host or the server takes off the mic, and why. */
export interface KickOffLive {
  kickOffByHost?: boolean;
  kickOffByAdmin?: boolean;
  kickOffTitle?: string;
  kickOffReasonMsg?: string;
  kickOffReasonCode?: number;
  kickOffJumpUri?: string;
  /** See `OffLive`. */
  kickOffAlertStyle?: number;
}

const NO_MONEY = 817;

/** Keeping order: taking people off the mic, throwing them out, silencing them. */
export abstract class RoomModeration extends RoomClosing {
  // The mic.

  handleHostKickUserOffLive(uid: number) {
    return this.handleOnLiveUserKickOffLive(uid, { kickOffByHost: true });
  }

  /** Everybody in the room hears of it. */
  protected async handleOnLiveUserKickOffLive(uid: number, why: KickOffLive) {
    // Somebody else is meant. Without a seat he may still have a stream playing, so that is
    // stopped by his id; ids of 0 or less are ignored.
    if (uid !== Dadavav.instance.currentLogonUser?.id) {
      const seat = this.checkUserOnLive(uid);
      if (seat) await this.handleUserOffLive(seat);
      else if (uid > 0) await this.stepQueue.add(() => this.streamAgent.stopPlayingStreamPublishByUser(uid));
      return;
    }
    Logger.info(`user ${uid} was kicked off live as ${this.role}`);
    if (this.role === 'host') return this.handleHostCloseRoom(why);
    if (this.role === 'audience') return void this.stopSelfPublish(); // he was on his way there
    // `handleGuestOffLive` takes the two flags under other names; title, message, code, link and
    // alert style pass through unchanged.
    const { kickOffByHost: kickOffLiveByHost, kickOffByAdmin: kickOffLiveByAdmin, ...reason } = why;
    await this.handleGuestOffLive({ kickOffLiveByHost, kickOffLiveByAdmin, ...reason });
    if (this.roomInfo.isCompanyRoom) await this.#endCall(why);
  }

  /**
   * Leaves first and explains afterwards, and explains only what an admin did. The code for
   * missing money wins over the style. Otherwise style 0, which also stands in for a missing one,
   * opens a notice, 2 shows a toast, and other styles stay silent.
   */
  async #endCall({ kickOffByAdmin, kickOffReasonCode, kickOffReasonMsg, kickOffAlertStyle = 0 }: KickOffLive) {
    await this.handleAudienceLeaveRoom();
    leaveCompanyRoomPage();
    if (!kickOffByAdmin) return;
    // `||` rather than `??`, so that a message of nothing but spaces gets the standard text as
    // well.
    const reason = kickOffReasonMsg?.trim() || '很抱歉，你已被系统强制关闭通话。如有需要，可重新发起呼叫。';
    if (kickOffReasonCode === NO_MONEY) showToastWidget('余额不足，通话结束');
    else if (kickOffAlertStyle === 0) void showSupervisorNotice('通话结束', reason);
    else if (kickOffAlertStyle === 2) showToastWidget(reason);
  }

  // The room.

  /** Somebody was thrown out: the user, unless told. */
  async onKickOutRoom(user = Dadavav.instance.currentLogonUser) {
    if (!user || user.id !== Dadavav.instance.currentLogonUser?.id || !this.isRegistered) return;
    if (this.role === 'host') return this.handleHostCloseRoom();
    Logger.info(`${this.role} kick out room, leave room: ${this.roomInfo.roomId}`);
    // Both values are read before he goes off the mic: without a seat `getSelfJoinLiveDuration`
    // gives 0, and his role may have changed by then.
    const onlive_time_in_seconds = this.getSelfJoinLiveDuration();
    const isAsked = this.roomInfo.roomType === 'LIVE' && this.role === 'guest' && this.hasEvaluationAuthority();
    await this.handleGuestOffLive({
      skipGuestOffLivePostProcess: true,
      kickOffLiveByHost: this.roomInfo.isPrivateRoom, // it ends there
    });
    // Going off the mic may have closed the room already; it must not be left twice.
    if (this.isRegistered) await this.handleAudienceLeaveRoom({ kickOffByHost: true });
    if (isAsked) emiter.emit('show_host_evaluation', { room_info: this.roomInfo, onlive_time_in_seconds });
  }

  async kickUserOut({ id, nick }: UserInfo, hours: number): Promise<boolean> {
    const { roomId = '', liveId = '', creatorId, isChatRoom, isAuctionRoom, gameType = '' } = this.roomInfo;
    // Chat and auction rooms need a call of their own, with the creator and the kind of game; the
    // flag is 1 for chat and 0 for auction.
    const answer = await (isChatRoom || isAuctionRoom
      ? roomAction.doPlayRoomKickUser(creatorId, roomId, id, liveId, isChatRoom ? 1 : 0, gameType, hours)
      : roomAction.doKickUser(roomId, id, liveId, hours));
    return tell(answer, '踢出房间失败', `${nick}已被踢出直播间`);
  }

  // Speaking.

  async forbidUser(user: UserInfo, minutes: number): Promise<boolean> {
    if (!minutes) return false;
    const answer = await roomAction.doChatForbid(this.roomInfo.roomId ?? '', user.id, minutes);
    // In seconds of the server's clock: 10 minutes from 1000 give 1600.
    const until = Dadavav.instance.getServerTimestampInSeconds() + minutes * 60;
    if (answer.errorCode === 0) void this.sendForbidUserCtrlMsg(user, until);
    return tell(answer, '禁言失败', `${user.nick}已被禁言`);
  }

  async unForbidUser({ id, nick }: UserInfo): Promise<boolean> {
    const answer = await roomAction.doChatRollback(this.roomInfo.roomId ?? '', id);
    return tell(answer, '解除禁言失败', `已解除对${nick}的直播间内禁言`);
  }

  /** The room doesn't take what the user has written: he sees for how long. */
  async handleForbidMsg() {
    const { endTime = 0 } = (await this.actionAgent.queryCurrentUserBanState()) ?? {};
    // `endTime` is in milliseconds: 90,500 ms ahead give 90 seconds. Without an answer it is 0,
    // which counts as over.
    const remaining = Math.trunc((endTime - Date.now()) / 1000);
    if (endTime <= Date.now() || !this.isRegistered) return;
    const forbidUser = Dadavav.instance.currentLogonUser;
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    const { creator: fromUser } = this.roomInfo;
    this.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgBan({ fromUser, time, forbidUser, remaining }));
  }
}

function tell({ errorCode, errorMsg }: ApiResponse, failure: string, success: string): boolean {
  showToastWidget(errorCode === 0 ? success : `${failure}，${errorMsg ?? ''}`);
  return errorCode === 0;
}
