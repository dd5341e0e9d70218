import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { placeOf } from '#/control/track/track_room';
import { showMatchmakersKeptOff } from '#/features/room/matchmakers_kept_off';
import type { RoomController } from '#/features/room/room_controller';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserCard } from './user_card';

/** Invites the shown user to the mic, or takes the user off it. For the room's host. */
export class MicInvitation extends Controller {
  hasInvitedToMic = false;
  readonly change = this.own(new Act((room: RoomController) => this.#handleInviteBtnTap(room)));

  constructor(readonly card: UserCard) {
    super();
  }

  /** Not where a queue gives the seats, nor in calls. */
  get isOffered(): boolean {
    const { isRoomManager, fromPage, roomInfo } = this.card;
    return isRoomManager && fromPage !== 'group_message' && !roomInfo?.kind.hasQueue && !roomInfo?.kind.isCall;
  }

  async #handleInviteBtnTap(room: RoomController) {
    const { userInfo: user, seat } = this.card;
    Logger.info(`user card of ${user.id}: ${seat ? 'take off the mic' : 'invite to the mic'}`);
    if (seat) {
      await room.moderation.kickUserOffLive(seat);
      return this.#mark(false);
    }
    if (this.hasInvitedToMic) return;
    if (!room.kind.page) return void showToastWidget('暂不支持该直播间类型，请升级到最新版本');
    this.#mark(true);
    maidianApi.upload('invite_click_send', 'click', { ...placeOf(room.roomInfo), position: 'card' });
    if (!(await this.#invite(room))) this.#mark(false);
  }

  #mark(isInvited: boolean) {
    this.hasInvitedToMic = isInvited;
    this.update();
  }

  async #invite(room: RoomController): Promise<boolean> {
    const { userInfo: user } = this.card;
    if (!room.kind.isPrivate) {
      if (room.checkUserInRoom(user.id)) return room.invitations.sendInviteLiveRequestCtrlMsg(user);
      if (DorvZTConfigManager.instance.isHostProhibit && room.kind.hasMatchmaker && user.role === 1) {
        void showMatchmakersKeptOff();
        return false;
      }
    }
    const { roomId = '', liveId = '' } = room.roomInfo;
    const about = { source: 'active', invite_source: 'card' };
    const guests = room.onLiveUsersController.getGuestIds();
    const answer = await roomAction.doSendInvite(liveId, user.id, 'card', about, roomId, guests);
    if (answer?.errorCode !== 0) {
      if (answer) toastFailure(answer);
      return false;
    }
    const how = { invite_type: 'out', to_uid: String(user.id), invite_way: 'active' };
    maidianApi.upload('invite_send', 'click', { ...placeOf(room.roomInfo), ...how });
    return true;
  }
}
