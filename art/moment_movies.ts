import { icon, PINK } from './picture';
import type { Actor, MovieSource } from './svga';

const SPARKS = ['#ff9fbd', '#ffc46b', '#b79cf5'];

/** A heart fills, springs up and throws sparks. `outline` is what it was before. */
const liked = (outline: string): MovieSource => ({
  width: 40,
  height: 40,
  fps: 30,
  seconds: 0.7,
  actors: [
    {
      body: icon('heart', 21, outline),
      width: 21,
      height: 21,
      at: (t) => ({ x: 20, y: 20, scale: 1 - 0.5 * t, alpha: t < 0.14 ? 1 : 0 }),
    },
    ...Array.from({ length: 9 }, (_, i): Actor => {
      const angle = (i / 9) * 2 * Math.PI;
      return {
        body: `<circle cx="2" cy="2" r="2" fill="${SPARKS[i % 3]}"/>`,
        width: 4,
        height: 4,
        at: (t) => {
          const way = 1 - (1 - Math.min(1, Math.max(0, (t - 0.2) / 0.7))) ** 3;
          const reach = 9 + 9 * way;
          return {
            x: 20 + reach * Math.cos(angle),
            y: 20 + reach * Math.sin(angle),
            scale: 1.1 - way * 0.8,
            alpha: t < 0.2 ? 0 : 1 - way ** 3,
          };
        },
      };
    }),
    {
      body: icon('heart-fill', 21, PINK),
      width: 21,
      height: 21,
      // Past its size once, and back.
      at: (t) => ({ x: 20, y: 20, scale: t < 0.14 ? 0 : 1 - Math.exp(-7 * t) * Math.cos(14 * t) * 1.1 }),
    },
  ],
});

export const momentMovies: Record<string, MovieSource> = {
  dynamic_like: liked('#8d8798'),
  dynamic_like_white: liked('#ffffff'),
};
