import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import type { ConfirmJoinLiveResponse } from '#/api/room/mic';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showSupervisorOperateAlert } from '#/components/dialog/supervisor_operate_alert';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackJoinLive, trackOffLive } from '#/control/track/track_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { convertToBool } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type Reactions, toMe } from '../reactions';
import { RoomFeature } from '../room_feature';
import { roomViews } from '../shown_later';

declare module '#/base/events' {
  interface AppEvents {
    /** The user's first turn ever on the mic of a live room is over. */
    first_turn_over: undefined;
  }
}

/** The server doesn't take the link back by itself. */
const STILL_LINKED = 1007;

export const NOT_BILLED = '上麦失败，请退出直播间后重新申请上麦，上麦成功后开始计费！';

/** Who took the user off the mic, and why. */
export interface KickOff {
  kickOffLiveByHost?: boolean;
  /** By the server. */
  kickOffLiveByAdmin?: boolean;
  kickOffTitle?: string;
  kickOffReasonCode?: number;
  kickOffReasonMsg?: string;
  kickOffJumpUri?: string;
  /** How the user is told: 0 in a dialog, 2 in a toast, otherwise not at all. */
  kickOffAlertStyle?: number;
}

/** Why a guest leaves the mic. Empty for the guest's own wish. */
export interface OffLive extends KickOff {
  /** Neither asks the guest to rate the host, nor rewards a first turn. */
  skipGuestOffLivePostProcess?: boolean;
  skipUploadEvent?: boolean;
}

