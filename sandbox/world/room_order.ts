import { perRoom, type Room } from './rooms';
import type { World } from './world';

/** The administrators of a room. */
export const adminsOf = perRoom(() => new Set<number>());

export const isManager = (room: Room, uid: number) => room.owner === uid || adminsOf(room).has(uid);

/** Muted users can't write in a room, kicked ones can't enter it. */
export type Ban = 'mute' | 'kick';

/** In milliseconds since 1970. */
export interface Term {
  start: number;
  end: number;
}

const termsOf = perRoom(() => ({ mute: new Map<number, Term>(), kick: new Map<number, Term>() }));

export function ban(room: Room, kind: Ban, uid: number, ms: number): Term {
  const term = { start: Date.now(), end: Date.now() + ms };
  termsOf(room)[kind].set(uid, term);
  return term;
}

export const pardon = (room: Room, kind: Ban, uid: number) => termsOf(room)[kind].delete(uid);

/** The users who are banned now, the latest first. */
export const banned = (room: Room, kind: Ban): [uid: number, term: Term][] =>
  [...termsOf(room)[kind]].filter(([, { end }]) => end > Date.now()).reverse();

export const termOf = (room: Room, kind: Ban, uid: number): Term | undefined =>
  banned(room, kind).find(([id]) => id === uid)?.[1];

/** A host's next room keeps the administrators and bans of the last one. */
export function takeOrderFrom(last: Room, room: Room) {
  for (const uid of adminsOf(last)) adminsOf(room).add(uid);
  for (const kind of ['mute', 'kick'] as const)
    for (const [uid, term] of termsOf(last)[kind]) termsOf(room)[kind].set(uid, term);
}

/** The highest rank of the nobility. It can enter rooms of hosts who have blocked it. */
const KING = 32;

/** Whether a user was removed from a room, or is blocked by its host. */
export const isShutOut = ({ blocks, people }: World, room: Room, uid: number) =>
  termOf(room, 'kick', uid) !== undefined ||
  (blocks.has(room.owner, uid) && people.get(uid)?.noble_info?.noble !== KING);
