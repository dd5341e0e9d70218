import { linear, radial, seeded, times } from '../drawing';
import type { MovieSource } from '../svga';
import { before, meeting, title } from './meeting';
import {
  balloon,
  blend,
  clouds,
  type Drawing,
  during,
  ease,
  glint,
  glow,
  HIDDEN,
  motes,
  part,
  rays,
  SCREEN,
  wide,
} from './stage';

const SECONDS = 6.5;
const MIDDLE = 187.5;
const END = 5.2;
/** From when its arms are around the two. */
const HUG = 2.85;
const at = before(SECONDS, 0.12);
const whole = (now: number) => during(now, 0, SECONDS - 0.05, 0.5);

const morning: Drawing = {
  body: `<defs>${linear('sky', ['#ffb8d0', '#ffc9d0', '#ffdcc8', '#f6b6cc', '#b583cf', '#6e4aa8', '#46307e'])}${linear('edge', ['#fff/.3', ...Array(13).fill('#fff')])}<mask id="soft"><rect width="375" height="812" fill="url(#edge)"/></mask></defs><rect width="375" height="812" fill="url(#sky)" mask="url(#soft)"/>`,
  ...SCREEN,
  dots: 0.8,
};

const paints = `${radial('plush', ['#ffe2b8', '#e9ae72', '#c07a44', '#8f5230'], [0.42, 0.3, 0.78])}${radial('light', ['#fff6e2', '#ffe4bd', '#e9b982'], [0.45, 0.35, 0.7])}${radial('pad', ['#ffd0d0', '#f59aa8', '#c8657c'], [0.4, 0.3, 0.8])}<filter id="fur" x="-8%" y="-8%" width="116%" height="116%"><feTurbulence type="fractalNoise" baseFrequency=".32" numOctaves="2" seed="5"/><feDisplacementMap in="SourceGraphic" scale="5.500"/></filter>`;

/** Short hairs that catch the light. */
function hairs(seed: string, x: number, y: number, rx: number, ry: number, count: number): string {
  const random = seeded(seed);
  return times(count, () => {
    const turn = random() * 2 * Math.PI;
    const far = Math.sqrt(random()) * 0.93;
    const [left, down] = [x + rx * far * Math.cos(turn), y + ry * far * Math.sin(turn)];
    return `<path d="M${left} ${down}l${1.6 * Math.cos(turn)} ${3.4 + random() * 2}" stroke="${random() < 0.5 ? '#fff0d0' : '#8f5230'}" stroke-width=".9" opacity=".3" stroke-linecap="round"/>`;
  });
}

const bear: Drawing = {
  body: `<defs>${paints}${linear('bow', ['#ff8fb0', '#e83a72', '#a01550'])}${radial('eye', ['#6a4a3a', '#22120e'], [0.35, 0.3, 0.7])}</defs>
<g filter="url(#fur)"><ellipse cx="150" cy="276" rx="104" ry="112" fill="url(#plush)"/><ellipse cx="150" cy="288" rx="66" ry="78" fill="url(#light)"/><circle cx="78" cy="48" r="33" fill="url(#plush)"/><circle cx="222" cy="48" r="33" fill="url(#plush)"/><ellipse cx="150" cy="112" rx="100" ry="90" fill="url(#plush)"/></g>
<circle cx="79" cy="51" r="18" fill="url(#pad)"/><circle cx="221" cy="51" r="18" fill="url(#pad)"/><g filter="url(#fur)"><ellipse cx="150" cy="112" rx="98" ry="88" fill="url(#plush)"/><ellipse cx="150" cy="142" rx="46" ry="36" fill="url(#light)"/></g>
${hairs('head', 150, 106, 92, 80, 240)}${hairs('body', 150, 284, 96, 100, 200)}
<ellipse cx="84" cy="134" rx="17" ry="11" fill="#ff8f9a" opacity=".5"/><ellipse cx="216" cy="134" rx="17" ry="11" fill="#ff8f9a" opacity=".5"/>
<g><ellipse cx="112" cy="104" rx="11" ry="13" fill="url(#eye)"/><ellipse cx="188" cy="104" rx="11" ry="13" fill="url(#eye)"/><circle cx="108.500" cy="99" r="4.200" fill="#fff"/><circle cx="184.500" cy="99" r="4.200" fill="#fff"/><circle cx="116" cy="109" r="1.800" fill="#fff" opacity=".8"/><circle cx="192" cy="109" r="1.800" fill="#fff" opacity=".8"/></g>
<path d="M132 122Q150 112 168 122 166 138 150 140 134 138 132 122Z" fill="#4a2a24"/><ellipse cx="144" cy="122" rx="7" ry="3" fill="#fff" opacity=".55"/><path d="M150 140V150M150 150Q140 162 128 154M150 150Q160 162 172 154" stroke="#5a342a" stroke-width="3" stroke-linecap="round" fill="none"/>
<g transform="translate(150 204)"><path d="M-6 0C-30-26-56-20-56 2-56 22-30 22-6 4ZM6 0C30-26 56-20 56 2 56 22 30 22 6 4Z" fill="url(#bow)"/><path d="M-14 0Q-34-10-46-4M14 0Q34-10 46-4" stroke="#fff" stroke-width="2" opacity=".5" fill="none"/><rect x="-11" y="-11" width="22" height="24" rx="8" fill="#ff6f9c"/><path d="M-6-6Q0-9 6-6" stroke="#fff" stroke-width="2" opacity=".7" fill="none"/></g>`,
  width: 300,
  height: 392,
  dots: 2,
};

