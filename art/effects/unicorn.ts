import { linear, mix, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource, Pose } from '../svga';
import { falling } from './falling';
import { before, meeting, title } from './meeting';
import {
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

const SECONDS = 6.8;
const MIDDLE = 187.5;
/** When it jumps onto the rainbow, when it gallops on its top, and from when it leaps off. */
const [JUMPS, TOP, END] = [0.75, 2.05, 5.5];
/** The middle of the rainbow's circle, and how far from it the unicorn runs. */
const [CENTRE, RUNS] = [590, 340];

const at = before(SECONDS, 0.08);

const shown = (now: number) => during(now, 0, SECONDS - 0.03, 0.45);

type Joint = readonly [x: number, y: number, thick: number];

/** A smooth shape along its joints, as thick at each as told. */
function limb(joints: readonly Joint[]): string {
  const joint = (i: number) => joints[Math.min(joints.length - 1, Math.max(0, i))] as Joint;
  const steps = (joints.length - 1) * 8;
  const line = Array.from({ length: steps + 1 }, (_, k) => {
    const [i, t] = [Math.floor(k / 8), (k % 8) / 8];
    const [a, b, c, d] = [joint(i - 1), joint(i), joint(i + 1), joint(i + 2)];
    const through = (n: 0 | 1 | 2) =>
      0.5 *
      (2 * b[n] +
        (c[n] - a[n]) * t +
        (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * t ** 2 +
        (3 * b[n] - a[n] - 3 * c[n] + d[n]) * t ** 3);
    return [through(0), through(1), through(2)] as const;
  });
  const side = (sign: number) =>
    line.map(([x, y, thick], k) => {
      const [from, to] = [line[Math.max(0, k - 1)] ?? [x, y], line[Math.min(steps, k + 1)] ?? [x, y]];
      const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
      const share = (sign * thick) / 2 / (Math.hypot(dx, dy) || 1);
      return `${(x - dy * share).toFixed(1)} ${(y + dx * share).toFixed(1)}`;
    });
  return `M${side(1).join('L')}L${side(-1).reverse().join('L')}Z`;
}

/** A lock of hair that waves once and ends in a point. */
function lock([x, y]: readonly [number, number], degrees: number, length: number, thick: number, colour: string) {
  const angle = (degrees * Math.PI) / 180;
  const on = (along: number, aside: number) =>
    `${(x + length * along * Math.cos(angle) - aside * Math.sin(angle)).toFixed(1)} ${(y + length * along * Math.sin(angle) + aside * Math.cos(angle)).toFixed(1)}`;
  const wave = length * 0.2;
  return `<path d="M${on(-0.03, 0)}C${on(0.12, -thick)} ${on(0.62, wave - thick * 0.7)} ${on(1, -wave * 0.4)}C${on(0.7, wave + thick * 0.5)} ${on(0.2, thick * 1.1)} ${on(-0.03, 0)}Z" fill="${colour}" stroke="${mix(colour, '#6a4ab8', 0.3)}" stroke-width=".6"/><path d="M${on(0.04, 0)}C${on(0.25, -thick * 0.2)} ${on(0.65, wave * 0.8)} ${on(0.92, -wave * 0.2)}" stroke="#fff" stroke-opacity=".5" stroke-width=".9" fill="none"/>`;
}
const HAIR = ['#ff9ac8', '#ffb8a8', '#c9a2ff', '#8fb4ff', '#7fe0e6'];
const hair = (share: number) => {
  const place = Math.min(0.999, Math.max(0, share)) * (HAIR.length - 1);
  return mix(HAIR[Math.floor(place)] ?? '#ffffff', HAIR[Math.floor(place) + 1] ?? '#ffffff', place % 1);
};

// The unicorn looks to the right. Each part is cut to its own box and hangs on a joint.
interface Limb {
  drawing: Drawing;
  middle: readonly [number, number];
  joint: readonly [number, number];
}
const MIDST = [165, 130] as const;
const cut = (
  [x, y, width, height]: readonly [number, number, number, number],
  joint: readonly [number, number],
  body: string,
): Limb => ({
  drawing: { body: `<g transform="translate(${-x} ${-y})">${body}</g>`, width, height, dots: 2.2 },
  middle: [x + width / 2, y + height / 2],
  joint,
});

const leg = (
  box: readonly [number, number, number, number],
  joints: readonly Joint[],
  [lit, shade]: readonly [string, string],
) => {
  const [[fromX, fromY] = [0, 0], [x, y] = [0, 0]] = joints.slice(-2);
  const turn = (Math.atan2(y - fromY, x - fromX) * 180) / Math.PI;
  const [root, next] = joints as [Joint, Joint];
  const back = (0.42 * root[2]) / Math.hypot(next[0] - root[0], next[1] - root[1]);
  const round: Joint = [root[0] - (next[0] - root[0]) * back, root[1] - (next[1] - root[1]) * back, root[2] * 0.4];
  const shape = limb([round, ...joints]);
  return cut(
    box,
    [root[0], root[1]],
    `<defs>${linear('coat', [lit, lit, shade, mix(shade, lit, 0.4)], [0.3, 1])}${linear('gold', ['#fff3c0', '#ffc65c', '#b9752c'], [0.4, 1])}<radialGradient id="root" gradientUnits="userSpaceOnUse" cx="${root[0]}" cy="${root[1]}" r="${root[2] * 0.66}"><stop offset=".3" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff"/></radialGradient><mask id="joins" maskUnits="userSpaceOnUse" x="${box[0]}" y="${box[1]}" width="${box[2]}" height="${box[3]}"><rect x="${box[0]}" y="${box[1]}" width="${box[2]}" height="${box[3]}" fill="url(#root)"/></mask><radialGradient id="edge" gradientUnits="userSpaceOnUse" cx="${root[0]}" cy="${root[1]}" r="${root[2] * 1.05}"><stop offset=".72" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff"/></radialGradient><mask id="edges" maskUnits="userSpaceOnUse" x="${box[0]}" y="${box[1]}" width="${box[2]}" height="${box[3]}"><rect x="${box[0]}" y="${box[1]}" width="${box[2]}" height="${box[3]}" fill="url(#edge)"/></mask></defs>
<g transform="translate(${x} ${y})rotate(${turn})"><path d="M-2 -4.500L10 -7 13 6 -1 4.500Z" fill="url(#gold)" stroke="#a8682c" stroke-width=".6" stroke-linejoin="round"/></g><path d="${shape}" fill="url(#coat)" mask="url(#joins)"/><path d="${shape}" fill="none" stroke="${mix(shade, '#8f80d0', 0.3)}" stroke-width=".8" mask="url(#edges)"/>
<g transform="translate(${x} ${y})rotate(${turn})">${lock([-5, 3], 150, 15, 6, mix(hair(0.6), '#ffffff', 0.55))}${lock([-4, -2], 172, 13, 5, mix(hair(0.4), '#ffffff', 0.6))}</g>`,
  );
};
const NEAR = ['#fbf8ff', '#d3c8f2'] as const;
const FAR = ['#d3cbf2', '#a8a0dc'] as const;
const foreNear = leg(
  [170, 118, 92, 110],
  [
    [196, 142, 30],
    [216, 160, 20],
    [242, 163, 11.5],
    [241, 184, 8],
    [229, 204, 7.5],
  ],
  NEAR,
);
const foreFar = leg(
  [176, 112, 148, 84],
  [
    [200, 138, 26],
    [232, 147, 16],
    [262, 146, 10.5],
    [286, 158, 7],
    [301, 170, 7],
  ],
  FAR,
);
const hindNear = leg(
  [10, 108, 118, 144],
  [
    [92, 142, 42],
    [97, 168, 29],
    [74, 188, 14],
    [57, 208, 8.5],
    [38, 230, 8],
  ],
  NEAR,
);
const hindFar = leg(
  [50, 116, 92, 142],
  [
    [104, 148, 34],
    [120, 172, 23],
    [104, 194, 12.5],
    [96, 216, 8],
    [80, 238, 7.5],
  ],
  FAR,
);

const TRUNK =
  'M76 130C80 118 94 112 108 114 124 117 138 125 152 124 164 123 170 116 178 106 190 90 198 66 212 50 217 44 222 40 229 40 238 41 243 48 248 57 254 67 263 78 269 86 273 92 272 101 266 104 260 107 254 105 250 101 244 96 236 95 229 93 222 92 219 96 218 102 216 114 219 126 217 140 214 156 204 168 188 171 168 175 146 173 128 166 118 163 110 164 100 168 84 170 72 158 72 146 72 140 74 134 76 130Z';
const trunk = cut(
  [60, -22, 230, 206],
  MIDST,
  `<defs>${linear('coat', ['#ffffff', '#ffffff', '#fcf9ff', '#eae2fb', '#c9bdee'], [-0.1, 1])}${linear('horn', ['#ffffff', '#ffe9a4', '#ffbe55', '#c47a2e'], [0.9, 0.5])}${radial('halo', ['#fff2b8/.9', '#ffd27a/.3', '#ffd27a/0'])}${radial('blush', ['#ff8fb4/.75', '#ff8fb4/0'])}<clipPath id="inside"><path d="${TRUNK}"/></clipPath><filter id="soft" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="5"/></filter></defs>
<circle cx="262" cy="6" r="27" fill="url(#halo)"/><path d="M216 47Q209 30 214 20 224 28 226 42Z" fill="#cfc4f0"/>
<path d="${TRUNK}" fill="url(#coat)" stroke="#b3a6e4" stroke-width=".8"/>
<g clip-path="url(#inside)"><g filter="url(#soft)"><path d="M218 92Q206 108 206 132 208 152 196 168L230 160V92Z" fill="#a394dc" opacity=".34"/><path d="M176 112Q166 136 176 168" stroke="#b0a2e2" stroke-width="8" fill="none" opacity=".3"/><path d="M120 118Q132 140 118 168" stroke="#b0a2e2" stroke-width="8" fill="none" opacity=".36"/><path d="M72 176Q140 186 210 170" stroke="#8f80d0" stroke-width="12" fill="none" opacity=".42"/><path d="M226 94Q240 92 238 74" stroke="#a394dc" stroke-width="5" fill="none" opacity=".6"/><path d="M84 124Q100 116 116 122M186 112Q202 90 212 62" stroke="#fff" stroke-width="8" fill="none"/><path d="M262 84Q274 92 266 106H250Q258 96 262 84Z" fill="#f5a9c4" opacity=".65"/></g><circle cx="236" cy="80" r="10" fill="url(#blush)"/></g>
<path d="M233 46L264 -8 244 50Q238 53 233 46Z" fill="url(#horn)" stroke="#b8722c" stroke-width=".7" stroke-linejoin="round"/><path d="M235.500 41Q241 44 246.500 44M239 35Q244 38 249 37M242.500 29Q247 31.500 251.500 30M246 23Q249.500 25 253.500 23.500M249.500 16.500Q252.500 18 256.500 16.500M253 10.500Q255.500 11.500 258.500 10.500" stroke="#a8602c" stroke-width="1.200" fill="none"/>
<path d="M222 45Q217 27 226 15 235 25 234 42 228 48 222 45Z" fill="#fff" stroke="#b3a6e4" stroke-width=".8"/><path d="M225 41Q222 29 226.500 21 231 29 230 40Z" fill="#ffb3cc"/>
<path d="M238 66Q243 57 250 65 247 72 241 71 239 69.500 238 66Z" fill="#3a2368"/><circle cx="245.500" cy="64.500" r="1.900" fill="#fff"/><circle cx="242.500" cy="68.500" r=".9" fill="#c9a2ff"/><path d="M236 67Q242 55.500 251 65M237 64L233.500 62M238.500 61.500L235.500 58.500M241 59.500L239 56" stroke="#2a1850" stroke-width="1.300" stroke-linecap="round" fill="none"/>
<ellipse cx="265.500" cy="91" rx="1.700" ry="2.500" fill="#a3557e" transform="rotate(-24 265 91)"/><path d="M266 99Q259 101 254 96.500" stroke="#a3557e" stroke-width="1.200" stroke-linecap="round" fill="none"/>`,
);

const mane = (() => {
  const random = seeded('mane');
  const crest = (share: number) => [blend(178, 226, share ** 0.85), blend(110, 40, share)] as const;
  const locks = times(22, (i) => {
    const share = ((i * 7) % 22) / 21;
    return lock(
      crest(share),
      168 + 26 * share + random() * 16,
      52 + random() * 34,
      11 + random() * 5,
      hair(share * 0.8 + random() * 0.2),
    );
  });
  const fore = times(4, (i) => lock([229 + i, 41 + i], 196 - i * 12, 32 - i * 4, 8, hair(0.1 + i * 0.16)));
  return cut([84, -4, 156, 150], [200, 80], locks + fore);
})();
const tail = (() => {
  const random = seeded('tail');
  const locks = times(20, (i) => {
    const share = ((i * 7) % 20) / 19;
    return lock(
      [80, 124 + share * 10],
      206 - 50 * share + random() * 8,
      84 + random() * 40,
      12 + random() * 6,
      hair(share),
    );
  });
  return cut([-50, 44, 140, 160], [80, 128], locks);
})();

/** Along the rainbow: up on the left, a gallop on its top, and down on the right. */
function running(now: number) {
  const come = ease.out(part(now, JUMPS, TOP));
  const go = ease.in(part(now, END - 0.15, SECONDS - 0.3));
  const degrees = -82 * (1 - come) + 86 * go;
  const angle = (degrees * Math.PI) / 180;
  const step = Math.sin(now * 8.4);
  return {
    x: MIDDLE + 18 + RUNS * Math.sin(angle),
    y: CENTRE - RUNS * Math.cos(angle) - 7 * step,
    turn: degrees * 0.72 + 3.2 * Math.cos(now * 8.4),
    scale: 0.98,
    alpha: now > JUMPS && go < 1 ? 1 : 0,
  };
}

/** A part moves with the whole and swings on its joint. */
const hung = ({ drawing, middle, joint }: Limb, swing: (now: number) => number) =>
  at(drawing, 0.3, (now): Pose => {
    const whole = running(now);
    const rotated = ([right, down]: readonly [number, number], degrees: number) => {
      const angle = (degrees * Math.PI) / 180;
      return [
        right * Math.cos(angle) - down * Math.sin(angle),
        right * Math.sin(angle) + down * Math.cos(angle),
      ] as const;
    };
    const [armX, armY] = rotated([middle[0] - joint[0], middle[1] - joint[1]], swing(now));
    const [x, y] = rotated([joint[0] - MIDST[0] + armX, joint[1] - MIDST[1] + armY], whole.turn);
    return { ...whole, x: whole.x + x * whole.scale, y: whole.y + y * whole.scale, turn: whole.turn + swing(now) };
  });
const gallop = (reach: number, phase: number) => (now: number) => reach * Math.sin(now * 8.4 + phase);

const morning: Drawing = {
  body: `<defs>${linear('sky', ['#3f86d8', '#6db4ee', '#a8dcf6', '#dff2f4', '#ffeede', '#ffd9d6', '#a9b4ee', '#5a74cc'])}${radial('sun', ['#fffdf0', '#fff2cc/.7', '#ffe6d0/.25', '#ffe6d0/0'])}</defs><rect width="375" height="812" fill="url(#sky)"/><circle cx="187" cy="270" r="280" fill="url(#sun)"/>`,
  ...SCREEN,
  dots: 0.8,
};

const rainbow: Drawing = {
  body: `<defs><filter id="soft"><feGaussianBlur stdDeviation="2.600"/></filter>${linear('feet', ['#fff', '#fff', '#fff', '#fff/0'])}<mask id="sinks"><rect width="500" height="250" fill="url(#feet)"/></mask></defs><g mask="url(#sinks)"><g filter="url(#soft)" fill="none">${[
    '#ff8fae',
    '#ffb98a',
    '#ffe9a0',
    '#a8efc0',
    '#8fdcf6',
    '#a9aaff',
    '#dca6f6',
  ]
    .map(
      (colour, i) =>
        `<path d="M${16 + i * 9} 250A${234 - i * 9} ${234 - i * 9} 0 0 1 ${484 - i * 9} 250" stroke="${colour}" stroke-width="10" opacity="${0.95 - i * 0.05}"/>`,
    )
    .join(
      '',
    )}</g><path d="M13 250A237 237 0 0 1 487 250" stroke="#fff" stroke-opacity=".8" stroke-width="1.500" fill="none"/></g>`,
  width: 500,
  height: 500,
  dots: 1.2,
};

const bank = (seed: string, colours: readonly [string, string, string], high: number, y: number, speed: number) =>
  at(clouds(seed, 760, high, colours), 0.4, (now) => ({
    x: 330 - speed * now + 0.4 * speed,
    y: y + 300 * (1 - ease.out(part(now, 0, 0.9))) + 340 * ease.in(part(now, SECONDS - 0.8, SECONDS)),
    alpha: shown(now),
  }));

/** Stars that its hooves strike from the rainbow. */
function strikes(): Actor[] {
  const random = seeded('hooves');
  const star: Drawing = {
    body: `<defs>${radial('halo', ['#fff6c8/.9', '#ffd98a/.3', '#ffd98a/0'])}</defs><circle cx="16" cy="16" r="16" fill="url(#halo)"/><path d="M16 5L18.600 13.400 27 16 18.600 18.600 16 27 13.400 18.600 5 16 13.400 13.400Z" fill="#fffdf0"/>`,
    width: 32,
    height: 32,
    dots: 2.5,
  };
  return Array.from({ length: 46 }, (_, i) => {
    const start = blend(JUMPS + 0.2, END + 0.6, i / 46);
    const from = running(start);
    const [aside, up, size] = [random() * 150 - 90, random() * 50, 0.3 + random() * 0.6];
    return at(star, 0.3, (now) => {
      const age = part(now, start, start + 0.95);
      if (age <= 0 || age >= 1) return HIDDEN;
      return {
        x: from.x + aside - 120 * age,
        y: from.y + 104 - up * Math.sin(age * Math.PI) + 34 * age ** 2,
        scale: size * (1 - 0.5 * age),
        turn: 160 * age,
        alpha: Math.min(1, 8 * age) * (1 - age ** 3),
      };
    });
  });
}

const blossoms = ['#ffc4da', '#ffffff', '#d9c8ff'].map(
  (colour): Drawing => ({
    body: `<defs>${radial('petal', ['#ffffff', colour, mix(colour, '#c46a9c', 0.35)], [0.4, 0.3, 0.8])}</defs><path d="M11 22C3 18 0 8 5 2 8 0 10 2 11 4 12 2 15 0 18 3 22 9 19 18 11 22Z" fill="url(#petal)"/>`,
    width: 23,
    height: 23,
    dots: 2.5,
  }),
);

/** A rainbow rises from the morning clouds, and a unicorn gallops over it to one single person. */
export const onlyForYou: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(morning), 0, (now) => ({ x: MIDDLE, y: 406, alpha: shown(now) })),
    at(rays('morning', 900, '#fffbe6', 24), 0, (now) => ({
      x: MIDDLE,
      y: 270,
      turn: now * 5,
      alpha: 0.7 * shown(now),
    })),
    bank('far', ['#ffffff', '#ffe3e6', '#b4c0f2'], 190, 500, 12),
    at(rainbow, 0.3, (now) => ({
      x: MIDDLE,
      y: CENTRE,
      turn: -180 * (1 - ease.out(part(now, 0.25, 1.35))) + 180 * ease.in(part(now, END + 0.25, SECONDS - 0.1)),
      alpha: 0.92 * shown(now),
    })),
    at(glow(420, '#ffffff', 0.9), 0.3, (now) => ({
      ...running(now),
      scale: 1,
      alpha: 0.7 * (running(now).alpha ?? 0),
    })),
    hung(tail, (now) => 7 * Math.sin(now * 6.2)),
    hung(foreFar, gallop(15, 0.6)),
    hung(hindFar, gallop(13, 2.6)),
    hung(trunk, () => 0),
    hung(hindNear, gallop(13, 3.3)),
    hung(foreNear, gallop(15, 0)),
    hung(mane, (now) => 4 * Math.sin(now * 6.2 + 1)),
    ...strikes(),
    bank('middle', ['#ffffff', '#d3d6fa', '#7f92dc'], 230, 640, 30),
    bank('near', ['#dcdfff', '#7a8ad8', '#2f4299'], 270, 748, 52),
    ...falling(at, blossoms, {
      seed: 'blossoms',
      count: 26,
      from: 0.6,
      to: 4.6,
      shown: (now) => 0.95 * during(now, 0.5, END + 0.9, 0.4),
    }),
    ...motes('unicorn', 18, ['#fff4c0', '#ffd0e6', '#ffffff'], 1.2, SECONDS - 0.3, SECONDS),
    ...meeting(at, { come: TOP + 0.1, end: END, gone: SECONDS, y: 640 }),
    ...title(at, '只为你而来', { from: 3.3, to: END, y: 746 }),
    ...Array.from({ length: 6 }, (_, i) =>
      glint(60 + 24 * (i % 2), [80 + i * 43, 732 + 14 * (i % 3)], 4.2 + i * 0.1, SECONDS),
    ),
    ...[0, 1, 2, 3].map((i) => glint(i % 2 ? 90 : 130, [291, 118 + (i % 2) * 8], 2.1 + i * 0.85, SECONDS)),
  ],
};
