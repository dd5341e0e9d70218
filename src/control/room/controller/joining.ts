import { activityAction } from '#/api/activity_action';
import { roomAction } from '#/api/room_action';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { convertToBool } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';
import { trackJoinLive } from '#/utils/track/track_room';
import type { RoomRequestJoinLiveUsersController } from '../people/request_join_live_users';
import { RoomLeaving } from './leaving';

/** The server doesn't take the link back by itself. */
const STILL_LINKED = 1007;
const ANY_SEAT = ['SEVENROOM', 'SEVENFRIEND', 'VOICE', 'ANGEL', 'ROOMPLAY', 'ROOMCHAT', 'CORNER'];

/** The way to the mic. */
export abstract class RoomJoining extends RoomLeaving {
  /** The user's request is on its way, for two seconds at most. */
  isRequestJoinLive = false;
  joinLiveToGuestInProgress = false;

  // Asking for it.

  async requestJoinLive(...how: Parameters<RoomRequestJoinLiveUsersController['requestJoinLive']>): Promise<boolean> {
    this.isRequestJoinLive = true;
    const end = this.after(2000, () => {
      this.isRequestJoinLive = false;
    });
    const isAsked = await this.requestJoinLiveUsersController.requestJoinLive(...how);
    end();
    this.isRequestJoinLive = false;
    this.update();
    return isAsked;
  }

  addJoinLiveList() {
    return this.newRequestJoinLiveUsersController.addUserById(Dadavav.instance.currentLogonUser?.id ?? 0);
  }
  cancelJoinLive() {
    return this.newRequestJoinLiveUsersController.cancelUserById(Dadavav.instance.currentLogonUser?.id ?? 0);
  }
  removeUserByJoinLiveList(uid: number) {
    return this.newRequestJoinLiveUsersController.removeUserById(uid);
  }

  // What the host hears of it.

  checkUserHasRequestToJoinLive(uid: number) {
    return this.requestJoinLiveUsersController.checkUserHasRequestToJoinLive(uid);
  }

  handleHostReceiveJoinLiveRequest(user: UserInfo, beInvited: boolean) {
    if (this.isOwner) this.requestJoinLiveUsersController.onUserRequestJoinLiveInRoom(user, beInvited);
  }

  /** `sentTime`: in milliseconds. */
  onJoinLiveCancel({ id }: UserInfo, sentTime: number) {
    if (sentTime >= this.messageAgent.joinedRoomTimestamp) this.requestJoinLiveUsersController.removeUserById(id);
  }

  /** Whether a seat for him is free. */
  checkUserCanJoinLiveDirectly(user: UserInfo | undefined): boolean {
    const { hasThreeSeats, roomType = '' } = this.roomInfo;
    if (!user || this.checkUserOnLive(user.id) || !(hasThreeSeats || ANY_SEAT.includes(roomType))) return false;
    return this.onLiveUsersController.getFreeSeats(user).length > 0;
  }

  // Getting it.

  /** `code`: 0 lets the user come. Nobody opens the camera of one who hasn't asked for it, or doesn't want it any more. */
  async handleAudienceReceivedJoinLiveResponse({ id, nick }: UserInfo, code: number) {
    const hasAsked = this.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();
    if (id !== this.roomInfo.creatorId || this.role !== 'audience' || !hasAsked) return;
    if (code === 0) await this.#comeToMic();
    else Logger.info(`host name: ${nick}, id: ${id} has rejected the join live request`);
    this.#forgetApplicant(Dadavav.instance.currentLogonUser); // whatever came of it, he doesn't wait any more
  }

