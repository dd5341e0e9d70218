import { linear } from './drawing';
import { part } from './effects/stage';
import { icon, PINK, text, thing } from './picture';
import { type Gender, portrait } from './portrait';
import type { Actor, MovieSource } from './svga';

const MIDDLE = 164;
/** How far from the middle, at which angle, and how large. */
const FACES = [
  [122, -150, 0.3],
  [128, -62, 0.25],
  [112, -5, 0.34],
  [130, 52, 0.26],
  [118, 128, 0.32],
  [134, 178, 0.22],
] as const;

/** Circles of light go out from the middle, where the app puts the user's portrait, and find one after the other. */
const finding = (gender: Gender): MovieSource => ({
  width: 328,
  height: 328,
  seconds: 2,
  actors: [
    ...Array.from(
      { length: 3 },
      (_, i): Actor => ({
        body: `<circle cx="160" cy="160" r="158" fill="${PINK}" fill-opacity=".09" stroke="${PINK}" stroke-opacity=".3" stroke-width="2"/>`,
        width: 320,
        height: 320,
        at: (t) => {
          const age = (t + i / 3) % 1;
          return { x: MIDDLE, y: MIDDLE, scale: 0.25 + 0.75 * age, alpha: 1 - age };
        },
      }),
    ),
    ...FACES.map(([away, angle, size], i): Actor => {
      const turn = (angle * Math.PI) / 180;
      const [from, to] = [0.06 + i * 0.1, 0.9];
      return {
        body: portrait(`found ${i}`, gender).replace(/<svg[^>]*>|<\/svg>/g, ''),
        width: 200,
        height: 200,
        dots: 0.9,
        clip: 'M100 0A100 100 0 1 1 100 200A100 100 0 1 1 100 0Z',
        at: (t) => {
          const shown = part(t, from, from + 0.16);
          const spring = 1 - Math.exp(-5 * shown) * Math.cos(7 * shown);
          return {
            x: MIDDLE + away * Math.cos(turn),
            y: MIDDLE + away * Math.sin(turn),
            scale: size * spring * (1 - part(t, to, 1)),
            alpha: part(t, from, from + 0.04) * (1 - part(t, to, 1)),
          };
        },
      };
    }),
  ],
});

/** Where the card is that the hand moves, as the app moves it: from -1 at the left to 1 at the right. */
const swing = (t: number) => {
  const ease = (share: number) => (1 - Math.cos(Math.PI * share)) / 2;
  const there = (from: number, to: number, back: number) => ease(part(t, from, to)) - ease(part(t, to, back));
  return there(18 / 35, 1 - 5 / 35, 1) * 1.0 - there(5 / 35, 13 / 35, 18 / 35);
};

const sign = (word: string, symbol: string, from: string, to: string) =>
  `<defs>${linear('sign', [from, to], [1, 0.3])}</defs><rect width="116" height="40" rx="20" fill="url(#sign)"/>${icon(symbol, 18, '#fff', 16, 11)}${text(word, 68, 25.5, 15, '#fff', 700)}`;

/** A hand shows which way is which. */
const guide: MovieSource = {
  width: 375,
  height: 190,
  seconds: 3.5,
  fps: 30,
  actors: [
    {
      body: sign('左滑无感', 'x-bold', '#a49bb5', '#7d7391'),
      width: 116,
      height: 40,
      at: (t) => ({ x: 76, y: 34, alpha: part(-swing(t), 0.1, 0.5), scale: 0.9 + 0.1 * part(-swing(t), 0, 1) }),
    },
    {
      body: sign('右滑喜欢', 'heart-fill', '#ff8fb0', PINK),
      width: 116,
      height: 40,
      at: (t) => ({ x: 299, y: 34, alpha: part(swing(t), 0.1, 0.5), scale: 0.9 + 0.1 * part(swing(t), 0, 1) }),
    },
    {
      body: thing('backhand-index-pointing-up-light', 84),
      width: 84,
      height: 84,
      dots: 2,
      at: (t) => ({
        x: 187 + 90 * swing(t),
        y: 118 + 8 * Math.abs(swing(t)),
        turn: 14 * swing(t),
        alpha: part(t, 0, 0.06) * (1 - part(t, 0.95, 1)),
      }),
    },
  ],
};

export const marriageMovies: Record<string, MovieSource> = {
  blind_find_male: finding('f'),
  blind_find_female: finding('m'),
  blind_guide: guide,
};
