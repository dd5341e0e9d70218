import { after } from './after';
import { applicantsOf, queue } from './applicants';
import { auctionOf, isBound, type Role, tellAuction } from './auctions';
import { refundUnusedTurn } from './mic';
import type { Person } from './person';
import { userRecord } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { isIn, type Room } from './rooms';
import type { World } from './world';

/** Time for the user's app to leave by itself. */
const GOODBYE = 2000;

/** Removes a user from a room. `until`: the end of the ban, in milliseconds. */
export function removeFromRoom(world: World, room: Room, person: Person, until: number) {
  const extra = { kick_user: userRecord(world, person), kick_end_time: Math.floor(until / 1000) };
  tellRoom(world, room, Ctrl.KickedOut, extra);
  if (applicantsOf(room).has(person.id)) queue(world, room, person.id, false);
  giveUpSeats(world, room, person.id);
  after(GOODBYE, () => {
    if (world.isOpenTo(room.id, person.id)) return;
    world.streaming.kick(room.id, String(person.id));
    if (world.messages.expel(person.id, room.id)) tellRoom(world, room, Ctrl.Leave, {}, { from: person.id });
  });
}

function giveUpSeats(world: World, room: Room, uid: number) {
  refundUnusedTurn(room, uid);
  if (isIn(room, uid)) world.rooms.leave(uid);
  if (room.kind !== 'ROOMPLAY') return;
  const { roles } = auctionOf(room);
  const role = (Object.keys(roles) as Role[]).find((one) => roles[one] === uid);
  if (!role || isBound(room, uid)) return;
  delete roles[role];
  tellAuction(world, room, 'all');
}
