import { registry } from '#/base/controller';
import { followLink } from '#/features/links/follow';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { RoomController } from '../room_controller';

/** Opens the user card. */
export const toCardOf = (user: UserInfo | undefined, room: RoomInfo | undefined) =>
  user && room && (() => showUserModal(user, room));

export const openLink = (uri: string | undefined, roomInfo?: RoomInfo) => followLink(uri, { roomInfo });

export const roomOf = ({ roomId }: RoomInfo) => registry.find(RoomController, roomId);
