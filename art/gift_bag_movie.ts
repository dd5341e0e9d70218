import { linear } from './drawing';
import { part } from './effects/stage';
import { pouch } from './pictures/new_users';
import type { Actor, MovieSource } from './svga';

const [MIDDLE, SCALE] = [18.75, 0.65];

/** It swings while something in it wants out, */
const swing = (t: number) => 9 * Math.sin(part(t, 0.05, 0.45) * 6 * Math.PI) * Math.sin(part(t, 0.05, 0.45) * Math.PI);
/** and opens for a moment. */
const opening = (t: number) => Math.sin(Math.PI * part(t, 0.42, 0.9)) ** 0.6;

const coin = (start: number, aside: number): Actor => ({
  body: `<defs>${linear('coin', ['#fff3c9', '#ffb52e'])}</defs><circle cx="5" cy="5" r="4.500" fill="url(#coin)"/><circle cx="5" cy="5" r="2.800" fill="none" stroke="#e08a00" stroke-opacity=".6" stroke-width=".8"/>`,
  width: 10,
  height: 10,
  at: (t) => {
    const age = part(t, start, start + 0.36);
    if (age <= 0 || age >= 1) return { x: 0, y: 0, alpha: 0 };
    return {
      x: MIDDLE + aside * age,
      y: 15 - 34 * age * (1 - age) - 2 * age,
      scale: 0.75,
      alpha: Math.min(1, (1 - age) * 3),
    };
  },
});

export const giftBag: MovieSource = {
  width: 37.5,
  height: 37.5,
  seconds: 2,
  actors: [
    coin(0.44, -11),
    coin(0.5, 10),
    coin(0.56, -3),
    { body: pouch.body, width: 40, height: 40, at: (t) => ({ x: MIDDLE, y: 17.5, scale: SCALE, turn: swing(t) }) },
    {
      body: pouch.neck,
      width: 40,
      height: 40,
      at: (t) => ({
        x: MIDDLE,
        y: 17.5 - 2 * opening(t),
        scaleX: SCALE * (1 + 0.16 * opening(t)),
        scaleY: SCALE,
        turn: swing(t),
      }),
    },
  ],
};
