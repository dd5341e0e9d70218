import { RoomMessageCtrlType as Kind, RoomMessageCtrlType } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { Reactions } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Who is there. */
export class RoomPresence extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.leaveChatRoom]: ({ sender }) => this.onUserLeaveRoom(sender),
  };

  handleUserInfoUpdate(user: UserInfo) {
    if (user.id === this.roomInfo.creatorId) this.roomInfo.creator = user;
    this.room.onLiveUsersController.handleUserInfoUpdate(user);
    this.room.onlineUsersController.handleUserInfoUpdate(user);
    this.room.messageController.updateUser(user);
    this.room.requestJoinLiveUsersController.handleUserInfoUpdate(user);
    this.room.chatRoom?.slots.handleUserInfoUpdate(user);
    this.room.auction?.handleUserInfoUpdate(user);
    this.room.update();
  }

  /** `reAdd`: he has shown a sign of life, and may have been there all the time. */
  addRoomOnlineUser(user: UserInfo, { reAdd = false } = {}) {
    if (reAdd) this.room.onlineUsersController.handleReAddOnlineUser(user);
    else this.room.onlineUsersController.addOnlineUser(user);
  }

  /** Whoever asks for something is there, and nobody is who leaves. */
  onLiveCtrlMsgReceived({ ctrlType, sender }: RoomMessageCtrl) {
    if (ctrlType === RoomMessageCtrlType.leaveChatRoom) return;
    this.addRoomOnlineUser(sender, { reAdd: ctrlType !== RoomMessageCtrlType.joinChatRoom });
  }

  removeRoomOnlineUserById(uid: number) {
    this.room.onlineUsersController.removeOnlineUserById(uid);
    this.room.requestJoinLiveUsersController.removeUserById(uid);
  }

  onUserLeaveRoom(user: UserInfo) {
    if (!isMe(user.id)) this.removeRoomOnlineUserById(user.id);
  }
}
