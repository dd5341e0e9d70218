import { refuse } from '../../refusal';
import { isLeader } from '../../world/auctions';
import { isShutOut, termOf } from '../../world/room_order';
import type { Room } from '../../world/rooms';
import { isAdministrator } from '../../world/supervision';
import type { Ask } from '../answers';

/** The room that a request names by its own id or by that of its broadcast. */
export const roomOf = ({ params, world }: Ask): Room =>
  running(world.rooms.get(params.text('room_id')) ?? world.rooms.live(params.text('live_id')));

export function running(room?: Room): Room {
  if (!room || room.endedAt) throw refuse(1001, '直播已结束，去看看别的房间吧');
  return room;
}

/** For requests that bring a user, by default the one who asks, into a room or to its mic. */
export function openRoomOf(ask: Ask, uid = ask.me.id): Room {
  const room = roomOf(ask);
  if (!isShutOut(ask.world, room, uid)) return room;
  if (uid !== ask.me.id) throw refuse(1003, '该用户已被移出房间，解除后才能邀请');
  throw refuse(1003, termOf(room, 'kick', uid) ? '你已被踢出该房间，请稍后再来' : '你暂时无法进入该房间');
}

/** For its host alone. */
export function ownRoomOf(ask: Ask): Room {
  const room = roomOf(ask);
  if (room.owner !== ask.me.id) throw refuse(403, '只有房主可以这样做');
  return room;
}

/** For its host, its managers, and the host of its auction. */
export function managedRoomOf(ask: Ask): Room {
  const room = roomOf(ask);
  if (!isLeader(room, ask.me.id)) throw refuse(403, '只有房主和管理员可以这样做');
  return room;
}

/** For the administrators of the app. */
export function overseenRoomOf(ask: Ask): Room {
  if (!isAdministrator(ask.me)) throw refuse(403, '没有权限');
  return roomOf(ask);
}
