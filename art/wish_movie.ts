import { linear, radial, times } from './drawing';
import { during, ease, glint, glow, HIDDEN, part, rays } from './effects/stage';
import { portrait } from './portrait';
import type { Actor, MovieSource, Pose } from './svga';

const SECONDS = 3.6;
const [MIDDLE, HEIGHT] = [187.5, 268];
const FACE = 144;

/** Told in seconds. */
const along = (pose: (now: number) => Pose) => (t: number) => pose(t * SECONDS);

const FRAME = `<defs>${linear('gold', ['#fff3c4', '#ffc24d', '#e98a1f', '#ffe08a'], [1, 1])}${linear('inside', ['#ff9fc4', '#ff4f86'], [0, 1])}${radial('gem', ['#fff', '#ffd1e2', '#ff4f86'])}</defs><circle cx="90" cy="90" r="84" fill="url(#gold)"/><circle cx="90" cy="90" r="77" fill="url(#inside)"/><circle cx="90" cy="90" r="73.5" fill="#fff"/>${times(12, (i) => `<circle cx="90" cy="9.5" r="2.4" fill="url(#gem)" transform="rotate(${i * 30 + 15} 90 90)"/>`)}`;
const STAR = `<defs>${linear('star', ['#fff6cf', '#ffcf5a', '#ff9a2e'], [0.3, 1])}${radial('shine', ['#fff/.95', '#fff/0'])}</defs><path d="M36 5l8.600 18.800 20.400 2.400-15.200 14 4.200 20.300L36 50.200 18 60.500l4.200-20.300L7 26.200l20.400-2.400z" fill="url(#star)" stroke="#fff" stroke-width="2.500" stroke-linejoin="round"/><ellipse cx="28" cy="26" rx="8" ry="5" fill="url(#shine)" transform="rotate(-28 28 26)"/>`;
const RIBBON = `<defs>${linear('ribbon', ['#ff8fb8', '#ff3f7c', '#d81f63'], [0, 1])}${linear('tail', ['#c4165a', '#8f0f47'], [0, 1])}${linear('edge', ['#ffe9a8', '#ffb93d', '#ffe9a8'], [1, 0])}</defs><path d="M8 22h44v44H8l13-22z" fill="url(#tail)"/><path d="M292 22h-44v44h44l-13-22z" fill="url(#tail)"/><path d="M30 8Q150 24 270 8V56Q150 72 30 56z" fill="url(#ribbon)"/><path d="M31 12Q150 28 269 12M31 52Q150 68 269 52" fill="none" stroke="url(#edge)" stroke-width="1.600"/>`;

/** Comes up and stays until all go together. */
const stay = (now: number, from: number) => during(now, from, SECONDS - 0.05, 0.3);
const hop = (now: number, from: number) => ease.over(part(now, from, from + 0.5), 2);

const light = (turn: number, strength: number): Actor => ({
  ...rays(`wish ${turn}`, 440, '#ffd98a'),
  at: along((now) => ({
    x: MIDDLE,
    y: HEIGHT,
    turn: now * turn,
    scale: 0.4 + 0.6 * ease.out(part(now, 0.1, 0.9)),
    alpha: strength * stay(now, 0.1),
  })),
});

/** Dust of gold that the star sets free. */
const dust = Array.from({ length: 18 }, (_, i): Actor => {
  const angle = (i * 360) / 18 + (i % 3) * 7;
  const far = 120 + ((i * 37) % 70);
  const [dx, dy] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
  return {
    ...glow(26, i % 3 ? '#ffe08a' : '#ff9fc4', 1),
    at: along((now) => {
      const age = part(now, 0.45, 1.7 + (i % 4) * 0.2);
      if (age <= 0 || age >= 1) return HIDDEN;
      const way = ease.out(age) * far;
      return { x: MIDDLE + dx * way, y: HEIGHT + dy * way + 50 * age * age, scale: 1 - 0.6 * age, alpha: 1 - age ** 2 };
    }),
  };
});

/** A line that the app writes. */
const line = (key: string, width: number, y: number, from: number): Actor => ({
  body: '',
  key,
  width,
  height: 44,
  at: along((now) => ({ x: MIDDLE, y, scale: 0.5, alpha: stay(now, from) })),
});

/** A wish is fulfilled: a star brings the portrait of the user who has given the last gift. */
export const wishAchieved: MovieSource = {
  width: 375,
  height: 667,
  seconds: SECONDS,
  actors: [
    {
      ...glow(420, '#ff7aa8', 0.75),
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, scale: 0.5 + 0.5 * hop(now, 0), alpha: stay(now, 0) })),
    },
    light(14, 0.9),
    light(-9, 0.6),
    ...dust,
    {
      body: FRAME,
      width: 180,
      height: 180,
      dots: 2,
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, scale: 0.9 * hop(now, 0.35), alpha: stay(now, 0.35) })),
    },
    {
      body: portrait('wish', 'm')
        .replace(/<svg[^>]*>/, `<g transform="scale(${FACE / 200})">`)
        .replace('</svg>', '</g>'),
      key: 'avatar1',
      width: FACE,
      height: FACE,
      clip: 'M72 0A72 72 0 0 1 72 144A72 72 0 0 1 72 0Z',
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, scale: 0.9 * hop(now, 0.4), alpha: stay(now, 0.6) })),
    },
    {
      body: STAR,
      width: 72,
      height: 66,
      dots: 2,
      at: along((now) => {
        const fall = ease.out(part(now, 0.05, 0.6));
        return {
          x: MIDDLE + 150 * (1 - fall),
          y: HEIGHT - 82 - 230 * (1 - fall),
          turn: 200 * (1 - fall) + 4 * Math.sin(now * 3),
          scale: 0.95,
          alpha: stay(now, 0.05),
        };
      }),
    },
    {
      body: RIBBON,
      width: 300,
      height: 76,
      dots: 2,
      at: along((now) => ({ x: MIDDLE, y: HEIGHT + 112, scaleX: hop(now, 0.9), scaleY: 1, alpha: stay(now, 0.9) })),
    },
    line('content1', 440, HEIGHT + 98, 1.2),
    line('content2', 247, HEIGHT + 118, 1.3),
    ...[
      [110, 196],
      [262, 222],
      [126, 342],
      [252, 330],
    ].map(([x = 0, y = 0], i) => glint(46, [x, y], 1.1 + i * 0.42, SECONDS)),
  ],
};
