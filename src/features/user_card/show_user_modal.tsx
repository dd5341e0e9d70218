import { showSheet } from '#/base/navigation';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { type CardPlace, UserCard } from './user_card';
import { UserCardView } from './user_card_view';

/**
 * Opens the card of a user: who it is, and what can be done about this user here. It opens at once and fills in.
 *
 *   showUserModal(user, room.roomInfo);
 *   showUserModal(user, undefined, { fromPage: 'blind_corner', groupId, groupOwnerId, showUserMessageModalType: Corner });
 */
export function showUserModal(userInfo: UserInfo | undefined, roomInfo?: RoomInfo, place?: CardPlace) {
  if (!userInfo) return;
  const look = { full: true, dim: 0.3 };
  void showSheet((route) => <UserCardView make={() => new UserCard(route, userInfo, roomInfo, place)} />, look);
}
