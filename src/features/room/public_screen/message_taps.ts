import { registry } from '#/base/controller';
import { followLink } from '#/features/links/follow';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { RoomController } from '../room_controller';

/** What a tap on somebody does. */
export const toCardOf = (user: UserInfo | undefined, room: RoomInfo | undefined) =>
  user && room && (() => showUserModal(user, room));

/** A link of the house: of what others say in rooms, links are taken away before. */
export const openLink = (uri: string | undefined, roomInfo?: RoomInfo) => followLink(uri, { roomInfo });

export const roomOf = ({ roomId }: RoomInfo) => registry.find(RoomController, roomId);
