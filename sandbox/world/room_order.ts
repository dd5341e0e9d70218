import { perRoom, type Room } from './rooms';
import type { World } from './world';

/** Who keeps order in a room beside its host. */
export const adminsOf = perRoom(() => new Set<number>());

export const isManager = (room: Room, uid: number) => room.owner === uid || adminsOf(room).has(uid);

/** What a room can withhold from somebody: to speak, or to be there. */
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

/** Whoever is banned now, the latest first. */
export const banned = (room: Room, kind: Ban): [uid: number, term: Term][] =>
  [...termsOf(room)[kind]].filter(([, { end }]) => end > Date.now()).reverse();

export const termOf = (room: Room, kind: Ban, uid: number): Term | undefined =>
  banned(room, kind).find(([id]) => id === uid)?.[1];

/** A host's next room has the same people to keep order, and withholds as much from others as the last one did. */
export function takeOrderFrom(last: Room, room: Room) {
  for (const uid of adminsOf(last)) adminsOf(room).add(uid);
  for (const kind of ['mute', 'kick'] as const)
    for (const [uid, term] of termsOf(last)[kind]) termsOf(room)[kind].set(uid, term);
}

/** The highest of all nobles. Whoever blocks one only doesn't hear from him. */
const KING = 32;

/** Whom the room has thrown out, or its host has on his black list. Every way in asks this. */
export const isShutOut = ({ blocks, people }: World, room: Room, uid: number) =>
  termOf(room, 'kick', uid) !== undefined ||
  (blocks.has(room.owner, uid) && people.get(uid)?.noble_info?.noble !== KING);
