import { linear, radial, seeded, times } from '../drawing';
import { thing } from '../picture';
import { portrait } from '../portrait';
import type { Actor, MovieSource, Pose } from '../svga';
import { car, rim, trail, WHEELS } from './racing_car';
import { type Drawing, during, ease, glint, glow, HIDDEN, part, rays } from './stage';

/** A strip as wide as the screen, at two dots for each unit of the app's design. */
const [WIDTH, HEIGHT] = [750, 160];
const SECONDS = 4.6;
const LEAVES = 4.1;
/** The middle of the portrait, and the height of the ribbon's. */
const [FACE, LEVEL] = [108, 96];

interface Look {
  /** Of the ribbon, from the portrait to its end. */
  silk: string[];
  /** Of its edges, the wings and the light. */
  metal: string[];
  feathers: string[];
  light: string;
  /** An emoji above the portrait. */
  emblem: string;
}

function ribbon({ silk, metal }: Look): Drawing {
  const shape = 'M40 8H556Q606 10 646 40Q606 70 556 72H40Z';
  const lily = (i: number) =>
    `<path d="M0 -7Q4 -2 0 7Q-4 -2 0 -7ZM-2 3Q-9 1 -7 -4Q-3 -3 -1 2ZM2 3Q9 1 7 -4Q3 -3 1 2Z" transform="translate(${64 + i * 31} ${i % 2 ? 25 : 55})"/>`;
  return {
    body: `<defs>${linear('silk', silk, [1, 0.08])}${linear('metal', [...metal, ...metal], [1, 0])}${radial('gem', ['#fff', ...metal.slice(0, 2)])}${linear('fold', ['#fff/.42', '#fff/.06', '#000/0', '#000/.28'])}<filter id="soft" x="-10%" y="-40%" width="120%" height="180%"><feGaussianBlur stdDeviation="4"/></filter></defs>
<path d="${shape}" fill="#1a0630" opacity=".45" transform="translate(0 5)" filter="url(#soft)"/><path d="${shape}" fill="url(#silk)"/><g fill="#fff" opacity=".09">${times(17, lily)}</g><path d="${shape}" fill="url(#fold)"/>
<path d="M40 9.500H556Q604 11 643 40Q604 69 556 70.500H40" fill="none" stroke="url(#metal)" stroke-width="3"/><path d="M40 15H552Q590 17 620 40Q590 63 552 65H40" fill="none" stroke="url(#metal)" stroke-width="1" opacity=".8"/><path d="M646 24L656 40L646 56L636 40Z" fill="url(#gem)" stroke="#fff" stroke-width="1.200"/>`,
    width: 660,
    height: 84,
    dots: 1.5,
  };
}

/** One wing, open to the right: long feathers, and short ones over their quills. */
const wing = ({ feathers, metal }: Look): Drawing => {
  const feather = (i: number, [long, from, step, paint]: readonly [number, number, number, string]) => {
    const length = long - i * i * 1.7;
    return `<path d="M0 0C${length * 0.3} -15 ${length * 0.8} -15 ${length} -9Q${length * 0.8} 9 0 9Z" transform="translate(8 104)rotate(${from + i * step})" fill="url(#${paint})" stroke="${metal[3]}" stroke-width="1"/>`;
  };
  return {
    body: `<defs>${linear('far', feathers, [1, 0])}${linear('near', ['#fff', ...feathers], [1, 0])}</defs>${times(7, (i) => feather(i, [112, -78, 13, 'far']))}${times(5, (i) => feather(i, [70, -66, 14, 'near']))}`,
    width: 130,
    height: 130,
    dots: 1.6,
  };
};

const ring = ({ metal, light }: Look): Drawing => ({
  body: `<defs>${linear('ring', [...metal, ...metal], [1, 1])}${radial('halo', [`${light}/0`, `${light}/0`, `${light}/0`, `${light}/.85`, `${light}/0`])}</defs><circle cx="64" cy="64" r="64" fill="url(#halo)"/><circle cx="64" cy="64" r="44.500" fill="none" stroke="#3a0f4a" stroke-opacity=".45" stroke-width="8"/><circle cx="64" cy="64" r="44.500" fill="none" stroke="url(#ring)" stroke-width="6"/><circle cx="64" cy="64" r="41.400" fill="none" stroke="#fff" stroke-opacity=".9"/>${times(20, (i) => `<circle cx="64" cy="19.500" r="${i % 5 ? 1.2 : 2.8}" fill="#fffbe8" transform="rotate(${i * 18} 64 64)"/>`)}`,
  width: 128,
  height: 128,
  dots: 2,
});

