import { friendAction } from '#/api/friend_action';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { Act } from '#/control/act';
import { trackRoomFollow } from '#/control/track/track_calls';
import { untilTold } from '#/control/until_told';
import { offerFriendship } from '#/features/room/add_friend';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whether the user follows the other one in a room for two, and is a close friend. Both true until the server tells. */
export class PeerRelation extends Controller {
  isFollowed = true;
  isCloseFriend = true;
  readonly following = this.own(new Act((user: UserInfo) => this.#follow(user)));

  constructor(readonly room: RoomController) {
    super();
  }

  get #id() {
    return this.room.call?.peer?.id ?? 0;
  }

  override onInit() {
    this.listen('user.followed', (uid) => uid === this.#id && this.#follows(true));
    this.listen('user.unfollowed', (uid) => uid === this.#id && this.#follows(false));
    this.listen('refresh_my_friends_list', (uid) => uid === this.#id && void this.getFollowStatus());
    void this.getFollowStatus();
  }

  #follows(isFollowed: boolean) {
    change(this, () => Object.assign(this, { isFollowed }));
    this.update();
  }

  async getFollowStatus() {
    if (!this.#id) return;
    const ask = () =>
      learn(this, friendAction.doGetRelationLevel(this.#id), (relation) => {
        if (relation) Object.assign(this, { isFollowed: relation.isFollowing, isCloseFriend: relation.isCloseFriend });
      });
    await untilTold(this, ask);
    this.update();
  }

  async #follow({ id }: UserInfo) {
    const isDone = await friendAction.doPostFollowWithUserId(id);
    trackRoomFollow(1, { uid: Dadavav.instance.currentLogonUser?.id, to_uid: id });
    if (isDone) showToastWidget('关注成功');
  }

  async addFriends(user: UserInfo) {
    trackRoomFollow(2, { uid: Dadavav.instance.currentLogonUser?.id, to_uid: user.id });
    const isFriend = await offerFriendship(user, this.room, 'user_message_card');
    if (isFriend === undefined || this.closed) return;
    showToastWidget(isFriend ? '加密友成功' : '加密友失败');
    if (isFriend) change(this, () => Object.assign(this, { isCloseFriend: true }));
    this.update();
  }
}
