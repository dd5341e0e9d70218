import { existsSync, readFileSync } from 'node:fs';
import type { Person } from '../world/person';

export const FOLDER = 'sandbox/cast/loops';
/** Milliseconds of one sound packet. Every second one comes with a picture. */
export const TICK = 40;
export const PER_PICTURE = 2;

/** The short film of a sample person, encoded for sending. */
export interface Loop {
  pictures: Buffer[];
  sounds: Buffer[];
}

const loops = new Map<string, Loop>();

/** The film of the person whom `actorFor` names. */
export function loopOf(actor: string): Loop {
  const loop = loops.get(actor) ?? {
    pictures: readIvf(`${FOLDER}/${actor}.ivf`),
    sounds: readOgg(`${FOLDER}/${actor}.ogg`),
  };
  loops.set(actor, loop);
  return loop;
}

/** The sample person whose film stands for a user: the same person or, for registered users, one of the same gender. */
export function actorFor(uid: number, people: ReadonlyMap<number, Person>): string {
  if (hasLoop(uid)) return String(uid);
  const gender = people.get(uid)?.gender || 1;
  const alike = [...people.values()].filter((person) => person.gender === gender && hasLoop(person.id));
  return String(alike[uid % alike.length]?.id);
}

const hasLoop = (id: number) => existsSync(`${FOLDER}/${id}.ivf`);

/** The frames of an IVF file: a header of 32 bytes, then length, time and data of each. */
function readIvf(file: string): Buffer[] {
  const bytes = readFileSync(file);
  const frames: Buffer[] = [];
  for (let at = 32; at < bytes.length; ) {
    const end = at + 12 + bytes.readUInt32LE(at);
    frames.push(bytes.subarray(at + 12, end));
    at = end;
  }
  return frames;
}

/** The packets of an Ogg file with one packet a page; the first two are headers. */
function readOgg(file: string): Buffer[] {
  const bytes = readFileSync(file);
  const packets: Buffer[] = [];
  for (let at = 0; at < bytes.length; ) {
    const start = at + 27 + bytes.readUInt8(at + 26);
    const length = bytes.subarray(at + 27, start).reduce((sum, part) => sum + part, 0);
    packets.push(bytes.subarray(start, start + length));
    at = start + length;
  }
  return packets.slice(2);
}
