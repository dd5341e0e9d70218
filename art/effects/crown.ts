import { linear, radial, seeded, times } from '../drawing';
import type { MovieSource } from '../svga';
import { falling } from './falling';
import {
  ball,
  brilliant,
  cloth,
  DIAMOND,
  type Face,
  GOLD,
  modelled,
  type Point,
  placed,
  rod,
  stone,
  turned,
  turning,
} from './jewels';
import { before, meeting, title } from './meeting';
import { blend, type Drawing, during, ease, glint, glow, motes, part, rays, SCREEN } from './stage';

const SECONDS = 6.8;
const MIDDLE = 187.5;
/** When the doors open, when the crown hangs in the light, when it is set on a head, and from when all leave. */
const [OPEN, HANGS, CROWNED, END] = [0.4, 2.1, 4.5, 5.75];
const MEET = 646;
/** The crown repeats itself so often on its way round. */
const POINTS = 10;

const at = before(SECONDS, 0.1);

const EMERALD = stone(['#02301f', '#0a7a4c', '#2fc98a', '#c8ffe2', '#ffffff'], ['#eaffb0', '#8fffe6'], 0.8);
const PEARL = cloth(['#9a7c88', '#d9c4c4', '#fbf1e8', '#ffffff']);
const VELVET = cloth(['#3c0420', '#8a1238', '#d63a62', '#ff8a9c']);

/** A band with stones, points with pearls, and ribs over a cap of velvet that carry a diamond. */
function crownModel(): Face[] {
  const spot = (place: number, radius: number, y: number): Point => {
    const angle = (place * 2 * Math.PI) / POINTS;
    return [radius * Math.cos(angle), y, -radius * Math.sin(angle)];
  };
  const degrees = (place: number) => (place * 360) / POINTS;
  const ring = (radius: number, y: number) => Array.from({ length: 81 }, (_, i) => spot((i * POINTS) / 80, radius, y));
  const upright: Point = [0, 1, 0];
  const one = (i: number): Face[] => {
    const leaf = Array.from({ length: 17 }, (_, k) => {
      const share = k / 16;
      const high = 1 - Math.abs(2 * share - 1) ** 0.62;
      return spot(i + share, 1 + 0.15 * high, 0.36 + 0.56 * high);
    });
    const rib = Array.from({ length: 15 }, (_, k) => {
      const angle = (k / 14) * 1.5;
      return spot(i, 0.98 * Math.cos(angle) ** 0.7 + 0.05, 0.36 + 0.98 * Math.sin(angle));
    });
    return [
      ...rod(leaf, 0.034, 0.034, upright, GOLD),
      ...rod(rib, 0.05, 0.028, spot(i + POINTS / 4, 1, 0), GOLD),
      ...placed(ball(PEARL), 0.075, spot(i + 0.5, 1.16, 0.98)),
      ...placed(brilliant(DIAMOND), 0.1, spot(i + 0.5, 1.06, 0.58), 90, degrees(i + 0.5)),
      ...placed(brilliant(EMERALD, 0.5), 0.125, spot(i, 1.02, 0.17), 90, degrees(i)),
      ...placed(ball(PEARL, 12), 0.045, spot(i + 0.5, 1.04, 0.17)),
    ];
  };
  const cap = Array.from({ length: 15 }, (_, k) => {
    const angle = (k / 14) * (Math.PI / 2);
    return [Math.max(1e-3, 0.9 * Math.cos(angle) ** 0.7), 0.3 + 0.98 * Math.sin(angle)] as const;
  });
  return [
    ...turned(cap, VELVET),
    ...turned(
      [
        [0.98, 0.02],
        [1, 0.17],
        [0.98, 0.32],
      ],
      GOLD,
    ),
    ...rod(ring(1.02, 0), 0.055, 0.055, upright, GOLD),
    ...rod(ring(1.02, 0.35), 0.04, 0.04, upright, GOLD),
    ...Array.from({ length: POINTS }, (_, i) => one(i)).flat(),
    ...placed(ball(GOLD, 36), 0.13, [0, 1.44, 0]),
    ...placed(brilliant(DIAMOND), 0.17, [0, 1.69, 0]),
  ];
}

