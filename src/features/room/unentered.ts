import { registry } from '#/base/controller';
import { RoomController } from './room_controller';

/** Ends a room of the user's own that he doesn't enter. */
export async function closeUnentered(room: RoomController) {
  const { roomId } = room.roomInfo;
  registry.put(room, roomId);
  await room.actionAgent.closeMorvaRoom();
  registry.delete(RoomController, roomId);
}

/** A page that the user closes before it has loaded can't take him out of a room into which he was let for it. */
export async function endWithPage(room: RoomController, pageCloses: Promise<unknown>) {
  await pageCloses;
  if (room.joinRoomTimestamp > 0) return;
  await room.leaveRoom();
  if (registry.find(RoomController, room.roomInfo.roomId) === room)
    registry.delete(RoomController, room.roomInfo.roomId);
}
