import { linear, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource, Pose } from '../svga';
import { before, meeting, title } from './meeting';
import { type Drawing, during, ease, glint, glow, HIDDEN, motes, part, SCREEN, wide } from './stage';

const SECONDS = 6.5;
const MIDDLE = 187.5;
/** When the candles are blown out, and from when all goes. */
const [BLOWN, END] = [4.9, 5.2];
const at = before(SECONDS, 0.12);
const whole = (now: number) => during(now, 0, SECONDS - 0.05, 0.5);

/** A warm room out of focus. */
function room(): Drawing {
  const random = seeded('party');
  const lamp = () => {
    const [x, y, size] = [random() * 375, 40 + random() * 480, 9 + random() * 30];
    const colour = ['#ffd08a', '#ff8fb0', '#ffb36b', '#c99bff'][Math.floor(random() * 4)];
    return `<circle cx="${x}" cy="${y}" r="${size}" fill="${colour}" stroke="${colour}" stroke-opacity=".5" opacity="${0.07 + 0.2 * random()}"/>`;
  };
  return {
    body: `<defs>${linear('wall', ['#1d0a2e', '#3d1448', '#6e2452', '#a34a58', '#5a1f48', '#2c0f36'])}<filter id="far"><feGaussianBlur stdDeviation="1.6"/></filter></defs><rect width="375" height="812" fill="url(#wall)"/><g filter="url(#far)">${times(64, lamp)}</g>`,
    ...SCREEN,
    dots: 0.9,
  };
}

const table: Drawing = {
  body: `<defs>${linear('cloth', ['#fff1ea', '#f2b8b4', '#a2546c', '#4d1d44'])}${radial('light', ['#ffe6b8/.95', '#ffc98a/.3', '#ffc98a/0'])}</defs><path d="M0 60Q230-10 460 60V240H0Z" fill="url(#cloth)"/><ellipse cx="230" cy="52" rx="170" ry="36" fill="url(#light)"/>`,
  width: 460,
  height: 240,
  dots: 1.1,
};

const berry = (x: number, y: number, size: number) =>
  `<g transform="translate(${x} ${y})scale(${size})"><path d="M0 11C-9 5-10-5-5-8 0-10 0-10 5-8 10-5 9 5 0 11Z" fill="url(#berry)"/><path d="M-6-8l3 1 3-4 3 4 3-1-3 5h-6Z" fill="#5fb868"/>${[
    [-3, -2],
    [3, -2],
    [0, 2],
    [-2, 5],
    [2, 6],
  ]
    .map(([dx, dy]) => `<circle cx="${dx}" cy="${dy}" r=".8" fill="#ffe9a0"/>`)
    .join(
      '',
    )}<path d="M-5-3Q-4-6-1-6" stroke="#fff" stroke-width="1.6" stroke-linecap="round" fill="none" opacity=".8"/></g>`;

