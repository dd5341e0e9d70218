/*
 * Asks for a confirmation, closes the sheet and sends the card that fits both the shared thing and
 * the receiver. A refusal ends it before anything is closed or sent.
 */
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
import { isGroupHost, type Shared } from './shared';

/** Sends it to a person or a club after a confirmation, which closes `sheet` as well. */
export async function offerToSend(shared: Shared, to: UserInfo | Group, sheet: Route) {
  const content = to instanceof Group ? `是否将该内容分享到${to.title}` : `是否将该内容分享给${to.nick}`;
  if (!(await showConfirmDialog({ content }))) return;
  maidianApi.upload('vas_shareroom_reconfirm', 'click');
  // The sheet goes before the card is sent, so it is closed even if sending fails.
  nav.remove(sheet);
  await send(shared, to);
}

/** Sends a card into the chat. */
async function send(shared: Shared, to: UserInfo | Group): Promise<unknown> {
  if (shared.type === 'room') {
    // The room joined last takes precedence; shared.room is used where there is none.
    const room = RoomAgent.getLatestJoinRoom()?.roomInfo ?? shared.room;
    return to instanceof Group ? sendGroupRoomCardCtrlMsg(room, to) : sendPrivateSharedRoomMsg(to, room);
  }
  if (to instanceof Group) return; // clubs get rooms only
  if (shared.type === 'group') return sendPrivateSharedGroupMsg(to, shared.group, await isGroupHost(shared.group));
  // onSent is called only after a truthy result, so a failure isn't reported to it.
  if (await sendPrivateH5CustomSharedMsg(to, shared.data))
    shared.onSent({ id: to.id, name: to.nick ?? '', target_type: 1 });
}
