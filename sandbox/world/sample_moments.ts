import { readFileSync } from 'node:fs';
import type { Dice } from './dice';

interface SampleComment {
  nick: string;
  text: string;
}

interface SampleMoment {
  nick: string;
  topics: number[];
  /** What is drawn, as `art/scene.ts` names it. */
  pictures: string[];
  text: string;
  comments: SampleComment[];
}

/**
 * What people have posted, the newest first. The file lists authors with their moments: topic, pictures and text, and
 * the comments below.
 */
export function sampleMoments(dice: Dice): SampleMoment[] {
  const authors: SampleMoment[][] = [];
  let nick = '';
  for (const line of readFileSync('sandbox/world/moments.txt', 'utf8').split('\n')) {
    const [, topic, pictures = '', text = ''] = /^(\d*) \| (.*?) ?\| (.*)$/.exec(line) ?? [];
    const [, from = '', words = ''] = /^ {2}(.*?)：(.*)$/.exec(line) ?? [];
    if (topic !== undefined)
      authors.at(-1)?.push({
        nick,
        topics: topic ? [Number(topic)] : [],
        pictures: pictures.split(' ').filter(Boolean),
        text,
        comments: [],
      });
    else if (words) authors.at(-1)?.at(-1)?.comments.push({ nick: from, text: words });
    else if (line) {
      nick = line;
      authors.push([]);
    }
  }
  // Nobody posts twice before most others have posted once.
  const rounds = Math.max(...authors.map((moments) => moments.length));
  return Array.from({ length: rounds }, (_, round) =>
    dice.some(
      authors.flatMap((moments) => moments[round] ?? []),
      authors.length,
    ),
  ).flat();
}

export const pictureOf = (name: string, seed: string) => `/sandbox/scene/${name}~${seed}.png`;
