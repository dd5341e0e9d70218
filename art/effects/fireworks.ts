/*
 * Composes a seven-second night scene in which fireworks burst over a city, a bridge and a river.
 * The shots table feeds both firework() and the flashes, which lay a glow of the same colour over
 * the water, so editing a row moves both. The scenery is built as SVG text from seeded random
 * numbers, then paired with functions that turn the time now into a pose. The actors list runs
 * from the sky at the back to the title in front, so its order decides what covers what.
 */
import { linear, seeded, times } from '../drawing';
import type { MovieSource } from '../svga';
import { night } from './heavens';
import { before, meeting, title } from './meeting';
import { type Drawing, during, ease, firework, glint, glow, motes, type Opened, part, SCREEN, wide } from './stage';

const SECONDS = 7;
const MIDDLE = 187.5;
const END = 5.75;
/** Where the river begins. */
const SHORE = 560;
const at = before(SECONDS, 0.1);
const whole = (now: number) => during(now, 0, SECONDS - 0.05, 0.5);

const GOLD = ['#ffc75a', '#fff0b8'];
const ROSE = ['#ff5c9c', '#ffb3d6'];
const JADE = ['#4fe0b0', '#d6ffe8'];
const BLUE = ['#63a8ff', '#cfe6ff'];
const VIOLET = ['#b478ff', '#ffc4f4'];

/**
 * A row's index matters too: it goes into the firework's seed name and the flicker phase of the
 * flash, so inserting a row changes the look of those after it. The heart row alone sets opened.
 */
type Shot = [start: number, x: number, y: number, size: number, colours: string[], opened?: Opened];
/** A few to begin with, a heart above the two, and everything that is left at once. */
const shots: Shot[] = [
  [0.45, 104, 220, 240, GOLD],
  [0.95, 286, 176, 260, JADE],
  [1.35, 176, 112, 250, VIOLET],
  [1.8, 60, 130, 210, ROSE],
  [2.05, 318, 300, 200, BLUE],
  [2.75, 187, 210, 340, ROSE, 'heart'],
  [3.7, 70, 250, 220, JADE],
  [3.85, 306, 236, 230, VIOLET],
  [4.15, 92, 96, 240, GOLD],
  [4.22, 284, 92, 240, BLUE],
  [4.34, 187, 186, 420, GOLD],
  [4.46, 44, 330, 190, ROSE],
  [4.5, 334, 340, 190, JADE],
];

/** When the sky is bright, and with what colour. */
const flashes = shots.map(([start, x, , size, colours], i) =>
  at(glow(520, colours[0] ?? '#ffffff', 0.55), 0, (now) => {
    // The flash waits 0.55 s after the start, so the shot at 0.45 lights the water from 1.0 to
    // 2.4. By the cut at age 1.4 the decay has reached exp(-3.36), about 0.035, and the drop to
    // zero hardly shows.
    const age = now - start - 0.55;
    return {
      x,
      y: SHORE + 110,
      scaleX: (0.5 * size) / 240,
      scaleY: 0.32,
      alpha: age < 0 || age > 1.4 ? 0 : 0.8 * Math.exp(-age * 2.4) * (0.9 + 0.1 * Math.sin(age * 40 + i)),
    };
  }),
);

interface House {
  x: number;
  width: number;
  top: number;
}

/** Towers of a city, with lit windows; `near` ones are darker. */
function city(seed: string, near: boolean): Drawing {
  const random = seeded(seed);
  const houses: House[] = [];
  // Begins left of zero and runs past the width of 390, so houses reach both edges. The layout
  // takes its random numbers here, before the windows take theirs; an extra draw in this loop
  // would change the whole town.
  for (let x = -6; x < 400; ) {
    const width = near ? 26 + random() * 26 : 18 + random() * 20;
    houses.push({ x, width, top: 200 - (near ? 34 + random() * 62 : 60 + random() * 116) });
    x += width + random() * 5;
  }
  const tones = near ? ['#2c1d5c', '#0e0830'] : ['#7a4fa8', '#35206e'];
  const house = ({ x, width, top }: House, i: number) => {
    const roof =
      i % 4 === 1
        ? `<path d="M${x + width / 2 - 1} ${top}V${top - 18}h2V${top}Z" fill="${tones[0]}"/><circle cx="${x + width / 2}" cy="${top - 19}" r="1.6" fill="#ff6f8a"/>`
        : '';
    // Rows and columns are counted from the size of the house so that windows stay within its
    // walls: a top of 104 and a width of 26 give 11 rows of 3. A dark window uses up one random
    // number, a lit one three.
    const windows = times(Math.floor((196 - top) / 8), (row) =>
      times(Math.floor((width - 5) / 6), (column) =>
        random() < 0.42
          ? `<rect x="${x + 3.5 + column * 6}" y="${top + 6 + row * 8}" width="3" height="4" rx=".5" fill="${random() < 0.7 ? '#ffd98a' : '#9fd0ff'}" opacity="${0.45 + 0.55 * random()}"/>`
          : '',
      ),
    );
    return `<rect x="${x}" y="${top}" width="${width}" height="${200 - top}" rx="1.5" fill="url(#wall)"/>${roof}${windows}`;
  };
  return {
    body: `<defs>${linear('wall', tones)}</defs>${houses.map(house).join('')}`,
    width: 390,
    height: 200,
    dots: 1.7,
  };
}

