import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Whether the user may put people of a room in order: silence them, take them off the mic, kick them out. */
export function mayKickOut({ isOwner, chatRoom }: RoomController, user: UserInfo | undefined): boolean {
  if (!user || isMe(user.id)) return false;
  return isOwner || !!chatRoom?.handleCheckCurrentUserHasAuthority(user);
}

/** The owner, and whom he has made a manager. In an auction that counts while one leads it. */
export function keepsOrder({ isOwner, chatRoom, auction }: RoomController): boolean {
  const me = Dadavav.instance.currentLogonUser?.id;
  const leads = !!auction?.checkUserIsHost(me) && auction.checkUserIsHostList(me);
  return isOwner || leads || !!chatRoom?.currentUserIsManager;
}
