import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Whether the current user may mute `user`, take them off the mic and kick them out. */
export function mayKickOut({ isOwner, chatRoom }: RoomController, user: UserInfo | undefined): boolean {
  if (!user || isMe(user.id)) return false;
  return isOwner || !!chatRoom?.handleCheckCurrentUserHasAuthority(user);
}

/** Whether the current user manages the room: its owner, a manager of a chat room, or the host of an auction. */
export function keepsOrder({ isOwner, chatRoom, auction }: RoomController): boolean {
  const me = Dadavav.instance.currentLogonUser?.id;
  const leads = !!auction?.checkUserIsHost(me) && auction.checkUserIsHostList(me);
  return isOwner || leads || !!chatRoom?.currentUserIsManager;
}
