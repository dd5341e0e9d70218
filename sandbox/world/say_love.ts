import type { Gift } from './gifts';
import { Ctrl, tellRoom } from './room_messages';
import type { Room } from './rooms';
import type { World } from './world';

/** Diamonds in gifts for the woman until she and the man on the mic follow each other. */
const TOTAL = 99;
const [WOMAN, MAN] = [1, 2];
const [GROWS, DONE] = [2, 3];

/** The progress of the two guests on the mic of a live room. It restarts when one of them changes. */
export function sayLoveOf({ presents, rooms }: World, room: Room) {
  const [woman = 0, man = 0] = [room.seats.get(WOMAN), room.seats.get(MAN)];
  if (room.kind !== 'LIVE' || !woman || !man) return;
  const since = Math.max(...[woman, man].map((uid) => rooms.turns.time(uid, room.owner)));
  const got = presents.givers(woman, since).reduce((sum, { diamond }) => sum + diamond, 0);
  return {
    got,
    state: { liveid: room.liveId, intimate: Math.min(got, TOTAL), total: TOTAL, success: got < TOTAL ? 0 : 1 },
  };
}

/** Tells a room of the progress by a gift. At the end the two follow each other. */
export function tellSayLove(world: World, to: number, { price }: Gift, num: number) {
  const room = world.rooms.with(to);
  const man = room?.seats.get(MAN);
  if (!room || !man || room.seats.get(WOMAN) !== to) return;
  const love = sayLoveOf(world, room);
  if (!love || love.got - price * num >= TOTAL) return;
  const { state } = love;
  tellRoom(world, room, Ctrl.SayLove, { type: state.success ? DONE : GROWS, data: state });
  if (!state.success || world.blocks.has(to, man) || world.blocks.has(man, to)) return;
  world.follows.set(man, to);
  world.follows.set(to, man);
}