/** From the shoulder, at its left end, to the paw. */
const arm: Drawing = {
  body: `<defs>${paints}</defs><g filter="url(#fur)"><path d="M34 10C66 2 118 10 146 20 172 30 172 64 146 70 110 76 62 74 36 70 4 64 4 20 34 10Z" fill="url(#plush)"/></g>${hairs('arm', 86, 40, 70, 26, 90)}<ellipse cx="146" cy="45" rx="14" ry="17" fill="url(#pad)"/>${[-14, 0, 14].map((dy) => `<ellipse cx="162" cy="${45 + dy}" rx="4.500" ry="5" fill="url(#pad)"/>`).join('')}`,
  width: 180,
  height: 82,
  dots: 2,
};

/** It looks over the clouds, comes up, and breathes. */
const up = (now: number) =>
  0.34 * ease.over(part(now, 0.35, 0.85), 1.5) +
  0.66 * ease.over(part(now, 1.2, 1.85), 1) -
  ease.in(part(now, END + 0.05, SECONDS - 0.35));
const standing = (now: number) => ({
  x: MIDDLE,
  y: 428 + 430 * (1 - up(now)) + 2 * Math.sin(now * 2.4),
  turn: 3 * Math.sin(now * 2) * during(now, 0.6, HUG, 0.4) + 2.5 * Math.sin(now * 1.8) * during(now, HUG, END, 0.6),
  alpha: during(now, 0.2, SECONDS - 0.3, 0.2),
});

/** The arms wave at first, and then hold the two from behind: no face is covered. */
const holding = (side: -1 | 1) => (now: number) => {
  const { y, alpha } = standing(now);
  if (up(now) < 0.4 && now < 2) return HIDDEN;
  const close = ease.over(part(now, HUG, HUG + 0.5), 1.2) * (1 - ease.both(part(now, END - 0.2, END + 0.1)));
  const wave = -46 + 14 * Math.sin(now * 9);
  const angle = (wave * Math.PI) / 180;
  const [openX, openY] = [104 + 66 * Math.cos(angle), y + 30 + 66 * Math.sin(angle)];
  return {
    x: MIDDLE + side * blend(openX, 112, close),
    y: blend(openY, 630, close),
    scaleX: side,
    scaleY: 1,
    turn: side * blend(wave, 152, close),
    alpha,
  };
};

const cloud = (seed: string, width: number, high: number, near: number, x: number, y: number, drift: number) =>
  at(clouds(seed, width, high, ['#ffffff', '#ffd3e2', '#b98ad0']), near, (now) => ({
    x: x + drift * (now - 3),
    y: y + 240 * (1 - ease.out(part(now, 0, 0.9))) + 300 * ease.in(part(now, END + 0.2, SECONDS - 0.05)),
    alpha: whole(now),
  }));

const SWEETS = [
  ['#ff9dbb', '#e83a72'],
  ['#c3a3f2', '#8558bd'],
  ['#ffd08a', '#e88a4a'],
] as const;
const balloons = Array.from({ length: 9 }, (_, i) => {
  const random = seeded(`balloon${i}`);
  const [x, start, size] = [24 + ((i * 157) % 330), 0.5 + i * 0.42, 0.5 + 0.5 * random()];
  return at(balloon(SWEETS[i % SWEETS.length] ?? SWEETS[0], 52), 0.1 + size * 0.3, (now) => {
    const age = now - start;
    if (age < 0) return HIDDEN;
    return {
      x: x + 12 * Math.sin(age * 1.6 + i),
      y: 640 - age * (130 + 60 * size),
      scale: size,
      turn: 6 * Math.sin(age * 2 + i),
      alpha: part(age, 0, 0.3) * during(now, 0, SECONDS - 0.2, 0.4),
    };
  });
});

/** A bear looks over the clouds of a morning, and hugs two people for each other. */
export const hugForMe: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(morning), 0, (now) => ({ x: MIDDLE, y: 406, alpha: whole(now) })),
    at(glow(700, '#fff4dc', 0.95), 0.02, (now) => ({ x: MIDDLE, y: 330, alpha: whole(now) })),
    at(rays('morning', 700, '#fff6e0', 24), 0.04, (now) => ({
      x: MIDDLE,
      y: 330,
      turn: now * 8,
      alpha: 0.85 * during(now, 0.8, END + 0.4, 0.8),
    })),
    cloud('away', 560, 150, 0.12, 150, 470, 6),
    ...balloons,
    at(bear, 0.3, standing),
    cloud('heap', 620, 210, 0.4, 200, 716, -7),
    ...motes('fluff', 24, ['#ffffff', '#ffd0e0', '#fff0c8'], 0.8, SECONDS - 0.2, SECONDS),
    at(arm, 0.35, holding(-1)),
    at(arm, 0.35, holding(1)),
    ...meeting(at, { come: 1.9, end: END, gone: SECONDS, y: 590 }),
    cloud('front', 680, 250, 0.9, 180, 800, 9),
    ...title(at, '替我抱抱你', { from: 3.2, to: END, y: 744 }),
    ...Array.from({ length: 5 }, (_, i) =>
      glint(60 + 24 * (i % 2), [90 + i * 48, 730 + 14 * (i % 3)], 3.9 + i * 0.1, SECONDS),
    ),
  ],
};
