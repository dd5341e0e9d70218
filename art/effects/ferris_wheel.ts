import { linear, mix, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource } from '../svga';
import { night } from './heavens';
import { before, meeting, title } from './meeting';
import { blend, type Drawing, during, ease, glint, glow, HIDDEN, heartAt, motes, part, SCREEN, wide } from './stage';

const SECONDS = 7;
const MIDDLE = 187.5;
/** When the lamps run over the wheel, when they draw a heart, and from when it goes. */
const [LIT, HEART, END] = [1.35, 3.3, 5.75];
/** The hub, how far from it the cabins hang, and the quay. */
const [HUB, REACH, QUAY] = [268, 152, 520];
const CABINS = 12;
const WIDE = 340;

const at = before(SECONDS, 0.12);

const around = (radius: number, degrees: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(WIDE / 2 + radius * Math.sin(angle)).toFixed(1)} ${(WIDE / 2 - radius * Math.cos(angle)).toFixed(1)}`;
};
const circle = (radius: number, look: string) =>
  `<circle cx="${WIDE / 2}" cy="${WIDE / 2}" r="${radius}" fill="none" ${look}/>`;

/** Two rims with a lattice between them, and pairs of spokes that cross as on a bicycle. */
const wheel: Drawing = {
  body: `<defs>${linear('steel', ['#fff2dc', '#c9b8c8', '#6f7fa0', '#e9cfc0'], [1, 1])}${radial('hub', ['#fff6d8', '#ffc873', '#b4614a', '#4a2a4c'], [0.4, 0.35, 0.7])}</defs>
<g stroke="#0d2a40" stroke-opacity=".55" fill="none">${circle(154, 'stroke-width="5"')}${circle(134, 'stroke-width="4"')}</g>
<g stroke="url(#steel)" fill="none" stroke-linecap="round">
<path d="${times(CABINS * 4, (i) => `M${around(i % 2 ? 154 : 134, i * 7.5)}L${around(i % 2 ? 134 : 154, (i + 1) * 7.5)}`)}" stroke-width="1.1"/>
<path d="${times(CABINS, (i) => `M${around(17, i * 30 - 42)}L${around(134, i * 30)}M${around(17, i * 30 + 42)}L${around(134, i * 30)}`)}" stroke-width="1.500"/>
<path d="${times(CABINS, (i) => `M${around(12, i * 30 + 15)}L${around(134, i * 30 + 15)}`)}" stroke-width=".7" opacity=".7"/>
${circle(154, 'stroke-width="3"')}${circle(134, 'stroke-width="2.200"')}${circle(74, 'stroke-width="1.200"')}</g>
${circle(154.8, 'stroke="#fff" stroke-opacity=".7" stroke-width=".7"')}
<circle cx="170" cy="170" r="20" fill="url(#hub)" stroke="#ffe6b0" stroke-width="1.500"/>${times(CABINS, (i) => `<circle cx="170" cy="154.500" r="1.300" fill="#5a2f3c" transform="rotate(${i * 30} 170 170)"/>`)}`,
  width: WIDE,
  height: WIDE,
  dots: 2,
};

const lamp = (x: number | string, y: number | string, size: number, colour: string) =>
  `<circle cx="${x}" cy="${y}" r="${size * 3.4}" fill="${colour}" opacity=".17"/><circle cx="${x}" cy="${y}" r="${size * 2}" fill="${colour}" opacity=".4"/><circle cx="${x}" cy="${y}" r="${size}" fill="${mix(colour, '#ffffff', 0.75)}"/>`;

/** Every third lamp of each spoke and rim: the three pictures lit in turn let light run outwards. */
const lamps = [0, 1, 2].map((third): Drawing => {
  const one = (i: number) => {
    const colour = ['#ffc45c', '#ff7d6b', '#5fe0d0'][i % 3] ?? '#ffffff';
    const row = times(4, (k) => {
      const [x, y] = around(34 + (k * 3 + third) * 8.4, i * 15).split(' ') as [string, string];
      return lamp(x, y, 1.7 + k * 0.2, colour);
    });
    const [x, y] = around(154, i * 15 + third * 5).split(' ') as [string, string];
    return row + lamp(x, y, 2.5, '#ffd27a');
  };
  return { body: times(24, one), width: WIDE, height: WIDE, dots: 1.5 };
});

/** The lamps that draw a heart. They don't turn with the wheel. */
const heart: Drawing = {
  body: `<defs><filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="9"/></filter></defs>${[
    [92, 54, 2.6, '#ff5f7d'],
    [70, 42, 2.1, '#ff8f86'],
    [48, 30, 1.7, '#ffc08a'],
  ]
    .map(([reach = 0, count = 0, size = 0, colour = ''], ring) => {
      const points = Array.from({ length: Number(count) }, (_, i) =>
        heartAt(i / Number(count)).map((value) => 120 + value * Number(reach)),
      );
      const line = ring
        ? ''
        : `<path d="M${points.map((point) => point.join(' ')).join('L')}Z" fill="#ff4f78" fill-opacity=".3" stroke="#ff4f78" stroke-width="8" filter="url(#soft)"/>`;
      return line + points.map(([x = 0, y = 0]) => lamp(x, y, Number(size), String(colour))).join('');
    })
    .join('')}`,
  width: 240,
  height: 240,
  dots: 1.6,
};

/** A cabin of glass with two seats, lit from within. */
const cabin = (light: string, deep: string): Drawing => ({
  body: `<defs>${linear('roof', [mix(light, '#ffffff', 0.45), light, deep])}${linear('shell', [deep, light, mix(light, '#ffffff', 0.5), light, deep], [1, 0])}${radial('glass', ['#fffbe2', '#ffe09a', '#f0a060'], [0.5, 0.4, 0.7])}${radial('halo', ['#ffd27a/.6', '#ffd27a/.2', '#ffd27a/0'])}</defs>