const model = crownModel();
const views = Array.from({ length: 16 }, (_, i) =>
  modelled(model, {
    width: 250,
    height: 240,
    size: 98,
    ground: 198,
    turn: (i * 360) / POINTS / 16,
    tilt: 14,
    dots: 1.25,
  }),
);

/** A hall of green marble with the evening sun in its window. */
function hall(): Drawing {
  const random = seeded('marble');
  const arch = (x: number, wide: number, top: number) =>
    `M${x - wide} 552V${top + wide}A${wide} ${wide} 0 0 1 ${x + wide} ${top + wide}V552Z`;
  const pane = (x: number, wide: number, top: number) => {
    const bars = times(3, (i) => `M${x - wide + ((i + 1) * wide) / 2} ${top + (i === 1 ? 0 : 18)}V552`);
    const rows = times(8, (i) => `M${x - wide} ${top + wide + i * 44}H${x + wide}`);
    const fan = times(7, (i) => {
      const angle = ((i + 1) * Math.PI) / 8;
      return `M${x} ${top + wide}L${x - wide * Math.cos(angle)} ${top + wide - wide * Math.sin(angle)}`;
    });
    return `<path d="${arch(x, wide + 9, top - 9)}" fill="url(#gold)"/><path d="${arch(x, wide + 5, top - 5)}" fill="#06261e"/><path d="${arch(x, wide, top)}" fill="url(#light)"/><path d="${rows}${fan}${bars.replace(/V552/g, 'V552')}" stroke="#8a6a34" stroke-width="2" stroke-opacity=".75" fill="none"/><circle cx="${x}" cy="${top + wide}" r="${wide * 0.32}" fill="url(#sun)" stroke="#b98a3c" stroke-width="2"/>`;
  };
  const column = (x: number) =>
    `<rect x="${x - 17}" y="150" width="34" height="392" fill="url(#column)"/>${times(6, (i) => `<path d="M${x - 13 + i * 5.2} 158V536" stroke="#2c5a48" stroke-opacity="${0.16 + 0.05 * i}" stroke-width="1.600"/>`)}<path d="M${x - 24} 128H${x + 24}L${x + 17} 152H${x - 17}Z" fill="url(#gold)"/><path d="M${x - 22} 134Q${x - 12} 150 ${x - 3} 136M${x + 22} 134Q${x + 12} 150 ${x + 3} 136" stroke="#7a4a1c" fill="none"/><path d="M${x - 22} 540H${x + 22}V554H${x - 22}Z" fill="url(#gold)"/><path d="M${x - 19} 534H${x + 19}V541H${x - 19}Z" fill="url(#column)"/>`;
  const vein = () => {
    const [x, y] = [random() * 375, 560 + random() * 250];
    return `<path d="M${x} ${y}q${10 + random() * 30} ${random() * 12 - 6} ${30 + random() * 50} ${random() * 20 - 10}" stroke="#a8e6c8" stroke-opacity="${0.04 + random() * 0.1}" fill="none"/>`;
  };
  return {
    body: `<defs>${linear('wall', ['#03150f', '#0a3a2c', '#10543e', '#0c4434', '#08301f'])}${linear('gold', ['#fff3c4', '#e9b45c', '#8f5a22', '#f4cf84'], [1, 0.6])}${linear('light', ['#fff2c4', '#ffe0a0', '#ffc987', '#f0a66c', '#c98a5c'])}${radial('sun', ['#ffffff', '#fff8dc', '#ffe3a4'])}${linear('column', ['#4a7a66', '#cfe6d8', '#fffdf2', '#d9e6d4', '#7fa890', '#285a46'], [1, 0])}${linear('floor', ['#1a6a50', '#0c4434', '#062a20', '#041a15'])}${linear('mirror', ['#ffe0a4/.7', '#ffcf8c/.3', '#ffcf8c/0'])}<filter id="soft" x="-20%" y="-10%" width="140%" height="120%"><feGaussianBlur stdDeviation="7"/></filter></defs>
<rect width="375" height="812" fill="url(#wall)"/><rect y="96" width="375" height="5" fill="url(#gold)"/><rect y="106" width="375" height="16" fill="#0e4a38"/>${times(20, (i) => `<path d="M${i * 20 - 4} 109h10v10h-10Z" fill="url(#gold)" opacity=".8"/>`)}<rect y="122" width="375" height="4" fill="url(#gold)"/>
${pane(187.5, 74, 176)}${pane(14, 30, 250)}${pane(361, 30, 250)}${column(82)}${column(293)}
<rect y="552" width="375" height="260" fill="url(#floor)"/><path d="${times(15, (i) => `M187 430L${-560 + i * 107} 812`)}" stroke="#d9b45c" stroke-opacity=".28" stroke-width="1.200" clip-path="url(#ground)"/><clipPath id="ground"><rect y="552" width="375" height="260"/></clipPath>${times(6, (i) => `<path d="M0 ${560 + 9 * i + 6 * i * i}H375" stroke="#d9b45c" stroke-opacity=".24"/>`)}${times(40, vein)}
<path d="M113 554H262L276 720H99Z" fill="url(#mirror)" filter="url(#soft)"/><rect y="551" width="375" height="3" fill="url(#gold)"/>`,
    ...SCREEN,
    dots: 1.5,
  };
}

