import { linear, radial } from './drawing';
import { ORANGE, PINK, star, VIOLET } from './picture';
import type { Actor, MovieSource } from './svga';

const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';
const heart = (from: string, to: string) =>
  `<defs>${linear('heart', [from, to])}</defs><path fill="url(#heart)" d="${HEART}"/><ellipse cx="17" cy="16" rx="7" ry="5" fill="#fff" opacity=".45" transform="rotate(-35 17 16)"/>`;

const COLOURS = [
  ['#ffb0c8', PINK],
  ['#ffd08a', ORANGE],
  ['#c6b5ff', VIOLET],
] as const;

/** Hearts rise behind two who have found each other, each on a way of its own. */
const rising = Array.from({ length: 12 }, (_, i): Actor => {
  const [from, to] = COLOURS[i % COLOURS.length] ?? COLOURS[0];
  const x = 56 + ((i * 149) % 388);
  return {
    body: heart(from, to),
    width: 64,
    height: 60,
    dots: 1,
    at: (t) => {
      const age = (t + i / 12) % 1;
      return {
        x: x + 12 * Math.sin(2 * Math.PI * age + i),
        y: 172 - 150 * age,
        scale: (0.16 + (i % 4) * 0.06) * Math.min(1, age * 6),
        alpha: Math.min(1, age * 5, (1 - age) * 2.5),
        turn: 14 * Math.sin(2 * Math.PI * (age + i / 5)),
      };
    },
  };
});

export const matchSucceed: MovieSource = {
  width: 500,
  height: 180,
  seconds: 3,
  fps: 30,
  actors: [
    {
      body: `<defs>${radial('light', ['#ff9fbd/.55', '#ff9fbd/0'])}</defs><circle cx="90" cy="90" r="90" fill="url(#light)"/>`,
      width: 180,
      height: 180,
      dots: 1,
      at: (t) => ({ x: 250, y: 90, scale: 0.92 + 0.08 * Math.sin(2 * Math.PI * t) }),
    },
    ...rising,
    ...[
      [150, 40],
      [352, 52],
      [128, 128],
      [378, 132],
    ].map(
      ([x = 0, y = 0], i): Actor => ({
        body: star(12, 12, 12, '#ffffff'),
        width: 24,
        height: 24,
        at: (t) => {
          const glint = Math.max(0, Math.sin(2 * Math.PI * (t + i / 4)));
          return { x, y, scale: glint, alpha: glint };
        },
      }),
    ),
  ],
};
