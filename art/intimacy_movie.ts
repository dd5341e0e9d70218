import { linear, radial } from './drawing';
import { blend, during, ease, glint, glow, HIDDEN, part, rays } from './effects/stage';
import { thing } from './picture';
import type { Actor, MovieSource, Pose } from './svga';

const FPS = 30;
const SECONDS = 3.7;
/** Of the icon of the level, which the app draws from frame 68 to 98. */
const [COMES, GOES] = [68 / FPS, 98 / FPS];
const [MIDDLE, HEIGHT] = [187.5, 78];

const along = (pose: (now: number) => Pose) => (t: number) => pose(t * SECONDS);

/** One of two hearts that are drawn to each other. */
const nearing = (name: string, side: number): Actor => ({
  body: thing(name, 64),
  width: 64,
  height: 64,
  dots: 3,
  at: along((now) => {
    const near = ease.both(part(now, 0.1, 1.9));
    if (now >= COMES) return HIDDEN;
    const away = blend(150, 17, near);
    const joy = ease.in(part(now, 1.9, COMES));
    return {
      x: MIDDLE + side * away * (1 - joy),
      y: HEIGHT - 10 * Math.sin(near * Math.PI * 3) * (1 - near),
      scale: 0.62 + 0.2 * near + 0.25 * joy,
      turn: side * blend(-20, 12, near),
      alpha: part(now, 0.05, 0.4) * (1 - 0.6 * joy),
    };
  }),
});

const spark = (i: number): Actor => {
  const angle = (i / 14) * 2 * Math.PI + (i % 3) * 0.2;
  const far = 46 + ((i * 29) % 40);
  return {
    ...glow(18, ['#ff8fb4', '#b59bff', '#ffd166'][i % 3] ?? '#ffffff', 1),
    at: along((now) => {
      const age = part(now, COMES - 0.05, COMES + 0.9 + (i % 4) * 0.1);
      if (age <= 0 || age >= 1) return HIDDEN;
      const way = ease.out(age) * far;
      return {
        x: MIDDLE + Math.cos(angle) * way * 1.7,
        y: HEIGHT + Math.sin(angle) * way * 0.75 + 12 * age * age,
        scale: 1.1 - 0.7 * age,
        alpha: 1 - age ** 2,
      };
    }),
  };
};

const DISC = `<defs>${linear('ring', ['#8ee8ff', '#d7a6ff', '#ff9fc4'], [1, 1])}${radial('inside', ['#ffffff', '#fff4fb', '#f3ecff'])}</defs><circle cx="60" cy="60" r="58" fill="url(#ring)"/><circle cx="60" cy="60" r="53" fill="url(#inside)"/>`;

const shown = (now: number) => ease.over(part(now, COMES - 0.02, COMES + 0.35), 2.2);
const staying = (now: number) => during(now, COMES - 0.02, GOES + 0.03, 0.12);

/** Two people have come closer: their hearts meet, and become what they are to each other now. */
export const intimacyUpgrade: MovieSource = {
  width: 375,
  height: 150,
  fps: FPS,
  seconds: SECONDS,
  actors: [
    {
      // Soft ground that hides what is written below.
      body: `<defs>${radial('mist', ['#fff/.98', '#fff/.97', '#fdf4fb/.9', '#fbeefa/.5', '#fbeefa/0'])}</defs><ellipse cx="187.500" cy="75" rx="187.500" ry="75" fill="url(#mist)"/>`,
      width: 375,
      height: 150,
      dots: 0.6,
      at: along((now) => ({
        x: MIDDLE,
        y: HEIGHT - 3,
        scaleX: 1.15,
        scaleY: 1.1,
        alpha: during(now, 0, SECONDS, 0.3),
      })),
    },
    {
      ...glow(220, '#ff9fc4', 0.7),
      at: along((now) => ({
        x: MIDDLE,
        y: HEIGHT,
        scaleX: 1.3,
        scaleY: 0.66,
        alpha: part(now, 0.6, 2) * (1 - part(now, 3.1, 3.6)),
      })),
    },
    {
      ...rays('closer', 260, '#ffb3d1'),
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, turn: now * 26, scale: 0.55 * shown(now), alpha: staying(now) })),
    },
    nearing('blue-heart', -1),
    nearing('red-heart', 1),
    ...Array.from({ length: 14 }, (_, i) => spark(i)),
    {
      body: DISC,
      width: 120,
      height: 120,
      dots: 2,
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, scale: 0.74 * shown(now), alpha: staying(now) })),
    },
    {
      body: '',
      key: 'element',
      width: 110,
      height: 110,
      at: along((now) => ({ x: MIDDLE, y: HEIGHT, scale: 0.5 * shown(now), alpha: staying(now) })),
    },
    glint(40, [MIDDLE - 36, HEIGHT - 24], COMES + 0.15, SECONDS),
    glint(30, [MIDDLE + 38, HEIGHT + 18], COMES + 0.4, SECONDS),
    glint(34, [MIDDLE + 30, HEIGHT - 30], COMES + 0.6, SECONDS),
  ],
};
