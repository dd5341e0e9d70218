import { linear, radial } from './drawing';
import { beat, during, ease, glow, HIDDEN, part, rays } from './effects/stage';
import { portrait } from './portrait';
import type { Actor, MovieSource, Pose } from './svga';

const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';
/** With room for the line around it. */
export const whole = (heart: string) => `<g transform="translate(2.600 4)scale(.92)">${heart}</g>`;
const LEVELS = 7;
/** Up and down once in a turn, 0 to 1. */
const pulse = (t: number) => (1 - Math.cos(t * 2 * Math.PI)) / 2;

/** A heart of glass, so full. Its surface rocks between two waves. */
function filledHeart(level: number): MovieSource {
  const top = 56 - (46 * level) / LEVELS;
  const wave = (up: number) => `M0 ${top}Q8 ${top - up} 16 ${top}T32 ${top}T48 ${top}T64 ${top}V62H0Z`;
  const liquid = (up: number) =>
    whole(
      `<defs>${linear('love', ['#ff8fb4', '#ff2e68'])}<clipPath id="heart"><path d="${HEART}"/></clipPath></defs><path d="${wave(up)}" fill="url(#love)" clip-path="url(#heart)"/>`,
    );
  const box = { width: 64, height: 62 };
  const middle = { x: 32, y: 31 };
  return {
    ...box,
    seconds: 1.6,
    actors: [
      {
        ...box,
        body: whole(
          `<defs>${radial('glass', ['#ffd6e4/.5', '#ff9fbd/.28'])}</defs><path d="${HEART}" fill="url(#glass)"/>`,
        ),
        at: () => middle,
      },
      { ...box, body: liquid(5), at: () => middle },
      { ...box, body: liquid(-5), at: (t) => ({ ...middle, alpha: pulse(t) }) },
      {
        ...box,
        body: whole(
          `<path d="${HEART}" fill="none" stroke="#fff" stroke-width="2.6" stroke-linejoin="round"/><ellipse cx="17" cy="17" rx="6" ry="4" fill="#fff" opacity=".7" transform="rotate(-35 17 17)"/>`,
        ),
        at: () => middle,
      },
    ],
  };
}

/** Small hearts that rise on both sides of the full one. */
const heartsUp: MovieSource = {
  width: 160,
  height: 52,
  seconds: 2.4,
  actors: Array.from({ length: 8 }, (_, i): Actor => {
    const [from, to] = i % 2 ? ['#ffd08a', '#ff8a3c'] : ['#ffb3c9', '#ff4f86'];
    const side = i % 2 ? 1 : -1;
    const far = 40 + ((i * 17) % 34);
    return {
      body: `<defs>${linear('heart', [from ?? '', to ?? ''])}</defs><path fill="url(#heart)" d="${HEART}"/>`,
      width: 64,
      height: 62,
      at: (t) => {
        const age = (t + i / 8) % 1;
        return {
          x: 80 + side * far + 4 * Math.sin(age * 6 + i),
          y: 46 - 38 * age,
          scale: 0.12 + 0.08 * ((i * 5) % 3) * 0.5,
          turn: side * 14 * age,
          alpha: Math.sin(Math.PI * age),
        };
      },
    };
  }),
};

const SECONDS = 3.4;
const [MIDDLE, HEIGHT, FACE] = [187.5, 170, 162];
const MEET = 0.9;
const along = (pose: (now: number) => Pose) => (t: number) => pose(t * SECONDS);
const stay = (now: number, from: number) => during(now, from, SECONDS - 0.05, 0.35);