/** One tier: its side, the icing that runs down, cream around its foot and fruit on top. */
function tier(seed: string, width: number, height: number, [light, base, shade]: [string, string, string]): Drawing {
  const random = seeded(seed);
  const [half, flat, foot] = [width / 2, width * 0.085, height - 12];
  const top = flat + 14;
  const drips = 11;
  let icing = `M0 ${top}`;
  for (let i = 0; i < drips; i++) {
    const step = width / drips;
    const long = 10 + random() * height * 0.24;
    const bulge = flat * 0.9 * Math.sin((Math.PI * (i + 0.5)) / drips);
    icing += `q${step * 0.06} ${long + bulge * 0.4} ${step * 0.5} ${long + bulge * 0.4}t${step * 0.5}-${long + bulge * 0.4}`;
  }
  const dollop = (i: number) => {
    const turn = Math.PI * ((i + 0.5) / 15);
    const [x, y] = [half - half * 0.98 * Math.cos(turn), foot - flat * 0.2 + flat * Math.sin(turn)];
    return `<circle cx="${x}" cy="${y}" r="${width * 0.036 + 3}" fill="url(#cream)"/>`;
  };
  const rim = (i: number) => {
    const turn = Math.PI * (0.08 + (0.84 * i) / 6);
    return berry(half - half * 0.86 * Math.cos(turn), top - 5 + flat * 0.72 * Math.sin(turn), 0.78);
  };
  return {
    body: `<defs>${linear('side', [shade, base, light, light, base, shade], [1, 0])}${linear('ice', ['#e58fa8', '#fff2f4', '#ffffff', '#ffe6ec', '#d87f9c'], [1, 0])}${radial('cream', ['#ffffff', '#fff0ee', '#eab0bc'], [0.4, 0.32, 0.75])}${radial('berry', ['#ff9aa0', '#f23a5c', '#a00c38'], [0.36, 0.3, 0.8])}</defs>
<path d="M0 ${top}V${foot}A${half} ${flat} 0 0 0 ${width} ${foot}V${top}Z" fill="url(#side)"/>
${times(9, (i) => `<circle cx="${width * (0.12 + 0.095 * i)}" cy="${foot - height * 0.26 + flat * 0.7 * Math.sin((Math.PI * (i + 1)) / 10)}" r="2.6" fill="#fff4c8" stroke="#d99a4a" stroke-width=".7"/>`)}
<path d="${icing}A${half} ${flat} 0 0 0 0 ${top}Z" fill="url(#ice)"/><ellipse cx="${half}" cy="${top}" rx="${half}" ry="${flat}" fill="#fffafa"/><ellipse cx="${half}" cy="${top}" rx="${half * 0.9}" ry="${flat * 0.82}" fill="#ffe3ea"/>
${times(15, dollop)}${times(7, rim)}`,
    width,
    height: height + flat + 14,
    dots: 2,
  };
}

const TIERS = [
  { drawing: tier('low', 262, 104, ['#ffd9e4', '#ff9dbb', '#c9587f']), y: 506, from: 0.35 },
  { drawing: tier('middle', 196, 92, ['#fff0d0', '#ffd08a', '#c98a4a']), y: 422, from: 0.62 },
  { drawing: tier('high', 132, 80, ['#e9dcff', '#c3a3f2', '#8558bd']), y: 348, from: 0.89 },
];

/** Each tier falls into its place and gives way a little. */
const landed = (i: number, now: number): Pose => {
  const { y = 0, from = 0 } = TIERS[i] ?? {};
  const come = part(now, from, from + 0.42);
  if (!come) return HIDDEN;
  const soft = Math.exp(-7 * Math.max(0, now - from - 0.3)) * Math.sin(Math.max(0, now - from - 0.3) * 22) * 0.09;
  const go = ease.in(part(now, END + (2 - i) * 0.06, SECONDS - 0.25));
  return {
    x: MIDDLE,
    y: y - 420 * (1 - ease.in(come)) + 460 * go,
    scaleX: 1 + soft,
    scaleY: 1 - soft,
    alpha: part(come, 0, 0.3) * (1 - part(go, 0.5, 1)),
  };
};

const wax = (colour: string): Drawing => ({
  body: `<defs>${linear('wax', ['#ffffff', colour, colour], [1, 0])}</defs><rect x="2" y="8" width="8" height="42" rx="3" fill="url(#wax)"/>${times(5, (i) => `<path d="M2 ${20 + i * 8}L10 ${14 + i * 8}" stroke="#fff" stroke-width="2.4"/>`)}<path d="M6 9V3" stroke="#5a2f3a" stroke-width="1.4"/>`,
  width: 12,
  height: 52,
  dots: 3,
});
const flame: Drawing = {
  body: `<defs>${linear('flame', ['#fff6c0', '#ffd45c', '#ff8f3a', '#ff6a4a/.5'])}</defs><path d="M12 1C18 12 22 19 21 27 20 35 4 35 3 27 2 19 7 12 12 1Z" fill="url(#flame)"/><path d="M12 15C15 21 16 24 15.500 28 14.500 32 9.500 32 8.500 28 8 24 9.500 21 12 15Z" fill="#fffdf0"/>`,
  width: 24,
  height: 36,
  dots: 3,
};

