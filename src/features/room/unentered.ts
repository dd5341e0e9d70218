import { registry } from '#/base/controller';
import { RoomController } from './room_controller';

/** Ends a room of the user's own that he doesn't enter. The next one may have the same id, and its own controller. */
export async function closeUnentered(room: RoomController) {
  registry.put(room, room.roomInfo.roomId); // who ends it proves by its token that it is his
  const closing = room.actionAgent.closeMorvaRoom();
  letGo(room);
  await closing;
}

/** A page that the user closes before it has loaded can't take him out of a room into which he was let for it. */
export async function endWithPage(room: RoomController, pageCloses: Promise<unknown>) {
  await pageCloses;
  if (room.joinRoomTimestamp > 0) return;
  await room.leaveRoom();
  letGo(room);
}

function letGo(room: RoomController) {
  const { roomId } = room.roomInfo;
  if (registry.find(RoomController, roomId) === room) registry.delete(RoomController, roomId);
}