/** One wing of the door; the other is its mirror. */
const door: Drawing = {
  body: `<defs>${linear('wood', ['#04201a', '#0d4a3a', '#0a3a2e', '#052018'], [1, 0.3])}${linear('panel', ['#126450', '#0a3c30', '#062a22'])}${linear('gold', ['#fff3c4', '#e9b45c', '#8f5a22', '#f4cf84', '#a8702c'], [1, 1])}</defs><rect width="190" height="812" fill="url(#wood)"/>${[
    [22, 200],
    [246, 250],
    [520, 270],
  ]
    .map(
      ([y = 0, high = 0]) =>
        `<rect x="24" y="${y}" width="142" height="${high}" rx="6" fill="url(#gold)"/><rect x="28" y="${y + 4}" width="134" height="${high - 8}" rx="4" fill="#04201a"/><rect x="34" y="${y + 10}" width="122" height="${high - 20}" rx="3" fill="url(#panel)"/><path d="M95 ${y + high / 2 - 48}C112 ${y + high / 2 - 20} 130 ${y + high / 2 - 16} 130 ${y + high / 2} 130 ${y + high / 2 + 16} 112 ${y + high / 2 + 20} 95 ${y + high / 2 + 48} 78 ${y + high / 2 + 20} 60 ${y + high / 2 + 16} 60 ${y + high / 2} 60 ${y + high / 2 - 16} 78 ${y + high / 2 - 20} 95 ${y + high / 2 - 48}Z" fill="none" stroke="url(#gold)" stroke-width="3"/><circle cx="95" cy="${y + high / 2}" r="9" fill="url(#gold)"/>`,
    )
    .join(
      '',
    )}<rect x="184" width="6" height="812" fill="url(#gold)"/><circle cx="174" cy="508" r="8" fill="url(#gold)"/><circle cx="174" cy="524" r="13" fill="none" stroke="url(#gold)" stroke-width="4"/>`,
  width: 190,
  height: 812,
  dots: 1,
};

/** What they hang on. Only short screens show it. */
const jamb: Drawing = {
  body: `<defs>${linear('stone', ['#0a3a2c', '#0f4f3c', '#06281e'], [1, 0])}${linear('gold', ['#fff3c4', '#e9b45c', '#8f5a22'], [1, 0])}</defs><rect width="60" height="812" fill="url(#stone)"/><rect width="4" height="812" fill="url(#gold)"/>`,
  width: 60,
  height: 812,
  dots: 1,
};

/** 1: the doors stand open. */
const opened = (now: number) =>
  ease.both(part(now, OPEN, OPEN + 0.85)) * (1 - ease.both(part(now, SECONDS - 0.95, SECONDS - 0.25)));
const shown = (now: number) => during(now, 0, SECONDS - 0.02, 0.22);
const inside = (now: number) => (opened(now) > 0 ? 1 : 0);