const shine: Drawing = {
  body: `<defs>${linear('shine', ['#fff/0', '#fff/.75', '#fff/0'], [1, 0])}<filter id="soft"><feGaussianBlur stdDeviation="2"/></filter></defs><path d="M34 6H66L40 62H8Z" fill="url(#shine)" filter="url(#soft)"/>`,
  width: 74,
  height: 68,
  dots: 1,
};

/** Comes in from the right in its own light, stands while it is read, and goes on to the left. */
function entrance(seed: string, look: Look): MovieSource {
  const as = (drawing: Drawing, way: (now: number) => Pose): Actor => ({ ...drawing, at: (t) => way(t * SECONDS) });
  const come = (now: number) => ease.over(part(now, 0, 0.62), 0.8);
  const shift = (now: number) => 800 * (1 - come(now)) - 130 * ease.in(part(now, LEAVES, SECONDS - 0.04)) - 3 * now;
  const there = (now: number) => part(now, 0, 0.12) * (1 - part(now, LEAVES + 0.05, SECONDS - 0.04));
  const on =
    (x: number, y: number, more: (now: number) => Partial<Pose> = () => ({})) =>
    (now: number) => {
      const { alpha = 1, ...pose } = more(now);
      return { x: x + 6 + shift(now), y, ...pose, alpha: alpha * there(now) };
    };
  const hop = (from: number) => (now: number) => ({
    scale: Math.max(0.01, ease.over(part(now, from, from + 0.4), 2.4)),
  });
  const flap = (side: -1 | 1) => (now: number) => {
    const open = ease.over(part(now, 0.42, 0.95), 1.8) * (0.95 + 0.05 * Math.sin(now * 6));
    return { scaleX: side * 0.74 * open, scaleY: 0.74, turn: side * (14 - 14 * open), alpha: part(now, 0.42, 0.55) };
  };
  const random = seeded(seed);
  const dust = Array.from({ length: 26 }, (_, i) => {
    const [start, x, high, size] = [
      i < 14 ? 0.04 + i * 0.035 : 0.8 + i * 0.1,
      random(),
      random(),
      0.35 + random() * 0.5,
    ];
    return as(glow(26, i % 3 ? look.light : '#ffffff', 1), (now) => {
      const age = part(now, start, start + 1);
      if (age <= 0 || age >= 1) return HIDDEN;
      const from = i < 14 ? 60 + 800 * (1 - come(start)) + 90 * x : 120 + 560 * x;
      return {
        x: from + 50 * age,
        y: LEVEL + (high - 0.5) * 70 - (i < 14 ? 0 : 34 * age),
        scale: size,
        alpha: Math.sin(Math.PI * age) * there(now),
      };
    });
  });
  const face = 80;
  return {
    width: WIDTH,
    height: HEIGHT,
    fps: 30,
    seconds: SECONDS,
    actors: [
      as(
        { ...glow(240, look.light, 0.9), dots: 0.4 },
        on(330, LEVEL, (now) => ({
          scaleX: 3.1,
          scaleY: 0.62,
          alpha: 0.4 + 0.35 * during(now, 0.3, 1.4, 0.4),
        })),
      ),
      as(
        { ...rays(seed, 220, look.light, 20), dots: 0.7 },
        on(FACE, LEVEL - 8, (now) => ({
          turn: now * 16,
          alpha: 0.9 * part(now, 0.4, 0.8),
        })),
      ),
      as(ribbon(look), on(FACE + 306, LEVEL)),
      ...[0.85, 2.6].map((from) =>
        as(shine, (now) => {
          const way = part(now, from, from + 0.7);
          if (way <= 0 || way >= 1) return HIDDEN;
          return { x: 150 + 490 * way, y: LEVEL, alpha: Math.sin(Math.PI * way) * there(now) };
        }),
      ),
      ...dust,
      as(wing(look), on(FACE + 62, LEVEL - 34, flap(1))),
      as(wing(look), on(FACE - 62, LEVEL - 34, flap(-1))),
      {
        ...as(
          {
            body: portrait(seed, 'f')
              .replace(/<svg[^>]*>/, '<g transform="scale(.3)">')
              .replace('</svg>', '</g>'),
            width: 60,
            height: 60,
            dots: 2,
          },
          on(FACE, LEVEL - 4, () => ({ scale: face / 60 })),
        ),
        key: 'avatar',
        clip: 'M30 0A30 30 0 0 1 30 60A30 30 0 0 1 30 0Z',
      },
      as(ring(look), on(FACE, LEVEL - 4)),
      as(
        { body: thing(look.emblem, 96), width: 96, height: 96, dots: 1.5 },
        on(FACE, LEVEL - 57, (now) => ({
          scale: 0.5 * hop(0.6)(now).scale,
          turn: 4 * Math.sin(now * 4),
        })),
      ),
      { ...as({ body: '', width: 470, height: 50 }, on(FACE + 318, LEVEL)), key: 'content' },
      ...[
        [FACE + 14, LEVEL - 66, 0.95],
        [FACE - 38, LEVEL + 22, 1.5],
        [620, LEVEL - 28, 1.3],
        [420, LEVEL + 30, 2.1],
        [FACE + 34, LEVEL - 30, 2.9],
        [690, LEVEL, 3.2],
      ].map(([x = 0, y = 0, from = 0]) => glint(58, [x, y], from, SECONDS)),
    ],
  };
}

