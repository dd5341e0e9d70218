import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChatRoomController } from './karaoke_feature';

/** Whether the user may mute another one or take them off the mic. If not, a toast says why. */
export function mayDecideAbout(chat: ChatRoomController, user: UserInfo): boolean {
  const isSelf = isMe(user.id);
  if (isSelf || chat.handleCheckCurrentUserHasAuthority(user)) return true;
  showToastWidget('不能对房主/管理员进行此操作');
  return false;
}
