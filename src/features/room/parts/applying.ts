import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { Reasons } from '../people/request_join_live_users';
import { type Reactions, toMe } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Asking for the mic, and what the host hears of it. */
export class RoomApplying extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.joinLiveRequest]: toMe(({ sender }, { be_invited }) =>
      this.handleHostReceiveJoinLiveRequest(sender, be_invited === 1),
    ),
    [Kind.joinLiveCancel]: toMe(({ sender, sentTime }) => this.onJoinLiveCancel(sender, sentTime)),
    [Kind.requestUserChange]: (_message, extra) => this.handleRequestUserChange(extra),
  };

  /** The user's request is on its way, for two seconds at most. */
  isRequestJoinLive = false;

  async requestJoinLive(reasons?: Reasons): Promise<boolean> {
    this.room.publishing.agree();
    this.isRequestJoinLive = true;
    const end = this.after(2000, () => {
      this.isRequestJoinLive = false;
    });
    const isAsked = await this.room.requestJoinLiveUsersController.requestJoinLive(reasons);
    end();
    this.isRequestJoinLive = false;
    if (!isAsked) this.room.publishing.isWilling = false;
    this.room.update();
    return isAsked;
  }

  /** Turns on and off that followers are notified when the user comes to the mic. */
  handleSwitchPushStatus() {
    const { pushTimes, hasSeletPushSwitch: isOn } = this.room;
    isOn.value = pushTimes > 0 && !isOn.value;
    if (pushTimes <= 0) showToastWidget('今天通知次数已超过上限了哦～');
  }

  /** A request that the user made on the way back to the mic is settled. */
  override onJoinLive() {
    this.forgetApplicant(Dadavav.instance.currentLogonUser);
  }

  /** The request of a guest who has tapped another empty seat. */
  override onOffLive() {
    this.forgetApplicant(Dadavav.instance.currentLogonUser);
  }

  addJoinLiveList() {
    this.room.publishing.agree();
    return this.room.newRequestJoinLiveUsersController.addUserById(Dadavav.instance.currentLogonUser?.id ?? 0);
  }
  override onLeaving() {
    if (this.room.newRequestJoinLiveUsersController.isInJoinRequestQueue(Dadavav.instance.currentLogonUser?.id))
      void roomAction.doBehavior('del', this.roomInfo.liveId ?? '', 1);
  }
  cancelJoinLive() {
    this.room.publishing.isWilling = false;
    return this.room.newRequestJoinLiveUsersController.cancelUserById(Dadavav.instance.currentLogonUser?.id ?? 0);
  }
  removeUserByJoinLiveList(uid: number) {
    return this.room.newRequestJoinLiveUsersController.removeUserById(uid);
  }

  // What the host hears of it.

  checkUserHasRequestToJoinLive(uid: number) {
    return this.room.requestJoinLiveUsersController.checkUserHasRequestToJoinLive(uid);
  }

  handleHostReceiveJoinLiveRequest(user: UserInfo, beInvited: boolean) {
    const isDecidedHere = this.room.isOwner && !this.kind.hasQueue; // where there is a queue, the server gives the seats
    if (isDecidedHere) this.room.requestJoinLiveUsersController.onUserRequestJoinLiveInRoom(user, beInvited);
  }

  /** `sentTime`: in milliseconds. */
  onJoinLiveCancel({ id }: UserInfo, sentTime: number) {
    if (sentTime >= this.room.messageAgent.enteredAt) this.room.requestJoinLiveUsersController.removeUserById(id);
  }

  /** Whether a seat is free that the user may take. */
  checkUserCanJoinLiveDirectly(user: UserInfo | undefined): boolean {
    if (!user || this.room.checkUserOnLive(user.id) || this.kind.seating === 'called') return false;
    return this.room.onLiveUsersController.getFreeSeats(user).length > 0;
  }

  /** The request is settled, whatever the result. */
  forgetApplicant(user: UserInfo | undefined) {
    if (user) this.room.requestJoinLiveUsersController.removeUserById(user.id);
  }

  /** The server's queue for the mic. `state`: 1 for those who have come to it. */
  handleRequestUserChange({ state, users }: Json) {
    for (const user of readEach(users, UserInfo)) {
      if (state === 1) void this.room.newRequestJoinLiveUsersController.addUser(user);
      else this.room.newRequestJoinLiveUsersController.removeUser(user.id);
    }
  }
}