/** A bridge of light from shore to shore. */
const bridge: Drawing = {
  body: `<defs>${linear('deck', ['#ffe9b0', '#d98a5a'])}${linear('pillar', ['#b48ad8', '#4a2f86'], [1, 0])}<filter id="lit" x="-10%" y="-60%" width="120%" height="220%"><feGaussianBlur stdDeviation="3"/></filter></defs><g fill="url(#pillar)"><path d="M104 12h10v108h-12ZM262 12h10v108h-12Z"/></g><g fill="none" stroke="#ffe0a0"><path d="M0 84Q60 70 109 14 187 148 267 14 318 70 376 84" stroke-width="5" opacity=".5" filter="url(#lit)"/><path d="M0 84Q60 70 109 14 187 148 267 14 318 70 376 84" stroke-width="1.8"/></g>${times(
    24,
    (i) => {
      const x = 120 + i * 6;
      const t = (x - 109) / 158;
      const y = 14 * (1 - t) ** 2 + 296 * t * (1 - t) + 14 * t ** 2;
      return `<path d="M${x} ${y}V92" stroke="#ffd9a0" stroke-width=".8" opacity=".7"/>`;
    },
  )}<path d="M0 90H376V97H0Z" fill="url(#deck)"/>${times(32, (i) => `<circle cx="${6 + i * 12}" cy="90" r="1.6" fill="#fff8dc"/>`)}`,
  width: 376,
  height: 122,
  dots: 2,
};

/** Dark water with the lights of the shore drawn out in it. */
function river(): Drawing {
  const random = seeded('river');
  const light = () => {
    const x = random() * 375;
    const long = 30 + random() * 130;
    return `<rect x="${x}" y="${random() * 20}" width="${1.5 + random() * 4}" height="${long}" rx="2" fill="url(#drawn${random() < 0.6 ? 0 : random() < 0.5 ? 1 : 2})" opacity="${0.3 + 0.5 * random()}"/>`;
  };
  // Ripples are written after the lights, so their dark ellipses break up the bright streaks.
  const ripple = () =>
    `<ellipse cx="${random() * 375}" cy="${random() * 250}" rx="${8 + random() * 40}" ry="${0.8 + random()}" fill="#0a0630" opacity="${0.3 + 0.4 * random()}"/>`;
  return {
    body: `<defs>${linear('water', ['#5a3590', '#2a1a62', '#140c40', '#0a0628'])}${['#ffd98a', '#ff8fb6', '#8fc4ff'].map((colour, i) => linear(`drawn${i}`, [colour, `${colour}/.5`, `${colour}/0`])).join('')}</defs><rect width="375" height="256" fill="url(#water)"/>${times(90, light)}${times(150, ripple)}`,
    width: 375,
    height: 256,
    dots: 1.4,
  };
}

/**
 * A larger near makes the rise slower: 0.9 s for the far towers, 1.1 for the near ones, 1.3 for
 * the bridge. Here y is the resting centre: the city, 200 high at 466, ends at 566, and the river,
 * listed later and starting at 560, hides its foot.
 */
const shown = (y: number, near: number) => (now: number) => ({
  x: MIDDLE,
  y: y + 60 * (1 - ease.out(part(now, 0, 0.9 + near * 0.4))),
  alpha: whole(now),
});

/** A city by the river lights its whole sky for one person. */
export const tonightForYou: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(
      night('city', ['#050418', '#0b0830', '#171050', '#2b1a70', '#56308e', '#8a4a98', '#4a2a78'], '#9a5ab0'),
      0,
      (now) => ({
        x: MIDDLE,
        y: 406,
        alpha: whole(now),
      }),
    ),
    ...shots.flatMap(([start, x, y, size, colours, opened], i) =>
      firework(`night${i}`, start, [x, y], size, colours, SECONDS, opened),
    ),
    at(wide(city('far', false)), 0.06, shown(SHORE - 94, 0)),
    at(wide(city('near', true)), 0.1, shown(SHORE - 94, 0.5)),
    at(wide(river()), 0.1, (now) => ({ x: MIDDLE, y: SHORE + 128, alpha: whole(now) })),
    ...flashes,
    at(wide(bridge), 0.14, shown(SHORE - 44, 1)),
    ...motes('embers', 30, ['#ffe0a0', '#ffc0dc', '#fff4d8'], 1.2, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: 2.3, end: END, gone: SECONDS, y: 644 }),
    ...title(at, '今夜为你点亮', { from: 3.35, to: END, y: 746 }),
    ...Array.from({ length: 6 }, (_, i) =>
      glint(60 + 24 * (i % 2), [60 + i * 52, 732 + 14 * (i % 3)], 4.3 + i * 0.1, SECONDS),
    ),
  ],
};
