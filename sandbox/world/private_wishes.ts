import { after } from './after';
import { Ctrl, tellRoom } from './room_messages';
import { perRoom, type Room, seatOf } from './rooms';
import type { World } from './world';

const THINKING = 3000;
/** How long a request is valid. */
export const WISH_STANDS = 30_000;
const [WOMAN, MAN] = [1, 2];

/** Who last asked for a private room, and when. */
export const wishOf = perRoom(() => ({ uid: 0, since: 0 }));

/** Handles requests to go on in a private room. Sample guests agree, sample hosts refuse. */
export function onPrivateRoomMessage(world: World, room: Room, from: number, ctrl: number) {
  const isOlder = ctrl === Ctrl.OlderPrivateAsked;
  if (!isOlder && ctrl !== Ctrl.PrivateAsked) return;
  const isOnStage = seatOf(room, from) !== undefined;
  const guests = [isOlder && room.seats.get(WOMAN), isOnStage && room.seats.get(MAN)];
  const answer = isOlder ? Ctrl.OlderPrivateAnswered : Ctrl.PrivateAnswered;
  for (const uid of [room.owner, ...guests]) {
    if (!uid || uid === from || world.life.isUser(uid)) continue;
    const code = uid === room.owner ? -1 : 0;
    after(THINKING, () => tellRoom(world, room, answer, { response_code: code }, { from: uid }));
  }
}