const candles = [-40, -20, 0, 20, 40].flatMap((dx, i): Actor[] => {
  const lit = 1.55 + i * 0.13;
  const out = BLOWN + i * 0.05;
  const stand = (now: number) => {
    const pose = landed(2, now);
    return { ...pose, x: pose.x + dx, y: pose.y - 62 + 8 * Math.cos(dx / 26), scaleX: 1, scaleY: 1 };
  };
  const burning = (now: number) => ease.over(part(now, lit, lit + 0.25), 2) * (1 - part(now, out, out + 0.12));
  return [
    at(glow(150, '#ffc46a', 0.75), 0.2, (now) => {
      const { x, y, alpha = 1 } = stand(now);
      return { x, y: y - 42, scale: 0.9 + 0.08 * Math.sin(now * 17 + i * 2), alpha: 0.85 * burning(now) * alpha };
    }),
    at(wax(['#ff8fb0', '#8fc4ff', '#ffd08a', '#a8e6b8', '#c3a3f2'][i] ?? '#ff8fb0'), 0.2, stand),
    at(flame, 0.2, (now) => {
      const { x, y, alpha = 1 } = stand(now);
      const power = burning(now);
      const lean = 9 * Math.sin(now * 6 + i) + 50 * part(now, out - 0.1, out + 0.1);
      return {
        x,
        y: y - 42,
        turn: lean,
        scaleX: 0.9 * power,
        scaleY: power * (1 + 0.12 * Math.sin(now * 21 + i * 1.9)),
        alpha: power > 0.02 ? alpha : 0,
      };
    }),
  ];
});

/** Paper in all colours, thrown when the wish is made. */
function confetti(): Actor[] {
  const random = seeded('confetti');
  const colours = ['#ff6f9c', '#ffd45c', '#8fc4ff', '#a8e6b8', '#c3a3f2'];
  return Array.from({ length: 46 }, (_, i) => {
    const colour = colours[i % 5] ?? '#ffffff';
    const paper = {
      body: `<rect x="1" y="1" width="8" height="5" rx="1" fill="${colour}"/>`,
      width: 10,
      height: 7,
      dots: 2,
    };
    const [side, force, high, spin] = [i % 2 ? 1 : -1, 60 + 300 * random(), 500 + 340 * random(), 200 + 500 * random()];
    const start = 2.35 + 0.12 * random();
    return at(paper, 0.5, (now) => {
      const age = now - start;
      if (age < 0 || age > 3) return HIDDEN;
      const slow = 1 - Math.exp(-1.5 * age);
      return {
        x: MIDDLE - side * 190 + side * force * slow * 1.15 + 9 * Math.sin(age * 5 + i),
        y: 640 - high * slow * 1.2 + 92 * age ** 2,
        turn: spin * age,
        scaleX: 1.2,
        scaleY: 1.2 * Math.cos(age * 8 + i),
        alpha: 1 - part(age, 2.2, 3),
      };
    });
  });
}

/** A cake falls into place tier by tier, its candles light up, and a wish is free. */
export const makeAWish: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(room()), 0, (now) => ({ x: MIDDLE, y: 406, alpha: whole(now) })),
    at(glow(760, '#ffb36b', 0.7), 0.05, (now) => ({
      x: MIDDLE,
      y: 330,
      scale: 1 + 0.02 * Math.sin(now * 13),
      alpha: during(now, 1.5, BLOWN + 0.3, 0.5),
    })),
    at(table, 0.1, (now) => ({
      x: MIDDLE,
      y: 684 + 200 * (1 - ease.out(part(now, 0, 0.5))),
      scaleX: 1,
      scaleY: 1.2,
      alpha: whole(now),
    })),
    ...TIERS.map(({ drawing }, i) => at(drawing, 0.2, (now) => landed(i, now))),
    ...candles,
    ...confetti(),
    ...motes('wish', 26, ['#ffe0a0', '#ffc0dc', '#fff4d8'], 1.6, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: 2, end: END, gone: SECONDS, y: 640 }),
    ...title(at, '许个愿吧', { from: 3, to: END, y: 742 }),
    ...Array.from({ length: 5 }, (_, i) =>
      glint(60 + 24 * (i % 2), [100 + i * 44, 728 + 14 * (i % 3)], 3.7 + i * 0.1, SECONDS),
    ),
    ...[
      [90, 470],
      [262, 400],
      [150, 330],
      [290, 500],
    ].map(([x = 0, y = 0], i) => glint(54, [x, y], 1.5 + i * 0.5, SECONDS)),
  ],
};
