import { friendAction } from '#/api/friend_action';
import { repeated } from '#/api/request';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { type Reactions, toRoom } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Keeps up with what changes about the people of the room. */
export class RoomProfiles extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.refreshUserInfo]: toRoom(({ sender }, extra) => this.onRefreshUserInfo(sender, extra)),
  };

  /** A user's record has changed: that of `updated_user_id`, who needn't be the sender. */
  async onRefreshUserInfo(sender: UserInfo, { updated_user_id }: Json) {
    const uid = Number(updated_user_id);
    const user = await (isMe(uid) ? this.#loadOwn() : loadOther(uid, sender));
    if (isMe(uid) && uid !== sender.id && !this.room.isOwner) await this.handleUserReJoinRoom();
    if (user && this.room.isRegistered) this.room.presence.handleUserInfoUpdate(user);
  }

  #loadOwn() {
    return untilTold(this, () => Dadavav.instance.doUpdateCurrentLoginUserInfo('room_user_info_change'));
  }

  /** A present may have made two people friends. */
  async updateRelationshipWithTargetUser(uid: number, { forceUpdate = false } = {}) {
    const seat = this.room.getOnLiveItemControllerByUserId(uid);
    if (!seat || (seat.hasFriendWithOnLiveUser && !forceUpdate)) return;
    await friendAction.isFriend(uid, false);
    seat.update();
  }

  /**
   * Has the server let the user into the room anew, with the user's present record. Streams and messages go on. Only the
   * audience leaves before: on the mic, or on the way there, leaving would cost the seat.
   */
  async handleUserReJoinRoom(): Promise<boolean> {
    if (this.kind.isCall) return false;
    const { actionAgent, mic, role } = this.room;
    if (role === 'audience' && !mic.joinLiveToGuestInProgress) await actionAgent.leaveMorvaRoom(0);
    if (!this.room.isRegistered) return false;
    const { errorCode } = await repeated(() => actionAgent.joinRoom(actionAgent.actionToken));
    if (errorCode !== 0 || !this.room.isRegistered) return false;
    this.room.record.tellRoomInfo();
    void this.room.auction?.getAuctionInfo(); // its seats go by who is there
    return true;
  }
}

async function loadOther(uid: number, sender: UserInfo): Promise<UserInfo | undefined> {
  if (uid === sender.id) return sender;
  return UserCacheManager.instance.loadUserInfo(uid, { forceUpdate: true, source: 'room_user_info_change' });
}
