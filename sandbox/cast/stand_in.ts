import { readFileSync } from 'node:fs';
import { parse } from 'node:path';
import { portrait } from '../../art/portrait';
import { Answer, type Server } from '../server';
import type { World } from '../world/world';
import { actorFor, FOLDER } from './loop';
import { SONGS } from './songs';

/** Serves video and sound for browsers without camera or microphone: the user's speaking portrait, and songs. */
export function serveStandIns(server: Server, { people }: World) {
  const genderOf = (id: string) => people.get(Number(id))?.gender ?? 0;

  server.handle('/sandbox/face/', ({ path, query }) => {
    const id = idIn(path);
    const pose = { mouth: Number(query.get('mouth')), blink: query.has('blink') };
    return new Answer(portrait(id, genderOf(id) === 2 ? 'm' : 'f', pose), 'image/svg+xml');
  });

  server.handle('/sandbox/voice/', ({ path }) => {
    const actor = actorFor(Number(idIn(path)), people);
    return new Answer(readFileSync(`${FOLDER}/${actor}.ogg`), 'audio/ogg');
  });

  server.handle('/sandbox/song/', ({ path }) => {
    const song = SONGS.find(({ name }) => name === parse(path).name);
    return song
      ? new Answer(readFileSync(`sandbox/cast/songs/${song.name}.mp4`), 'video/mp4')
      : new Answer('', undefined, 404);
  });
}

const idIn = (path: string) => path.match(/(\d+)\.\w+$/)?.[1] ?? '0';
