import { after } from './after';
import { applicantsOf } from './applicants';
import { choiceOf } from './karaoke_choices';
import { songRecord, songsOf } from './ktv_queue';
import { userRecords } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { adminsOf, isManager } from './room_order';
import { guestSeats, isIn, perRoom, type Room } from './rooms';
import type { World } from './world';

export function chatRecord(world: World, room: Room) {
  const seats = [0, ...guestSeats(room)];
  const [song] = songsOf(room).queue;
  return {
    live_id: room.liveId,
    host_list: userRecords(world, adminsOf(room)),
    slots: Object.fromEntries(seats.map((seat) => [seat, userRecords(world, [room.seats.get(seat) ?? 0])[0] ?? null])),
    game_type: room.game,
    ...choiceOf(room),
    next_song_info: song && songRecord(world, room, song),
  };
}

/** Parts of a chat room that can change, in the order of their message types. */
const CHANGES = ['all', 'slots', 'hosts', 'reload', 'next_song', 'topic', 'background', 'song_chosen'] as const;

export function tellChatRoom(world: World, room: Room, change: (typeof CHANGES)[number]) {
  if (room.kind !== 'ROOMCHAT') return;
  tellRoom(world, room, Ctrl.ChatRoom, { type: CHANGES.indexOf(change), data: chatRecord(world, room) });
}

/** Users whom a manager has invited to the mic. */
export const invitedOf = perRoom(() => new Set<number>());

/** Managers, invited users who accept, and applicants whom a manager accepts. */
export const mayBeSeated = (room: Room, uid: number, by: number) =>
  isManager(room, uid) || (uid === by ? invitedOf(room) : applicantsOf(room)).has(uid);

/** Time to come back after a lost connection or a restart of the app, in milliseconds. */
const RETURN = 30_000;

/** Frees the slot of a user whose app has gone without saying so. */
export function freeSlotUnlessBack(world: World, roomId: string, uid: number) {
  const { actors } = world.rooms;
  after(RETURN, () => {
    const room = world.rooms.get(roomId);
    const isBack = world.streaming.usersOf(roomId).some(({ userId }) => userId === String(uid));
    if (room?.kind !== 'ROOMCHAT' || isBack || actors.has(uid)) return;
    if (isIn(room, uid)) world.rooms.leave(uid);
  });
}