/** A red car drives up on the banner with the user's portrait, waits a moment, and goes on. */
const arrival: MovieSource = (() => {
  const [seconds, size, road] = [3.6, 0.74, 192];
  const as = (drawing: Drawing, way: (now: number) => Pose): Actor => ({ ...drawing, at: (t) => way(t * seconds) });
  const stop = (now: number) => ease.over(part(now, 0.1, 1.1), 0.5);
  const go = (now: number) => ease.in(part(now, 2.3, 3.5));
  const middle = (now: number) => 196 - 420 * (1 - stop(now)) + 460 * go(now);
  /** Its nose dips when it brakes, and rises when it leaves. */
  const lean = (now: number) => 2 * during(now, 0.7, 1.3, 0.25) - 2.2 * during(now, 2.4, 3.3, 0.3);
  const fixed = (now: number, x: number, y: number): Pose => {
    const angle = (lean(now) * Math.PI) / 180;
    const [dx, dy] = [(x - 180) * size, (y - 65) * size];
    return {
      x: middle(now) + dx * Math.cos(angle) - dy * Math.sin(angle),
      y: road - 50 * size + dx * Math.sin(angle) + dy * Math.cos(angle),
      scale: size,
      turn: lean(now),
    };
  };
  const speed = (now: number) => Math.min(1, Math.abs(middle(now + 0.03) - middle(now)) / 12);
  return {
    width: 375,
    height: 300,
    fps: 40,
    seconds,
    actors: [
      as({ ...glow(300, '#ff8f7c', 0.9), dots: 0.4 }, (now) => ({
        ...fixed(now, 180, 70),
        scaleX: 1.1,
        scaleY: 0.5,
        turn: 0,
        alpha: 0.7 * during(now, 0.2, 3.4, 0.4),
      })),
      as(trail, (now) => ({ ...fixed(now, 22 - 150 * speed(now), 62), scaleX: speed(now), alpha: speed(now) })),
      as(car, (now) => fixed(now, 180, 65)),
      ...WHEELS.map((x) => as(rim, (now) => ({ ...fixed(now, x, 92), turn: (middle(now) * 2.3) % 360 }))),
      ...[
        [262, 128, 1.15],
        [120, 140, 1.5],
        [196, 118, 1.9],
      ].map(([x = 0, y = 0, from = 0]) => glint(64, [x, y], from, seconds)),
    ],
  };
})();

/** How members and nobles enter a room. The app adds the portrait and a line of text. */
export const entrances: Record<string, MovieSource> = {
  'enter-noble': entrance('noble', {
    silk: ['#2c0f5c', '#1f0d48', '#1b0b40', '#26104f', '#5a2390'],
    metal: ['#fff3c4', '#ffc24d', '#fff0b8', '#e9952f'],
    feathers: ['#fffdf2', '#ffe39a', '#f2a93c'],
    light: '#ffd27a',
    emblem: 'crown',
  }),
  'enter-vip': entrance('vip', {
    silk: ['#6b1240', '#38092a', '#2c0722', '#3d0b2e', '#a02458'],
    metal: ['#ffffff', '#ffd3e0', '#ffffff', '#ff9fc0'],
    feathers: ['#ffffff', '#ffe0ec', '#ff9fc4'],
    light: '#ff9fc4',
    emblem: 'sparkling-heart',
  }),
  'enter-car': arrival,
};
