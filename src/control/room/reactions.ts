import { settings } from '#/config/settings';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { parseRoomScene } from '#/model/room_scene';
import type { RoomController } from './room_controller';

type Reaction = (room: RoomController, message: RoomMessageCtrl) => unknown;

/** Nobody else may say so. */
const byHost =
  (react: Reaction): Reaction =>
  (room, message) =>
    [room.roomInfo.creatorId, settings.officialAccount].includes(message.sender.id) && react(room, message);

/** What a room does when somebody says so who is in it, a line for each kind of control message. */
export const reactions: Partial<Record<Kind, Reaction>> = {
  [Kind.leaveChatRoom]: (room, { sender }) => room.onUserLeaveRoom(sender),
  [Kind.changeLiveRoomInfo]: byHost((room, { sender, extraMap = {} }) => room.onChangeLiveRoomInfo(sender, extraMap)),
  [Kind.changeRoomScene]: byHost((room, { extraMap = {} }) =>
    room.onChangeRoomScene(parseRoomScene(extraMap.scene ?? 0)),
  ),
  [Kind.changeChatRoomInfo]: byHost((room, { extraMap = {} }) => room.handleUpdateChatRoomInfo(extraMap)),
};
