import { showAddFriendDialog } from '#/components/dialog/add_friend_dialog';
import { giveInRoom } from '#/control/room/give_in_room';
import type { RoomController } from '#/control/room/room_controller';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Offers to become a close friend of somebody in a room. */
export async function showAddFriend(user: UserInfo, room: RoomController) {
  const give = async (gift: GiftModel) => (await giveInRoom(room, [user], gift)) === 'given';
  if (!(await showAddFriendDialog(user, 'live', give))) return;
  showToastWidget('您已添加对方为密友');
  room.actionAgent.isFollow = true;
  room.after(500, () => void room.profiles.updateRelationshipWithTargetUser(user.id, { forceUpdate: true }));
}