/** Down from the light, onto the receiver's head, and up again. */
function crowning(now: number) {
  const come = ease.over(part(now, 1, HANGS), 0.6);
  const set = ease.both(part(now, CROWNED - 0.75, CROWNED));
  const go = ease.in(part(now, END - 0.45, END + 0.5));
  const y = blend(blend(-160, 330, come), MEET - 66 + 4 * Math.sin(now * 2.6 + 1), set);
  return {
    x: blend(MIDDLE, MIDDLE + 77, set) + 40 * Math.sin(set * Math.PI) - 77 * go,
    y: y - 760 * go - 40 * Math.sin(set * Math.PI) + 5 * Math.sin(now * 2.2) * (1 - set),
    scale: blend(1.08, 0.3, set) * (1 + 0.12 * during(now, CROWNED - 0.02, CROWNED + 0.3, 0.12)),
    alpha: now > 1 && go < 1 ? 1 : 0,
  };
}

const flakes = ['#ffe9a8', '#f0b04c', '#9fe6c4'].map(
  (colour): Drawing => ({
    body: `<defs>${linear('leaf', ['#ffffff', colour, '#9a6a2c'], [1, 1])}</defs><path d="M3 14Q13 0 27 7 21 22 6 22Z" fill="url(#leaf)"/>`,
    width: 30,
    height: 25,
    dots: 3,
  }),
);

/** Doors open on a hall, a crown turns in its light, and is set on the receiver's head. */
export const crownedByYou: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(hall(), 0, (now) => ({ x: MIDDLE, y: 406, alpha: inside(now) })),
    at(rays('window', 720, '#fff0c0', 22), 0, (now) => ({
      x: MIDDLE,
      y: 262,
      turn: now * 7,
      alpha: 0.75 * inside(now),
    })),
    at(glow(520, '#fff2c8', 0.95), 0.05, (now) => ({
      x: MIDDLE,
      y: 310,
      scale: 0.95 + 0.05 * Math.sin(now * 3),
      alpha: 0.7 * during(now, 0.9, END + 0.5, 0.5),
    })),
    ...falling(at, flakes, {
      seed: 'gold',
      count: 64,
      from: CROWNED - 0.9,
      to: CROWNED + 0.9,
      shown: (now) => during(now, CROWNED - 0.6, SECONDS - 0.5, 0.4),
    }),
    ...motes('crown', 24, ['#ffe0a0', '#fff4d0', '#c8ffe2'], 1.1, SECONDS - 0.9, SECONDS),
    at(glow(260, '#ffe08a', 1), 0.6, (now) => ({
      x: MIDDLE + 77,
      y: MEET - 60,
      scale: 0.5 + 0.8 * part(now, CROWNED, CROWNED + 0.5),
      alpha: 0.95 * during(now, CROWNED - 0.08, CROWNED + 0.65, 0.12),
    })),
    ...meeting(at, { come: HANGS, end: END, gone: SECONDS - 0.3, y: MEET }),
    ...turning(at, 0.6, views, (now) => now * 0.62, crowning),
    ...title(at, '为你加冕', { from: CROWNED - 1.3, to: END, y: 748 }),
    ...[
      [187, 170],
      [120, 250],
      [250, 246],
      [160, 344],
      [226, 350],
    ].map(([x = 0, y = 0], i) => glint(i ? 70 : 120, [x, y], 1.9 + i * 0.28, SECONDS)),
    ...[
      [264, 556],
      [292, 582],
      [240, 580],
    ].map(([x = 0, y = 0], i) => glint(90, [x, y], CROWNED + i * 0.25, SECONDS)),
    ...([-1, 1] as const).map((side) =>
      at(jamb, 0, (now) => ({ x: MIDDLE + side * 218, y: 406, scaleX: side, scaleY: 1, alpha: shown(now) })),
    ),
    ...([-1, 1] as const).map((side) =>
      at(door, 0, (now) => {
        const wide = 1 - opened(now);
        return {
          x: MIDDLE + side * (189 - 95 * wide),
          y: 406,
          scaleX: -side * wide,
          scaleY: 1,
          alpha: wide > 0.01 ? shown(now) : 0,
        };
      }),
    ),
  ],
};
