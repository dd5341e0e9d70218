import { baseRecord } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { type Room, seatOf } from './rooms';
import type { World } from './world';

/** The givers of a user's gifts in this broadcast, the most generous first, and their total. */
export function liveRankOf(world: World, room: Room | undefined, uid: number, since = room?.startedAt) {
  const givers = world.presents.givers(uid, since);
  const guards = givers.flatMap(({ uid: giver, diamond }) => {
    const person = world.people.get(giver);
    return person ? [{ ...baseRecord(world, person), uid: giver, diamond, is_angel_guard: 0 }] : [];
  });
  return { total: givers.reduce((all, { diamond }) => all + diamond, 0), guards };
}

/** Tells a room what a user on its mic has received, and who gave the last gift. */
export function tellLiveRank(world: World, from: number, to: number) {
  const room = world.rooms.with(to);
  if (!room || room.kind === 'ANGEL' || seatOf(room, to) === undefined) return;
  const { total, guards } = liveRankOf(world, room, to);
  const guard_list = guards.filter(({ uid }) => uid === from);
  tellRoom(world, room, Ctrl.GiftRank, { rank_list: [{ uid: to, received_diamond: total, guard_list }] });
}
