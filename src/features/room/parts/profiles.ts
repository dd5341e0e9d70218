import { friendAction } from '#/api/friend_action';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilAnswered, untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { type Reactions, toRoom } from '../reactions';
import { RoomAgent } from '../room_agent';
import { RoomFeature } from '../room_feature';

/** In milliseconds. */
const PACE = 30_000;

/** Keeps up with what changes about the people of the room. */
export class RoomProfiles extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.refreshUserInfo]: toRoom(({ sender }, extra) => this.onRefreshUserInfo(sender, extra)),
  };

  /** Somebody's record has changed. If others say so of the user himself, he comes in anew: the server goes by what he is now. */
  async onRefreshUserInfo(sender: UserInfo, { updated_user_id }: Json) {
    const uid = Number(updated_user_id);
    if (isMe(uid) && uid !== sender.id) return this.#renewPlace();
    this.#take(isMe(uid) ? await this.#whoHeIs() : await knownNow(uid, sender));
  }

  /** However often a host says so, nobody goes out and in again all the time. */
  readonly #renewPlace = this.paced(() => {
    void this.#comeAsHeIsNow();
    return PACE;
  });

  async #comeAsHeIsNow() {
    const me = await this.#whoHeIs();
    if (!this.room.isOwner) await this.handleUserReJoinRoom();
    this.#take(me);
  }

  readonly #whoHeIs = () => untilTold(this, () => Dadavav.instance.doUpdateCurrentLoginUserInfo());

  #take(user: UserInfo | undefined) {
    if (user && this.room.isRegistered) this.room.presence.handleUserInfoUpdate(user);
  }

  /** A present may have made two people friends. */
  async updateRelationshipWithTargetUser(uid: number, { forceUpdate = false } = {}) {
    const seat = this.room.getOnLiveItemControllerByUserId(uid);
    if (!seat || (seat.hasFriendWithOnLiveUser && !forceUpdate)) return;
    await friendAction.isFriend(uid, false);
    seat.update();
  }

  /**
   * Has the server let the user in once more, as who he is now. Streams and messages go on. Whoever is on the mic, or on his
   * way there, doesn't leave before: he would lose his seat, and be on air without anybody seeing him.
   */
  async handleUserReJoinRoom(): Promise<boolean> {
    if (this.kind.isCall) return false;
    const isBack = await this.#comeAnew();
    if (this.room.isRegistered) void this.room.auction?.getAuctionInfo(); // its seats go by who is there
    return isBack;
  }

  async #comeAnew(): Promise<boolean> {
    const { roomId = '' } = this.roomInfo;
    if (this.room.role === 'audience' && !this.room.mic.joinLiveToGuestInProgress)
      await this.room.actionAgent.leaveMorvaRoom(0);
    if (!this.room.isRegistered) return false;
    const enter = () => this.room.actionAgent.joinRoom(this.room.actionAgent.actionToken);
    // Outlives the room: whoever is let in just as he leaves has to be taken out again.
    const entered = await untilAnswered(thisLogin(), enter, () => this.room.isRegistered);
    if (entered?.errorCode !== 0) return false;
    if (!this.room.isRegistered) {
      if (!RoomAgent.checkRoomRegistered(roomId)) await this.room.actionAgent.leaveMorvaRoom(0);
      return false;
    }
    this.room.record.tellRoomInfo();
    return true;
  }
}

async function knownNow(uid: number, sender: UserInfo): Promise<UserInfo | undefined> {
  if (uid === sender.id) return sender;
  return UserCacheManager.instance.loadUserInfo(uid, { forceUpdate: true, source: 'room_user_info_change' });
}