<circle cx="30" cy="36" r="30" fill="url(#halo)"/><path d="M30 5V16" stroke="#f4e2d0" stroke-width="2"/><circle cx="30" cy="5" r="3" fill="#ffe6b0" stroke="#8a5a48" stroke-width=".7"/>
<path d="M14 24H46V41H14Z" fill="url(#glass)"/><path d="M20 41V35Q20 32 23 32T26 35V41ZM34 41V35Q34 32 37 32T40 35V41Z" fill="#a8503c" opacity=".65"/>
<path d="M14 24V41M24.500 24V41M35.500 24V41M46 24V41" stroke="${deep}" stroke-width="1.400"/>
<path d="M10 25Q12 14 30 13 48 14 50 25 30 28 10 25Z" fill="url(#roof)"/><path d="M14 21Q19 16 29 15.500" stroke="#fff" stroke-width="1.300" stroke-linecap="round" opacity=".85" fill="none"/>
<path d="M11 40H49Q49 56 30 57 11 56 11 40Z" fill="url(#shell)"/><path d="M11 41.500H49" stroke="#fff0c8" stroke-width="1.400"/><path d="M30 53C25.500 50 24.500 47.500 26 46 27.500 44.800 29.500 45.500 30 47 30.500 45.500 32.500 44.800 34 46 35.500 47.500 34.500 50 30 53Z" fill="#fff4dc" opacity=".9"/>`,
  width: 60,
  height: 62,
  dots: 2.5,
});
const cabins = [cabin('#ff7d6b', '#9a2c48'), cabin('#ffc45c', '#a8602c'), cabin('#4fc9be', '#145a70')];

/** The legs that carry the hub; they stand on the quay. */
const legs: Drawing = {
  body: `<defs>${linear('leg', ['#fff0dc', '#b9a6bc', '#4a5a7c'], [1, 0.6])}</defs><g fill="none" stroke-linecap="round"><path d="M100 8L34 256M100 8L166 256" stroke="#0b2438" stroke-width="11"/><path d="M100 8L34 256M100 8L166 256" stroke="url(#leg)" stroke-width="7.500"/><path d="M98 9L32 256" stroke="#fff" stroke-opacity=".65" stroke-width="1.200"/><path d="M76 100H124M59 164H141M76 100L141 164M124 100L59 164" stroke="url(#leg)" stroke-width="2.200"/></g><circle cx="100" cy="12" r="11" fill="#ffd88c" stroke="#8a4a3c" stroke-width="1.500"/><circle cx="97" cy="9" r="3.500" fill="#fff" opacity=".9"/>`,
  width: 200,
  height: 260,
  dots: 2,
};

/** A town on the far side, the quay with its lamps, and what the water makes of their light. */
function shore(): Drawing {
  const random = seeded('shore');
  const house = (i: number) => {
    const [x, high, width] = [i * 17 - 12, 22 + random() * 52, 15 + random() * 12];
    const panes = times(
      7,
      () =>
        `<rect x="${x + 2 + random() * (width - 6)}" y="${96 - high + random() * (high - 8)}" width="2" height="2.600" fill="#ffd58a" opacity="${0.35 + random() * 0.6}"/>`,
    );
    return `<path d="M${x} 122V${94 - high}${random() < 0.4 ? `l${width / 2} -9l${width / 2} 9` : `h${width}`}V122Z" fill="url(#house)"/>${panes}`;
  };
  const streak = () => {
    const [x, y] = [random() * 420, 134 + random() ** 1.7 * 260];
    const halfWidth = 6 + random() * 34;
    return `<ellipse cx="${x}" cy="${y}" rx="${halfWidth}" ry="${0.5 + random() * 0.9}" fill="${['#ffd08a', '#ff9a80', '#7fe6da'][Math.floor(random() * 3)]}" opacity="${(0.5 * random() + 0.1) * (1 - (y - 130) / 330)}"/>`;
  };
  const post = (i: number) => {
    const x = 22 + i * 47;
    return `<path d="M${x} 128V98" stroke="#0a1c2e" stroke-width="2"/><circle cx="${x}" cy="96" r="12" fill="url(#light)"/><circle cx="${x}" cy="96" r="3" fill="#fffbe0"/><ellipse cx="${x}" cy="200" rx="5" ry="66" fill="url(#light)" opacity=".6"/>`;
  };
  return {
    body: `<defs>${linear('house', ['#2b6070', '#123a50'])}${linear('water', ['#1d6a78', '#0f4560', '#092a48', '#061a34', '#04122a'])}${linear('stone', ['#5a6478', '#1a2c44'])}${radial('light', ['#ffe6a8/.9', '#ffc46a/.3', '#ffc46a/0'])}</defs><g opacity=".85">${times(26, house)}</g><rect y="124" width="420" height="296" fill="url(#water)"/>${times(190, streak)}<rect y="118" width="420" height="12" fill="url(#stone)"/><path d="M0 118.500H420" stroke="#ffd9a8" stroke-opacity=".7"/>${times(9, post)}`,
    width: 420,
    height: 420,
    dots: 1.7,
  };
}

/** Lanterns of paper, let go on the quay. */
function lanterns(): Actor[] {
  const random = seeded('lanterns');
  const lantern: Drawing = {
    body: `<defs>${linear('paper', ['#ff9a5c', '#ffb868', '#ffe39a', '#fffbe0'])}${radial('halo', ['#ffb45c/.6', '#ff9a4a/.2', '#ff9a4a/0'])}</defs><circle cx="30" cy="34" r="30" fill="url(#halo)"/><path d="M18 22Q18 12 30 12T42 22L39 46H21Z" fill="url(#paper)"/><path d="M26 12.500Q23 28 26 46M34 12.500Q37 28 34 46" stroke="#d9682c" stroke-opacity=".45" fill="none"/><ellipse cx="30" cy="46" rx="9" ry="1.800" fill="#fff"/>`,
    width: 60,
    height: 66,
    dots: 2,
  };
  return Array.from({ length: 20 }, (_, i) => {
    const [x, start, near, phase] = [(i * 137.5) % 375, blend(1.7, 4.6, random()), random() ** 1.6, random() * 6];
    return at(lantern, 0.1, (now) => {
      const age = now - start;
      if (age <= 0 || now > SECONDS - 0.15) return HIDDEN;
      return {
        x: x + 12 * Math.sin(age * 0.9 + phase),
        y: QUAY - 6 - (70 + 90 * near) * age - 14 * age ** 2,
        scale: 0.26 + 0.62 * near,
        turn: 5 * Math.sin(age * 1.3 + phase),
        alpha: during(now, start, SECONDS - 0.15, 0.45) * (0.88 + 0.12 * Math.sin(age * 13 + phase)),
      };
    });
  });
}

/** It unfolds from its hub as a flower does, and folds again. */
const open = (now: number) =>
  ease.over(part(now, 0.45, 1.4), 0.9) * (1 - ease.in(part(now, END + 0.1, SECONDS - 0.35)));
const turned = (now: number) => 13 * now - 120 * (1 - open(now));
const stands = (now: number) => during(now, 0.15, SECONDS - 0.2, 0.3);
const whole = (now: number) => during(now, 0, SECONDS - 0.03, 0.45);

/** A wheel lights up over the water, carries its cabins to the best view, and draws a heart. */
export const theBestView: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(
      night(
        'quay',
        ['#04142c', '#08294a', '#0e4a68', '#2b7d88', '#f0a67c', '#ff8f78', '#1d6a78', '#0d3450'],
        '#ff9f80',
      ),
      0,
      (now) => ({ x: MIDDLE, y: 406, alpha: whole(now) }),
    ),
    at(glow(620, '#ffb07a', 0.75), 0.05, (now) => ({
      x: MIDDLE,
      y: HUB + 20,
      scale: 0.95 + 0.05 * Math.sin(now * 3),
      alpha: 0.8 * during(now, LIT, END + 0.5, 0.6),
    })),
    ...lanterns(),
    at(wide(shore()), 0.12, (now) => ({ x: MIDDLE, y: QUAY + 86, alpha: whole(now) })),
    at(wheel, 0.2, (now) => ({
      x: MIDDLE,
      y: HUB,
      scale: open(now),
      turn: turned(now),
      alpha: open(now) > 0.02 ? stands(now) : 0,
    })),
    ...lamps.map((drawing, i) =>
      at(drawing, 0.2, (now) => ({
        x: MIDDLE,
        y: HUB,
        scale: open(now),
        turn: turned(now),
        alpha:
          during(now, LIT + i * 0.16, END + 0.3 + i * 0.1, 0.2) *
          (0.5 + 0.5 * Math.max(0, Math.sin(now * 7 - i * 2.1))) *
          (1 - 0.45 * during(now, HEART, END, 0.4)),
      })),
    ),
    at(heart, 0.2, (now) => ({
      x: MIDDLE,
      y: HUB,
      scale: ease.over(part(now, HEART, HEART + 0.5), 2) * (1 + 0.05 * Math.sin(now * 7)),
      alpha: during(now, HEART, END + 0.15, 0.25),
    })),
    at(legs, 0.2, (now) => {
      const grown = ease.out(part(now, 0.15, 0.75)) * (1 - ease.in(part(now, END + 0.5, SECONDS - 0.1)));
      return { x: MIDDLE, y: QUAY + 2 - 130 * grown, scaleX: 1, scaleY: grown, alpha: grown > 0.01 ? stands(now) : 0 };
    }),
    ...Array.from({ length: CABINS }, (_, i) =>
      at(cabins[i % 3] ?? wheel, 0.2, (now) => {
        const angle = ((turned(now) + i * 30) * Math.PI) / 180;
        const size = open(now);
        const swing = 5 * Math.sin(now * 2.4 + i) + 26 * (1 - size);
        return {
          x: MIDDLE + REACH * size * Math.sin(angle),
          y: HUB - REACH * size * Math.cos(angle) + 24 * size,
          scale: 0.92 * size,
          turn: swing,
          alpha: size > 0.05 ? stands(now) : 0,
        };
      }),
    ),
    ...motes('wheel', 20, ['#ffe0a0', '#ffc0a8', '#b8fff2'], 1.6, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: 2.1, end: END, gone: SECONDS, y: 636 }),
    ...title(at, '最好的风景', { from: 3.5, to: END, y: 742 }),
    ...Array.from({ length: 6 }, (_, i) =>
      glint(60 + 24 * (i % 2), [80 + i * 43, 728 + 14 * (i % 3)], 4.3 + i * 0.1, SECONDS),
    ),
    ...[
      [187, 112],
      [320, 210],
      [70, 180],
      [290, 380],
      [96, 360],
    ].map(([x = 0, y = 0], i) => glint(76, [x, y], 1.7 + i * 0.4, SECONDS)),
  ],
};
