import { radial } from './drawing';
import { heartAt, part } from './effects/stage';
import { icon, thing } from './picture';
import type { Actor, MovieSource } from './svga';

const [SIZE, GIFTS, SECONDS] = [225, 18, 3.4];
/** Of the whole: until when the heart is drawn, and when it leaves. */
const [DRAWN, LEAVES] = [0.68, 0.88];

/** From the notch at the top, around and back. */
const placeAt = (share: number) => {
  const [x, y] = heartAt(share);
  return { x: SIZE / 2 + 74 * x, y: 112 + 74 * y };
};
const rose = thing('red-heart', 34);
const gone = (t: number) => 1 - part(t, LEAVES, 0.98);

const gift = (i: number): Actor => ({
  body: rose,
  width: 34,
  height: 34,
  at: (t) => {
    const age = part(t, (i / GIFTS) * DRAWN, (i / GIFTS) * DRAWN + 0.07);
    const size = age * (1 + 0.5 * Math.sin(age * Math.PI));
    const beat = 0.12 * Math.sin(Math.PI * part(t, DRAWN + 0.03, DRAWN + 0.14));
    return { ...placeAt(i / GIFTS), scale: size * (1 + beat) * (1 + 0.2 * (1 - gone(t))), alpha: age ? gone(t) : 0 };
  },
});

/** A finger draws a heart of gifts. */
export const drawAHeart: MovieSource = {
  width: SIZE,
  height: SIZE,
  seconds: SECONDS,
  fps: 30,
  actors: [
    ...Array.from({ length: GIFTS }, (_, i) => gift(i)),
    {
      body: `<defs>${radial('touch', ['#ffffff/.9', '#ffd0e0/.5', '#ff8fb0/0'])}</defs><circle cx="22" cy="22" r="22" fill="url(#touch)"/>`,
      width: 44,
      height: 44,
      at: (t) => ({ ...placeAt(part(t, 0, DRAWN)), alpha: 1 - part(t, DRAWN, DRAWN + 0.05) }),
    },
    {
      body: `<g transform="translate(1.5 2)" opacity=".35">${icon('hand-pointing-fill', 52, '#3a1030')}</g>${icon('hand-pointing-fill', 52, '#ffffff')}`,
      width: 56,
      height: 56,
      at: (t) => {
        const { x, y } = placeAt(part(t, 0, DRAWN));
        return { x: x + 5, y: y + 25, alpha: part(t, 0, 0.03) * (1 - part(t, DRAWN + 0.02, DRAWN + 0.1)) };
      },
    },
  ],
};
