import { linear } from './drawing';
import { giftBox, nobleSign, saleTag } from './pictures/gifts';
import type { Actor, MovieSource } from './svga';

const part = (t: number, from: number, to: number) => Math.min(1, Math.max(0, (t - from) / (to - from)));
const HEART = 'M10 17.8C2.5 11.9.6 8.8.6 5.6A4.7 4.7 0 0 1 10 3.7 4.7 4.7 0 0 1 19.4 5.6C19.4 8.8 17.5 11.9 10 17.8Z';

/** Shivers with what is in it, until the lid jumps and hearts come out. */
const box: MovieSource = (() => {
  const [middle, scale] = [18.75, 0.65];
  /** Twice in a turn: the second time the lid gives way. */
  const shiver = (t: number) =>
    [0.05, 0.3].reduce((turn, from) => {
      const age = part(t, from, from + 0.15);
      return turn + 7 * Math.sin(age * 6 * Math.PI) * Math.sin(age * Math.PI);
    }, 0);
  const jump = (t: number) => Math.sin(Math.PI * part(t, 0.45, 0.85)) ** 0.6;
  const heart = (colours: string[], start: number, aside: number): Actor => ({
    body: `<defs>${linear('heart', colours)}</defs><path d="${HEART}" fill="url(#heart)"/>`,
    width: 20,
    height: 18,
    at: (t) => {
      const age = part(t, start, start + 0.32);
      if (age <= 0 || age >= 1) return { x: 0, y: 0, alpha: 0 };
      return {
        x: middle + aside * Math.sin(age * 2),
        y: 18 - 15 * age,
        scale: 0.42 * Math.min(1, age * 4),
        turn: aside * 3 * age,
        alpha: Math.min(1, (1 - age) * 3),
      };
    },
  });
  return {
    width: 37.5,
    height: 37.5,
    seconds: 4,
    actors: [
      { body: giftBox.body, width: 40, height: 40, at: (t) => ({ x: middle, y: 18, scale, turn: shiver(t) }) },
      heart(['#ffd0de', '#ff5c8a'], 0.47, -8),
      heart(['#fff0c4', '#ffb93f'], 0.53, 7),
      heart(['#e3d6ff', '#9a7bff'], 0.6, -2),
      {
        body: giftBox.lid,
        width: 40,
        height: 40,
        at: (t) => ({ x: middle + 4 * jump(t), y: 18 - 6 * jump(t), scale, turn: shiver(t) + 20 * jump(t) }),
      },
    ],
  };
})();

/** While something in it has a reduced price. */
export const saleBox: MovieSource = {
  ...box,
  actors: [
    ...box.actors,
    {
      body: saleTag,
      width: 18,
      height: 13,
      at: (t) => ({ x: 27, y: 8, scale: 1 + 0.12 * Math.sin(t * 8 * Math.PI), turn: 8 }),
    },
  ],
};

/** A shine passes over it now and then. */
const noble: MovieSource = {
  width: 55,
  height: 22,
  seconds: 2.8,
  actors: [
    { body: nobleSign, width: 55, height: 22, at: () => ({ x: 27.5, y: 11 }) },
    {
      body: `<defs>${linear('shine', ['#ffffff/0', '#ffffff/.8', '#ffffff/0'], [1, 0])}</defs><path d="M8 0H16L8 20H0Z" fill="url(#shine)"/>`,
      width: 16,
      height: 20,
      at: (t) => ({ x: 8 + 39 * part(t, 0.1, 0.35), y: 11, alpha: Math.sin(Math.PI * part(t, 0.1, 0.35)) }),
    },
  ],
};

/** What moves around the gifts of a room. */
export const giftMovies: Record<string, MovieSource> = { gift_box: box, gift_wrap_noble: noble };
