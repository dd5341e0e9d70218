import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { Reactions } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Who is in the room, and as whom they are shown. */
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

  /** `reAdd`: the user has said something, and may have been there all the time. */
  addRoomOnlineUser(user: UserInfo, { reAdd = false } = {}) {
    if (reAdd) this.room.onlineUsersController.handleReAddOnlineUser(user);
    else this.room.onlineUsersController.addOnlineUser(user);
  }

  /** Every message shows that its sender is in the room, except the one about leaving. */
  onLiveCtrlMsgReceived({ ctrlType, sender }: RoomMessageCtrl) {
    if (ctrlType !== Kind.leaveChatRoom) this.addRoomOnlineUser(sender, { reAdd: ctrlType !== Kind.joinChatRoom });
  }

  onUserLeaveRoom({ id }: UserInfo) {
    if (isMe(id)) return;
    this.room.onlineUsersController.removeOnlineUserById(id);
    this.room.requestJoinLiveUsersController.removeUserById(id);
  }
}
