import { part } from './effects/stage';
import { icon, thing } from './picture';
import type { Actor, MovieSource } from './svga';

const CLAPS = 4;

/** What flies up from the hands: where to, and at which clap. */
const SPARKS = [
  ['star-fill', '#ffd15c', -34, 0],
  ['heart-fill', '#ff7aa2', 30, 0],
  ['music-note-fill', '#a58bff', -18, 1],
  ['star-fill', '#ffffff', 22, 1],
  ['heart-fill', '#ff3f74', -30, 2],
  ['music-note-fill', '#ffd15c', 34, 2],
] as const;

/** Hands that clap for a singer. They come and go with a bounce. */
export const applause: MovieSource = {
  width: 100,
  height: 100,
  fps: 30,
  seconds: 1.6,
  actors: [
    ...SPARKS.map(([name, colour, reach, clap], i): Actor => {
      const start = 0.1 + clap / (CLAPS + 1);
      return {
        body: icon(name, 16, colour),
        width: 16,
        height: 16,
        at: (t) => {
          const age = part(t, start, start + 0.42);
          const flown = 1 - (1 - age) ** 2;
          return {
            x: 50 + reach * flown,
            y: 62 - (44 + 6 * (i % 3)) * flown,
            scale: 0.5 + 0.6 * flown,
            turn: reach * age,
            alpha: age > 0 && age < 1 ? Math.min(1, 3 * (1 - age)) : 0,
          };
        },
      };
    }),
    {
      body: thing('clapping-hands', 54),
      width: 54,
      height: 54,
      at: (t) => {
        const shown = part(t, 0, 0.1) * (1 - part(t, 0.92, 1));
        const beat = Math.abs(Math.sin(t * CLAPS * Math.PI));
        return {
          x: 50,
          y: 70 - 4 * beat,
          scale: shown * (0.88 + 0.16 * beat),
          turn: 7 * Math.sin(t * CLAPS * Math.PI),
        };
      },
    },
  ],
};