/** A guest's way to the mic and off it. */
export class RoomMic extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.responseJoinLive]: toMe(({ sender }, { response_code = -1 }) =>
      this.handleAudienceReceivedJoinLiveResponse(sender, Number(response_code)),
    ),
  };

  joinLiveToGuestInProgress = false;

  // Coming to the mic.

  /** Tells the user if another page covers the room. */
  override onJoinLive() {
    const page = nav.stack.findLast(({ name }) => name === this.kind.page);
    if (this.room.role === 'guest' && page && !page.isCurrent) showToastWidget('你已上麦');
  }

  /** The host's answer to the user's request. `code`: 0 accepts it. Ignored if the user hasn't asked, or has cancelled. */
  async handleAudienceReceivedJoinLiveResponse({ id, nick }: UserInfo, code: number) {
    const hasAsked = this.room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();
    if (id !== this.roomInfo.creatorId || this.room.role !== 'audience' || !hasAsked) return;
    if (code === 0) await this.#comeToMic();
    else Logger.info(`host name: ${nick}, id: ${id} has rejected the join live request`);
    this.room.applying.forgetApplicant(Dadavav.instance.currentLogonUser);
  }

  async #comeToMic() {
    const isWanted = this.room.publishing.untilOffLive();
    const isPermitted = await this.room.publishing.obtainPublishPermission(this.kind.hasPictures);
    if (!isWanted()) return;
    if (isPermitted) await this.handleAudienceJoinLiveToGuest();
    else showToastWidget('未开启相机和麦克风权限，无法成功上麦，请开启权限后再申请', { duration: 10_000 });
  }

  /**
   * Takes the user's seat, and gives whether the others see the user there. `askedAt`: when the user asked for the mic from
   * outside the room, in milliseconds.
   */
  async handleAudienceJoinLiveToGuest({ askedAt = 0 } = {}): Promise<boolean> {
    if (this.joinLiveToGuestInProgress) {
      Logger.info('is handling join live, skip this action');
      return false;
    }
    return this.whileComing(() => this.#takeSeat(askedAt));
  }

  /** Meanwhile the room shows that the user is on the way to the mic, and offers no other way there. */
  async whileComing<T>(come: () => Promise<T>): Promise<T> {
    this.joinLiveToGuestInProgress = true;
    this.room.update();
    try {
      return await come();
    } finally {
      this.joinLiveToGuestInProgress = false;
      this.room.update();
    }
  }

  async #takeSeat(askedAt: number): Promise<boolean> {
    const { publishing } = this.room;
    const isWanted = publishing.untilOffLive();
    if (!(await publishing.mayBeOnAir()) || !isWanted()) return false;
    const link = await this.#getLink();
    if (!link) return false;
    this.#noteLink(link, askedAt);

    const { streamId, position = 0 } = link;
    const isOnMic = position > 0 && (await this.#publishOn(link, isWanted));
    if (position > 0) this.#countPush();
    if (isOnMic) return true;
    Logger.error('start publish failed, try to end link.');
    if (this.kind.isPrivate && this.room.isRegistered) showToastWidget(NOT_BILLED, { duration: 4000 });
    void this.#giveBackSeat(streamId);
    return false;
  }

  /** The server links the user to the mic: from then on the user pays. */
  async #getLink(): Promise<ConfirmJoinLiveResponse | undefined> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const me = Dadavav.instance.currentLogonUser;
    // Where the seat itself costs nothing, the request can be repeated after a lost answer: for women with a matchmaker, in
    // rooms with a queue, and in private rooms, which are paid by the minute.
    const { hasMatchmaker, hasQueue, isPrivate } = this.kind;
    const isFree = (hasMatchmaker && me?.gender === Gender.female) || hasQueue || isPrivate;
    const link = await roomAction.doConfirmJoinLive(roomId, liveId, { isFree });
    const { errorCode, errorMsg, isUnknown, streamId } = link;
    if (errorCode === 0 && streamId) return link;
    if (errorMsg && this.room.isRegistered) showToastWidget(errorMsg, { duration: 3000 });
    Logger.warning(`guest ${me?.nick} confirm join live failed with code: ${errorCode}`);
    if (errorCode === STILL_LINKED || isUnknown)
      void this.#giveBackSeat(this.room.checkUserOnLive(me?.id)?.streamId ?? '');
  }

  /** What the seat costs is known, and the request for it is settled. */
  #noteLink({ linkMoney = 0, linkCard = 0, linkFree, useFreeTicket }: ConfirmJoinLiveResponse, askedAt: number) {
    const { applying, jumpSource, onLiveUsersController, record } = this.room;
    record.handleRoomInfoChanged({ linkMoney, linkCard, linkFree });
    payAdapter.renewWhenCalm(); // the seat may have cost diamonds
    const me = Dadavav.instance.currentLogonUser;
    const since = applying.checkUserHasRequestToJoinLive(me?.id ?? 0)?.requestTime ?? askedAt;
    const secondsWaited = since > 0 ? Math.max(0, Math.trunc((Date.now() - since) / 1000)) : 0;
    applying.forgetApplicant(me);
    const times = onLiveUsersController.getUserJoinLiveTimes(me?.id);
    trackJoinLive(this.roomInfo, { times, way: jumpSource }, secondsWaited, useFreeTicket);
  }

  async #publishOn(link: ConfirmJoinLiveResponse, isWanted: () => boolean): Promise<boolean> {
    const { streamId, position = 0, useFreeTicket, endTime: freeTicketEndTime } = link;
    const isNewbie = !this.kind.isPrivate && (await isNewbieNow());
    const how = { useFreeTicket, freeTicketEndTime, isNewbie, isPush: this.room.hasSeletPushSwitch.value };
    return isWanted() && this.room.publishing.startSelfPublish(streamId, position, 'guest', this.kind.hasPictures, how);
  }

  async #giveBackSeat(streamId: string) {
    const { roomId = '', liveId = '' } = this.roomInfo;
    await roomAction.doEndLink(roomId, liveId, streamId);
    payAdapter.renewWhenCalm(); // the price may be refunded
  }

  /** Followers are notified only a few times a day. */
  #countPush() {
    if (this.room.pushTimes > 0) this.room.pushTimes--;
    else this.room.hasSeletPushSwitch.value = false;
  }

  // On the mic, and off it.

  /** The user's seat while the connection is lost. */
  lostSeat?: LiveRoomOnLiveUser;
  /** The user's seat, also while the connection is lost. */
  get ownSeat(): LiveRoomOnLiveUser | undefined {
    return this.room.onLiveUsersController.getSelfOnLiveUser() ?? this.lostSeat;
  }

  /** Takes the user off the mic. The own stream ends at once, before the server answers. */
  handleGuestOffLive(why: OffLive = {}): Promise<void> {
    for (const feature of this.room.features) {
      const leaving = feature.insteadOfOffLive?.(why);
      if (leaving) return leaving;
    }
    return this.#offLive(why);
  }

  async #offLive(why: OffLive) {
    const { evaluation, publishing } = this.room;
    if (this.room.role !== 'guest') return publishing.stopSelfPublish();
    const { roomId = '', liveId = '' } = this.roomInfo;
    const own = this.ownSeat;
    const seconds = publishing.getSelfJoinLiveDuration();
    const mayEvaluate = !why.skipGuestOffLivePostProcess && evaluation.hasEvaluationAuthority() && seconds > 0;
    const leaving = own && !this.kind.isCall && roomAction.doEndLink(roomId, liveId, own.streamId);
    publishing.stopSelfPublish();
    this.room.role = 'audience';
    this.room.update();
    if (!own) return;

    this.explain(why);
    if (!why.skipUploadEvent) this.trackOffLive(seconds, why);
    const evaluated = mayEvaluate && roomViews.askForEvaluation(this.roomInfo, seconds);
    if (this.kind.way !== 'live' || !leaving || why.skipGuestOffLivePostProcess) return;
    void Promise.all([leaving, evaluated]).then(([answer]) => {
      if (answer?.read(({ first_link }) => first_link === 1)) emiter.emit('first_turn_over');
    });
  }

  trackOffLive(seconds: number, { kickOffLiveByAdmin, kickOffLiveByHost }: OffLive = {}) {
    const times = this.room.onLiveUsersController.getUserJoinLiveTimes(Dadavav.instance.currentLogonUser?.id);
    const isWanted = !kickOffLiveByAdmin && !kickOffLiveByHost;
    trackOffLive(this.roomInfo, { times, way: this.room.jumpSource }, seconds, isWanted);
  }

  explain({ kickOffLiveByHost, kickOffLiveByAdmin, kickOffReasonMsg: reason = '', kickOffAlertStyle = 0 }: OffLive) {
    const host = this.kind.isClub ? '' : '红娘/月老';
    if (kickOffLiveByHost) return showToastWidget(`很抱歉，你已被${host}抱下麦。如有需要，可重新申请上麦。`);
    if (!kickOffLiveByAdmin || this.kind.isCall) return;
    Logger.info(`handle show supervisor operate alert in live room with alert style: ${kickOffAlertStyle}`);
    if (kickOffAlertStyle === 0) void showSupervisorNotice('下麦', reason);
    if (kickOffAlertStyle === 2)
      showToastWidget(reason.trim() ? reason : '很抱歉，你已被系统强制下麦。如有需要，可重新申请上麦。');
  }

  async showGuestLiveOffAlertDialog() {
    const me = Dadavav.instance.currentLogonUser?.id;
    const cancelText = this.kind.isClub ? '继续上麦' : '继续相亲';
    const question = { title: '确定断开连麦吗？', confirmText: '断开连麦', cancelText, destructive: true };
    const ask = () => showConfirmDialog(question);
    if (await this.room.onLiveUsersController.askWhileOnLive(me, ask)) await this.leave();
  }

  /** In some rooms this leaves the room, too. */
  leave() {
    return this.room.closing.leaving.run(() => this.handleGuestOffLive());
  }
}

/** Whether the user still counts as new today. */
export async function isNewbieNow(): Promise<boolean> {
  const answer = await activityAction.doCuteNewSign();
  return answer?.read(({ cute_flag }) => convertToBool(cute_flag)) === true;
}

/** Tells the user what a supervisor has done, and why. */
export async function showSupervisorNotice(title: string, content: string) {
  await showSupervisorOperateAlert({ title, content });
  maidianApi.upload('guest_violation_notice_confirm', 'click');
}