  async #comeToMic() {
    const isWanted = this.untilOffLive();
    const isPermitted = await this.obtainPublishPermission(this.hasPictures);
    if (!isWanted()) return;
    if (isPermitted) await this.handleAudienceJoinLiveToGuest();
    else showToastWidget('未开启相机和麦克风权限，无法成功上麦，请开启权限后再申请', { duration: 10_000 });
  }

  /** Takes the seat that the server has for the user. Gives whether the others see him there. */
  async handleAudienceJoinLiveToGuest(): Promise<boolean> {
    if (this.joinLiveToGuestInProgress) {
      Logger.info('is handling join live, skip this action');
      return false;
    }
    this.joinLiveToGuestInProgress = true;
    try {
      return await this.#takeSeat();
    } finally {
      this.joinLiveToGuestInProgress = false;
    }
  }

  async #takeSeat(): Promise<boolean> {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const me = Dadavav.instance.currentLogonUser;
    const isWanted = this.untilOffLive();
    const link = await roomAction.doConfirmJoinLive(roomId, liveId);
    const { errorCode, errorMsg, streamId, position = 0, useFreeTicket, linkMoney = 0, linkCard = 0 } = link;
    if (errorCode !== 0 || !streamId) {
      if (errorMsg && isWanted()) showToastWidget(errorMsg, { duration: 3000 });
      Logger.warning(`guest ${me?.nick} confirm join live failed with code: ${errorCode}`);
      if (errorCode === STILL_LINKED)
        await roomAction.doEndLink(roomId, liveId, this.checkUserOnLive(me?.id)?.streamId ?? '');
      return false;
    }

    Object.assign(this.roomInfo, { linkMoney, linkCard });
    const times = this.onLiveUsersController.getUserJoinLiveTimes(me?.id);
    trackJoinLive(this.roomInfo, { times, way: this.jumpSource }, this.#endApplication(me), useFreeTicket);
    const isNewbie = position > 0 && (await isNewbieNow());
    const how = { useFreeTicket, freeTicketEndTime: link.endTime, isNewbie, isPush: this.hasSeletPushSwitch.value };
    const isOnMic =
      position > 0 && isWanted() && (await this.startSelfPublish(streamId, position, 'guest', this.hasPictures, how));
    if (position > 0) this.#countPush();
    if (!isOnMic) {
      Logger.error(`guest name: ${me?.nick}, id: ${me?.id} start publish failed, try to end link.`);
      await roomAction.doEndLink(roomId, liveId, streamId);
    }
    return isOnMic;
  }

  /** Gives how many seconds the user has waited for the host. */
  #endApplication(me: UserInfo | undefined): number {
    const application = me && this.checkUserHasRequestToJoinLive(me.id);
    if (!application) return 0;
    this.#forgetApplicant(me);
    return Math.max(0, Math.trunc((Date.now() - application.requestTime) / 1000));
  }

  #forgetApplicant(user: UserInfo | undefined) {
    if (!user) return;
    this.requestJoinLiveUsersController.removeUserById(user.id);
    this.requestJoinLiveUsersController.removeJoinLiveRequestResponseRecord(user);
  }

  /** His followers hear of it only so often a day. */
  #countPush() {
    if (this.pushTimes > 0) this.pushTimes--;
    else this.hasSeletPushSwitch.value = false;
  }

  // Others.

  /** Somebody's stream has come: he is seated and played. `addByZegoCustomMsg`: the server has told it. */
  async handleUserJoinLive(user: LiveRoomOnLiveUser, addByZegoCustomMsg = false) {
    const { isAuctionRoom, isChatRoom, isPrivateRoom } = this.roomInfo;
    const before = this.checkUserOnLive(user.publisher?.id);
    if (before && (addByZegoCustomMsg || before.streamId === user.streamId)) return;
    if (this.onLiveUsersController.isOutdated(user)) return;
    if (!isAuctionRoom && !isChatRoom && !addByZegoCustomMsg) {
      const seat = this.onLiveUsersController.onLiveItems[user.pos ?? -1];
      if (seat?.selfPublish && this.role === 'guest') {
        const leaving = this.handleGuestOffLive();
        if (isPrivateRoom) return leaving; // out of the room, too
      }
      if (seat?.onLiveUser && seat.onLiveUser !== before) this.onLiveUsersController.handleUserOffLive(seat.onLiveUser);
      this.streamAgent.handleUserJoinLiveToStopPlaySamePositionStream(user);
    }

    this.onLiveUsersController.handleUserJoinLive(user);
    this.#forgetApplicant(user.publisher);
    await this.stepQueue.add(() => this.streamAgent.startPlayOnLiveUserStream(user));
    if (!this.isRegistered) return;
    this.handleJoinLiveRoomMsgReceived(user);
    this.onJoinLive(user);
  }

  /** Somebody else has come to the mic. */
  protected onJoinLive(_user: LiveRoomOnLiveUser) {}
}

/** Whether the user still counts as new today. */
export async function isNewbieNow(): Promise<boolean> {
  const answer = await activityAction.doCuteNewSign();
  return answer?.read(({ cute_flag }) => convertToBool(cute_flag)) ?? false;
}