/** Two people come from both sides and meet. The app adds their portraits. */
function lover(key: string, side: 1 | -1, gender: 'f' | 'm'): Actor[] {
  const at = along((now) => {
    const near = ease.over(part(now, 0, MEET), 1.1);
    const kiss = now > MEET ? 5 * beat(now - MEET, 0.9) : 0;
    return {
      x: MIDDLE + side * (250 - 192 * near - kiss),
      y: HEIGHT + 4 * Math.sin(now * 3 + side),
      scale: 0.72,
      turn: side * 5 * near,
      alpha: stay(now, 0),
    };
  });
  const colours = gender === 'f' ? ['#fff', '#ff9fc4', '#ff4f86'] : ['#fff', '#9fc4ff', '#4a8cff'];
  return [
    {
      body: `<defs>${linear('ring', colours, [1, 1])}</defs><circle cx="88" cy="88" r="87" fill="url(#ring)"/>`,
      width: 176,
      height: 176,
      dots: 2,
      at,
    },
    {
      body: portrait(`love ${gender}`, gender)
        .replace(/<svg[^>]*>/, `<g transform="scale(${FACE / 200})">`)
        .replace('</svg>', '</g>'),
      key,
      width: FACE,
      height: FACE,
      clip: `M${FACE / 2} 0A${FACE / 2} ${FACE / 2} 0 0 1 ${FACE / 2} ${FACE}A${FACE / 2} ${FACE / 2} 0 0 1 ${FACE / 2} 0Z`,
      at,
    },
  ];
}

const spray = Array.from({ length: 16 }, (_, i): Actor => {
  const angle = ((i * 360) / 16 + (i % 3) * 9) * (Math.PI / 180);
  const far = 110 + ((i * 41) % 60);
  const colours = i % 2 ? ['#ffd08a', '#ff8a3c'] : ['#ffb3c9', '#ff3f74'];
  return {
    body: `<defs>${linear('heart', colours)}</defs><path fill="url(#heart)" d="${HEART}"/>`,
    width: 64,
    height: 62,
    at: along((now) => {
      const age = part(now, MEET - 0.1, MEET + 1.3 + (i % 4) * 0.2);
      if (age <= 0 || age >= 1) return HIDDEN;
      const way = ease.out(age) * far;
      return {
        x: MIDDLE + Math.cos(angle) * way,
        y: HEIGHT + Math.sin(angle) * way + 60 * age * age,
        scale: 0.42 * (1 - 0.5 * age),
        turn: 60 * Math.cos(angle) * age,
        alpha: 1 - age ** 2,
      };
    }),
  };
});

/** The two have come close enough. */
const met: MovieSource = {
  width: 375,
  height: 340,
  seconds: SECONDS,
  actors: [
    {
      ...glow(360, '#ff7aa8', 0.8),
      at: along((now) => ({
        x: MIDDLE,
        y: HEIGHT,
        scale: 0.4 + 0.6 * ease.out(part(now, MEET - 0.1, 1.5)),
        alpha: stay(now, MEET - 0.1),
      })),
    },
    ...[16, -10].map(
      (turn): Actor => ({
        ...rays(`love ${turn}`, 340, '#ffd1e2'),
        at: along((now) => ({ x: MIDDLE, y: HEIGHT, turn: now * turn, alpha: 0.8 * stay(now, MEET) })),
      }),
    ),
    ...lover('img_316', -1, 'm'),
    ...lover('img_317', 1, 'f'),
    ...spray,
    {
      body: `<defs>${linear('heart', ['#ff9fbd', '#ff2e68'])}${radial('shine', ['#fff/.9', '#fff/0'])}</defs><path d="${HEART}" fill="url(#heart)" stroke="#fff" stroke-width="3" stroke-linejoin="round"/><ellipse cx="17" cy="17" rx="9" ry="6" fill="url(#shine)" transform="rotate(-35 17 17)"/>`,
      width: 64,
      height: 62,
      dots: 4,
      at: along((now) => ({
        x: MIDDLE,
        y: HEIGHT + 46,
        scale: (0.95 + 0.1 * beat(Math.max(0, now - MEET))) * ease.over(part(now, MEET, MEET + 0.4), 2),
        alpha: stay(now, MEET),
      })),
    },
  ],
};

export const sayLoveMovies: Record<string, MovieSource> = {
  ...Object.fromEntries(Array.from({ length: LEVELS - 1 }, (_, i) => [`live_room_heart_${i + 1}`, filledHeart(i + 1)])),
  live_room_say_love_heart_up: heartsUp,
  live_room_say_love_two_head: met,
};
