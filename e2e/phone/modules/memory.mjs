import { existsSync, readFileSync, writeFileSync } from 'node:fs';

/** What a phone remembers beside its files while the app isn't running. */
const file = `${process.env.DISK}/memory.json`;
const all = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
process.on('exit', () => writeFileSync(file, JSON.stringify(all)));

/** Values by key, of one kind. */
export function memoryOf(kind) {
  all[kind] ??= {};
  return all[kind];
}

/** `isFull`: nothing more can be stored. */
export const disk = memoryOf('disk');
