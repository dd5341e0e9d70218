import { maidianApi } from '#/api/maidian';
import { nav, type Route } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import {
  sendGroupRoomCardCtrlMsg,
  sendPrivateH5CustomSharedMsg,
  sendPrivateSharedGroupMsg,
  sendPrivateSharedRoomMsg,
} from '#/features/chat/send_cards';
import { RoomAgent } from '#/features/room/room_agent';
import { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { isGroupHost, type Shared } from './shared';

/** Asks first. A yes closes `sheet`, where the other one was found. */
export async function offerToSend(shared: Shared, to: UserInfo | Group, sheet: Route) {
  const content = to instanceof Group ? `是否将该内容分享到${to.title}` : `是否将该内容分享给${to.nick}`;
  if (!(await showConfirmDialog({ content }))) return;
  maidianApi.upload('vas_shareroom_reconfirm', 'click');
  nav.remove(sheet);
  const isSent = await send(shared, to).catch(() => undefined);
  showToastWidget(isSent ? '分享成功' : '分享失败');
}

/** A card in their chat. Gives its row once the message service has it. */
async function send(shared: Shared, to: UserInfo | Group): Promise<unknown> {
  if (shared.type === 'room') {
    const room = RoomAgent.getLatestJoinRoom()?.roomInfo ?? shared.room;
    return to instanceof Group ? sendGroupRoomCardCtrlMsg(room, to) : sendPrivateSharedRoomMsg(to, room);
  }
  if (to instanceof Group) return; // only rooms are told of in clubs
  if (shared.type === 'group') {
    const isHost = await isGroupHost(shared.group);
    return isHost === undefined ? undefined : sendPrivateSharedGroupMsg(to, shared.group, isHost);
  }
  const row = await sendPrivateH5CustomSharedMsg(to, shared.data);
  if (row) shared.onSent({ id: to.id, name: to.nick ?? '', target_type: 1 });
  return row;
}
