import { refuse } from '../../refusal';
import { isManager } from '../../world/room_order';
import type { Room } from '../../world/rooms';
import type { Ask } from '../answers';

/** The room that a request names by its own id or by that of its broadcast. */
export const roomOf = ({ params, world }: Ask): Room =>
  running(world.rooms.get(params.text('room_id')) ?? world.rooms.live(params.text('live_id')));

export function running(room?: Room): Room {
  if (!room || room.endedAt) throw refuse(1001, '直播已结束，去看看别的房间吧');
  return room;
}

/** For requests of its host alone. */
export function ownRoomOf(ask: Ask): Room {
  const room = roomOf(ask);
  if (room.owner !== ask.me.id) throw refuse(403, '只有房主可以这样做');
  return room;
}

/** For its host and whoever manages it. */
export function managedRoomOf(ask: Ask): Room {
  const room = roomOf(ask);
  if (!isManager(room, ask.me.id)) throw refuse(403, '只有房主和管理员可以这样做');
  return room;
}
