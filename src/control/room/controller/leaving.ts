import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showModalDialog } from '#/components/dialog/modal_dialog';
import { Gender } from '#/model/gender';
import { LiveRoomMsgOffLive } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';
import { trackOffLive } from '#/utils/track/track_room';
import { roomViews } from '../room_views';
import { RoomEvaluation } from './evaluation';

/** Why a guest leaves the mic. Without a reason he wants to. */
export interface OffLive {
  kickOffLiveByHost?: boolean;
  /** By the server. */
  kickOffLiveByAdmin?: boolean;
  kickOffReasonCode?: number;
  kickOffReasonMsg?: string;
  /** How he learns of it: 0 in a dialog, 2 in a toast, otherwise not at all. */
  kickOffAlertStyle?: number;
  /** He isn't asked how the host was. */
  skipGuestOffLivePostProcess?: boolean;
  skipUploadEvent?: boolean;
}

/** The way off the mic. */
export abstract class RoomLeaving extends RoomEvaluation {
  /** The seat of a user whose connection is lost, until he is back on it. */
  protected lostSeat?: LiveRoomOnLiveUser;

  /** Somebody's stream is gone: his seat is free, unless he is back on it with another. */
  async handleUserOffLive(user: LiveRoomOnLiveUser | undefined, { skipOtherProcess = false } = {}) {
    if (!user?.publisher) return;
    await this.stepQueue.add(() => this.streamAgent.stopPlayOnLiveUserStream(user));
    if (this.checkUserOnLive(user.publisher.id)?.streamId !== user.streamId) return;
    this.onLiveUsersController.handleUserOffLive(user);
    if (!skipOtherProcess && this.isRegistered) this.onOffLive(user);
  }

  /** Somebody else has left the mic. */
  protected onOffLive({ publisher: fromUser }: LiveRoomOnLiveUser) {
    if (this.isOwner)
      this.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgOffLive({ fromUser, time: Date.now() }));
  }

  /** The user was a guest and listens from now on. Nobody sees or hears him while the server still thinks about it. */
  async handleGuestOffLive(why: OffLive = {}): Promise<void> {
    if (this.role !== 'guest') return;
    const { roomId = '', liveId = '', isCompanyRoom } = this.roomInfo;
    const own = this.onLiveUsersController.getSelfOnLiveUser() ?? this.lostSeat;
    const seconds = this.getSelfJoinLiveDuration();
    const mayEvaluate = !why.skipGuestOffLivePostProcess && this.hasEvaluationAuthority() && seconds > 0;
    const ending = own && !isCompanyRoom && roomAction.doEndLink(roomId, liveId, own.streamId);
    this.stopSelfPublish();
    this.lostSeat = undefined;
    this.role = 'audience';
    this.update();
    if (!own) return;

    this.#explain(why);
    if (!why.skipUploadEvent) this.trackOffLive(seconds, why);
    if (mayEvaluate) roomViews.askForEvaluation?.(this.roomInfo, seconds);
    await ending;
  }

  protected trackOffLive(seconds: number, { kickOffLiveByAdmin, kickOffLiveByHost }: OffLive = {}) {
    const times = this.onLiveUsersController.getUserJoinLiveTimes(Dadavav.instance.currentLogonUser?.id);
    const isWanted = !kickOffLiveByAdmin && !kickOffLiveByHost;
    trackOffLive(this.roomInfo, { times, way: this.jumpSource }, seconds, isWanted);
  }

  #explain({ kickOffLiveByHost, kickOffLiveByAdmin, kickOffReasonMsg: reason = '', kickOffAlertStyle = 0 }: OffLive) {
    const { roomType, isCompanyRoom } = this.roomInfo;
    const host = roomType === 'CORNER' ? '' : '红娘/月老';
    if (kickOffLiveByHost) return showToastWidget(`很抱歉，你已被${host}抱下麦。如有需要，可重新申请上麦。`);
    if (!kickOffLiveByAdmin || isCompanyRoom) return;
    Logger.info(`handle show supervisor operate alert in live room with alert style: ${kickOffAlertStyle}`);
    if (kickOffAlertStyle === 0) void showSupervisorNotice('下麦', reason);
    if (kickOffAlertStyle === 2)
      showToastWidget(reason.trim() ? reason : '很抱歉，你已被系统强制下麦。如有需要，可重新申请上麦。');
  }

  async showGuestLiveOffAlertDialog() {
    const cancelText = this.roomInfo.roomType === 'CORNER' ? '继续上麦' : '继续相亲';
    if (await showModalDialog({ title: '确定断开连麦吗？', confirmText: '断开连麦', cancelText }))
      await this.handleGuestOffLive();
  }

  async showHostKickGuestOffLiveAlertDialog(user: LiveRoomOnLiveUser) {
    const confirmText = user.publisher?.gender === Gender.female ? '请她下麦' : '请他下麦';
    if (await showModalDialog({ title: '确定将该用户请下麦吗？', confirmText, cancelText: '暂时不要' }))
      await this.kickUserOffLive(user);
  }

  /** Hosts may, and everybody in the room of a club. */
  async kickUserOffLive(user: LiveRoomOnLiveUser) {
    const { publisher, streamId } = user;
    if (!publisher || !this.isRegistered || (this.role !== 'host' && this.roomInfo.roomType !== 'CORNER')) return;
    this.requestJoinLiveUsersController.sendAway(publisher.id);
    await this.sendKickUserOffLiveCtrlMsg(publisher.id, streamId);
    Logger.info(`host kick off ${publisher.nick}:${publisher.id} live manual`);
    void this.handleUserOffLive(user);
  }
}

/** The house has done something about the user. */
export async function showSupervisorNotice(title: string, content: string) {
  await showConfirmDialog({ title, content, confirmDialogType: 'singleBtn', confirmBtnText: '确定' });
  maidianApi.upload('guest_violation_notice_confirm', 'click');
}
