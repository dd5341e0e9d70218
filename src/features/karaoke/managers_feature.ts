/*
 * Keeps the chat's list of managers in step with the server, from two sides: a change of rank,
 * which the server must accept first, and a look-up that adds a manager the list lacks. Both hand
 * a whole new list to the chat, and neither touches it after an error code.
 */
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { notify } from './notices';

/** Appoints and dismisses the managers of a chat room. */
export class ChatRoomManagers extends RoomFeature {
  readonly appointing = this.own(new Act((user: UserInfo) => this.#change(user), { to: ({ id }) => id }));

  /** Asks the server whether a user is a manager, for the user's card. */
  async confirm(user: UserInfo) {
    const { chatRoom: chat } = this.room;
    if (!chat || chat.checkUserIsManager(user.id)) return;
    const answer = await roomAction.checkUserIsChatRoomAdmin(this.roomInfo, user.id);
    // Code 0 means yes here. Anything else leaves the list alone, without a toast.
    if (answer.errorCode === 0) chat.handleSetCurrentRoomHostList([...chat.hostList, user]);
  }

  async #change(user: UserInfo) {
    const { chatRoom: chat } = this.room;
    if (!chat) return;
    // Read before the request, as it chooses the request, the toast and the new list alike.
    const wasManager = chat.checkUserIsManager(user.id);
    const ask = wasManager ? roomAction.removeUserToAdminInChatRoom : roomAction.addUserToAdminInChatRoom;
    const answer = await ask(this.roomInfo, user.id);
    if (answer.errorCode !== 0) return toastFailure(answer);
    showToastWidget(wasManager ? '取消管理员成功' : '设置管理员成功');
    // Without the user first, so that appending him can't put him in twice.
    const others = chat.hostList.filter(({ id }) => id !== user.id);
    chat.handleSetCurrentRoomHostList(wasManager ? others : [...others, user]);
    if (wasManager) return TrackChatRoom.trackChatRoomMiniProfileQuxiaoGuanli();
    void notify(chat, 'manager', user);
    TrackChatRoom.trackChatRoomMiniProfileSheguanli();
  }
}
