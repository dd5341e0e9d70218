import { sendGroupRoomCardCtrlMsg } from '#/features/chat/send_cards';
import { myClub } from '#/features/clubs/my_club';
import { GroupRole } from '#/model/group';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The user has a club, and a part in it. */
export const canShareToCorner = () => !!myClub.myCorner && myClub.myCornerRole !== GroupRole.member;

/** Puts a card of the room into the chat of the user's club, and tells the user whether it is there. */
export async function shareToCorner(room: RoomInfo) {
  const { myCorner } = myClub;
  if (!myCorner) return;
  const isSent = !!(await sendGroupRoomCardCtrlMsg(room, myCorner));
  showToastWidget(isSent ? '分享成功' : '分享失败');
}
