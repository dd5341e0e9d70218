import { registry } from '#/base/controller';
import { RoomController } from './room_controller';

/** Leaves the room if the user closes its page before the page has entered it. */
export async function endWithPage(room: RoomController, pageCloses: Promise<unknown>) {
  await pageCloses;
  if (room.joinRoomTimestamp > 0) return;
  await room.leaveRoom();
  const { roomId } = room.roomInfo;
  if (registry.find(RoomController, roomId) === room) registry.delete(RoomController, roomId);
}
