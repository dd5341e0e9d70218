import { userRecords } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { perRoom, type Room } from './rooms';
import type { World } from './world';

/** The users who wait for a seat in an auction or chat room, in order. */
export const applicantsOf = perRoom(() => new Set<number>());

export function queue(world: World, room: Room, uid: number, isNew: boolean) {
  if (isNew) applicantsOf(room).add(uid);
  else applicantsOf(room).delete(uid);
  tellRoom(world, room, Ctrl.Applicants, { state: isNew ? 1 : 2, users: userRecords(world, [uid]) });
}
