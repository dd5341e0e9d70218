/*
 * Shows a rough stone that sinks into the sea, cracks and bursts, leaving a gem that floats and at
 * last rises out of view. Most of the timing hangs on CRACKS, BURSTS and END. The poses from
 * sinking() and floating() swap visibility exactly at BURSTS, so stone and gem are never seen
 * together. The cracks borrow the stone's pose, and the pink glow and rays take their position
 * from the gem's. Random values are drawn while the actors are built, so the pose functions give
 * the same result for the same now.
 */
import { linear, mix, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource } from '../svga';
import { ball, brilliant, cloth, modelled, type Point, stone, turning } from './jewels';
import { before, meeting, title } from './meeting';
import { blend, type Drawing, during, ease, glint, glow, HIDDEN, part, rays, SCREEN, wide } from './stage';

const SECONDS = 6.8;
const MIDDLE = 187.5;
/** When light shows in the cracks, when the stone bursts, and from when the gem rises to the surface. */
const [CRACKS, BURSTS, END] = [1.25, 1.95, 5.55];
const HANGS = 300;

const at = before(SECONDS, 0.1);

const shown = (now: number) => during(now, 0, SECONDS - 0.03, 0.45);

const PINK = stone(['#4a0440', '#b80f7c', '#ff4fa8', '#ffb0da', '#ffffff'], ['#9ff4ff', '#ffe9a0', '#c8a0ff'], 0.6);
/**
 * Sixteen steps of 2.8125 degrees end at 42.1875, one step short of 45. View 0 can then follow
 * view 15 without a repeated frame, provided the cut looks the same after an eighth of a turn.
 */
const views = Array.from({ length: 16 }, (_, i) =>
  modelled(brilliant(PINK, 0.4, 0.95), {
    width: 250,
    height: 200,
    size: 118,
    ground: 78,
    turn: (i * 45) / 16,
    tilt: 21,
    dots: 1.6,
  }),
);

/** The rough stone. */
function lump(): Drawing {
  // The push depends on nothing but the point's own position, so corners that neighbouring faces
  // share move together and the surface stays closed. A random number here would tear it open.
  const rough = ([x, y, z]: Point): Point => {
    // The waves add up to at most 0.3 either way, so size stays between 0.7 and 1.3. The point (0,
    // 1, 0) gets about 1.266 and, flattened by 0.86, ends at a height of about 1.089.
    const size =
      1 + 0.13 * Math.sin(x * 5.1 + y * 2.3) + 0.1 * Math.sin(y * 7.7 - z * 4.1) + 0.07 * Math.cos(x * 11 + z * 9);
    return [x * size * 1.05, y * size * 0.86, z * size];
  };
  const paint = cloth(['#0c2c48', '#2f5a74', '#6f98a4', '#c4e0da', '#f4fff4']);
  const faces = ball(paint, 14).map((face) => ({ ...face, corners: face.corners.map(rough) }));
  return modelled(faces, { width: 250, height: 220, size: 92, ground: 110, turn: 20, tilt: 24 });
}
/**
 * The side cracks start on corners of the first line, such as 128 108 and 104 84; when such a
 * corner moves, its branch has to move with it. Pieces can be joined without a separator because
 * each opens with its own M.
 */
const CRACK = [
  'M96 30L112 62 104 84 128 108 120 136 142 160 136 188',
  'M128 108L160 98 178 112 206 100',
  'M104 84L76 92 62 116 40 118',
  'M120 136L92 150 84 172M142 160L172 158 186 142',
].join('');
/**
 * Has the same 250 by 220 frame as the lump and is posed by sinking() too, which keeps the lines
 * on the stone. Its actor multiplies the stone's alpha by a ramp from 1.25 to 1.85, so the cracks
 * brighten gradually and vanish with the stone.
 */
const cracks: Drawing = {
  body: `<defs><filter id="far" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="7"/></filter></defs><g fill="none" stroke-linejoin="bevel"><path d="${CRACK}" stroke="#ff3fa4" stroke-width="13" filter="url(#far)"/><path d="${CRACK}" stroke="#ff8fcc" stroke-width="4"/><path d="${CRACK}" stroke="#fff" stroke-width="1.800"/></g>`,
  width: 250,
  height: 220,
  dots: 1.5,
};

/** Its shell flies off and sinks. */
function splinters(): Actor[] {
  const random = seeded('splinters');
  const shapes = ['M4 22L16 2 38 10 34 30 14 36Z', 'M2 14L22 2 38 20 20 34Z', 'M6 6L30 4 36 26 12 34Z'].map(
    (path): Drawing => ({
      body: `<defs>${linear('rock', ['#d4eee4', '#6f98a4', '#1c4460'], [0.7, 1])}</defs><path d="${path}" fill="url(#rock)"/><path d="${path}" fill="none" stroke="#fff" stroke-opacity=".4"/><path d="M18 16L36 12 32 30 16 34Z" fill="#0c2c48" opacity=".35"/>`,
      width: 40,
      height: 38,
      dots: 2,
    }),
  );
  return Array.from({ length: 34 }, (_, i) => {
    // A step of 2.4 radians is about 137.5 degrees, so successive splinters leave in widely
    // different directions and the ring fills without clumps.
    const [angle, from, far] = [i * 2.4, 12 + random() * 74, 120 + random() * 190];
    const [size, spin] = [0.35 + random() * 1.15, random() * 500 - 250];
    return at(shapes[i % 3] as Drawing, 0.4, (now) => {
      const age = now - BURSTS;
      if (age < 0 || age > 1.2) return HIDDEN;
      // The ease is spread over 1.5 s while a splinter lives 1.2 s, so it is still short of its
      // full distance when it fades out.
      const out = ease.burst(part(age, 0, 1.5));
      // The squared age is the sinking: it adds 30 at half a second and about 173 at the end.
      // Alpha reaches zero at 1.2, just where the check above starts hiding the piece, so nothing
      // pops.
      return {
        x: MIDDLE + Math.cos(angle) * (from + far * out),
        y: HANGS + Math.sin(angle) * (from * 0.8 + far * 0.9 * out) + 120 * age ** 2,
        scale: size,
        turn: spin * out + 30 * age,
        alpha: 1 - part(age, 0.55, 1.2),
      };
    });
  });
}

/** Sunlight from above, blue depth below, and the net of light that waves throw. */
function sea(): Drawing {
  const random = seeded('sea');
  const net = () => {
    // Squaring the random number crowds the net near the surface. As y stays below 190, the
    // opacity factor 1 - y / 200 stays above zero.
    const [x, y] = [random() * 375, random() ** 2 * 190];
    const halfWidth = 14 + random() * 44;
    return `<path d="M${x - halfWidth} ${y}Q${x} ${y - 9 * random()} ${x + halfWidth} ${y + 3}Q${x} ${y + 5 * random()} ${x - halfWidth} ${y}Z" fill="#fff" opacity="${(0.2 + 0.5 * random()) * (1 - y / 200)}"/>`;
  };
  // Thirteen steps of 30 carry the ridge to x 390, past the right edge at 375, before it drops to
  // the floor. A different phase keeps the three ridges from running parallel.
  const hill = (y: number, colour: string, phase: number) =>
    `<path d="M0 812V${y}${times(13, (i) => `L${(i + 1) * 30} ${y + 20 * Math.sin(i * 0.9 + phase) + 9 * Math.sin(i * 2.3 + phase)}`)}V812Z" fill="${colour}" filter="url(#soft)"/>`;
  return {
    body: `<defs>${linear('deep', ['#d4fff2', '#7fe6dc', '#35bcc8', '#1690b4', '#0f6a9a', '#0b4a7e', '#083463', '#06244c'])}${linear('dim', ['#06244c/0', '#041a3a/.75'])}<filter id="soft"><feGaussianBlur stdDeviation="3"/></filter></defs><rect width="375" height="812" fill="url(#deep)"/>${times(90, net)}${hill(560, '#0d5c8c', 0)}${hill(610, '#0a4878', 2)}${hill(690, '#07335f', 4)}<rect y="560" width="375" height="252" fill="url(#dim)"/>`,
    ...SCREEN,
    dots: 1.2,
  };
}

/** A bush of coral: every twig forks until it is thin. */
function coral(seed: string, light: string, dark: string): Drawing {
  const random = seeded(seed);
  const tips: string[] = [];
  // Returns the strokes of a twig and everything that grows from it, and puts the end dots into
  // tips on the way. Thickness shrinks by 0.72 per fork, which guarantees an end: 11 falls to 2.13
  // after five forks, giving 32 tips, and 8 falls to 2.15 after four, giving 16.
  const twig = (x: number, y: number, angle: number, length: number, thick: number): string => {
    // Angles are measured from upright, and y is subtracted because SVG counts downwards: the
    // middle stem goes from 80 196 to 80 152.
    const [endX, endY] = [x + length * Math.sin(angle), y - length * Math.cos(angle)];
    const colour = mix(light, dark, Math.min(1, thick / 11));
    const line = `<path d="M${x} ${y}Q${x + length * 0.5 * Math.sin(angle * 0.6)} ${y - length * 0.55} ${endX} ${endY}" stroke="${colour}" stroke-width="${thick}"/><path d="M${x - thick * 0.22} ${y}Q${x - thick * 0.22 + length * 0.5 * Math.sin(angle * 0.6)} ${y - length * 0.55} ${endX - thick * 0.22} ${endY}" stroke="#fff" stroke-opacity=".28" stroke-width="${thick * 0.22}"/>`;
    if (thick < 2.6) {
      tips.push(`<circle cx="${endX}" cy="${endY}" r="${thick * 0.85}" fill="${mix(light, '#ffffff', 0.55)}"/>`);
      return line;
    }
    // Taking 0.8 of the parent's angle bends growth back towards upright before the fork spreads
    // by 0.28 to 0.68 radians, so outer twigs don't curl round to the ground.
    const fork = (side: number) =>
      twig(endX, endY, angle * 0.8 + side * (0.28 + random() * 0.4), length * (0.68 + random() * 0.2), thick * 0.72);
    return line + fork(-1) + fork(1);
  };
  // Must run before the drawing is put together, since these calls are what fill tips. Joining the
  // tips last also paints the dots over the twigs.
  const body = twig(80, 196, 0, 44, 11) + twig(66, 196, -0.6, 34, 8) + twig(96, 196, 0.6, 34, 8);
  return {
    body: `<g fill="none" stroke-linecap="round">${body}</g>${tips.join('')}`,
    width: 160,
    height: 200,
    dots: 1.6,
  };
}
/**
 * The fourth number in a REEF row is an index into this list, so its order counts.
 */
const corals = [
  coral('one', '#ff8fa8', '#8a1f5c'),
  coral('two', '#ffc08a', '#a03a54'),
  coral('three', '#b89cff', '#3a2c8c'),
];
/** Where they stand, how large, and which. */
const REEF = [
  [14, 716, 0.9, 2],
  [358, 708, 0.85, 0],
  [-2, 776, 1.05, 0],
  [378, 778, 1.05, 1],
] as const;

/**
 * Drawn swimming to the right; the shoal relies on that when it mirrors the fish.
 */
const fish: Drawing = {
  body: `<defs>${linear('scales', ['#ffd27a', '#fff6d0', '#ff9a6c', '#d9486c'])}</defs><path d="M9 12L0 4Q3 12 0 20Z" fill="#ff8f6c"/><path d="M18 5Q24 -1 30 5ZM20 19Q24 24 29 18Z" fill="#ff8f6c"/><path d="M7 12Q18 1 32 5 40 8 43 12 40 17 32 19 18 23 7 12Z" fill="url(#scales)"/><path d="M30 6Q27 12 30 18" stroke="#fff" stroke-width="2" stroke-opacity=".8" fill="none"/><circle cx="36" cy="10.500" r="1.900" fill="#1c1440"/><circle cx="36.600" cy="10" r=".6" fill="#fff"/>`,
  width: 44,
  height: 24,
  dots: 2.5,
};
/** A shoal circles around the gem; `front` tells which half of its way is shown. */
const shoal = (front: boolean) =>
  Array.from({ length: 22 }, (_, i) => {
    // Each fish has its own generator, named by its index, so both calls of shoal() give it the
    // same orbit, lag and size. It can then pass from the back list to the front one without a
    // jump.
    const random = seeded(`fish${i}`);
    const [lag, orbit, high, size] = [random() * 1.5, 132 + random() * 44, random() * 150 - 75, 0.42 + random() * 0.36];
    return at(fish, 0.3, (now) => {
      const angle = now * 1.35 - lag + (i % 2 ? Math.PI : 0);
      const near = Math.sin(angle);
      if (near > 0 !== front) return HIDDEN;
      // Widens the orbit sideways: 2.6 times at 2.1 s, down to 1 by 3.25, and up to 3 after END.
      // An orbit of 132 thus begins 343 from the middle, beyond the edge of the screen at 187.5.
      const away =
        1 + 1.6 * (1 - ease.out(part(now, BURSTS + 0.15, BURSTS + 1.3))) + 2 * ease.in(part(now, END, END + 0.8));
      // In the near half the fish moves left and scaleX is negative, so it faces where it swims;
      // in the far half both reverse. Around the turn it narrows like a fish seen head on, and
      // 0.01 stands in for a width of exactly zero.
      return {
        x: MIDDLE + orbit * away * Math.cos(angle),
        y: HANGS + 24 + 0.4 * high + 92 * near + 5 * Math.sin(now * 5 + i),
        scaleX: -size * (1 + 0.3 * near) * near || 0.01,
        scaleY: size * (1 + 0.3 * near),
        turn: 5 * Math.cos(now * 4 + i),
        alpha: during(now, BURSTS + 0.15, END + 0.8, 0.4) * (0.8 + 0.2 * near),
      };
    });
  });

/** They rise all the time, and in a cloud when the stone falls in and when it bursts. */
function bubbles(): Actor[] {
  const random = seeded('bubbles');
  const bubble: Drawing = {
    body: `<defs>${radial('air', ['#fff/.02', '#fff/.06', '#d4fff6/.3', '#ffffff/.85'])}</defs><circle cx="15" cy="15" r="14" fill="url(#air)"/><path d="M7 12A9 9 0 0 1 14 6" stroke="#fff" stroke-width="2.400" stroke-linecap="round" fill="none"/><circle cx="20" cy="21" r="1.400" fill="#fff" opacity=".8"/>`,
    width: 30,
    height: 30,
    dots: 2,
  };
  return Array.from({ length: 54 }, (_, i) => {
    // Group 0 rises from below the screen at any time up to 5.4 s; groups 1 and 2 start around the
    // stone, from 0.35 and from BURSTS, within half a second.
    const cloud = i % 3;
    const start = cloud === 0 ? random() * 5.4 : (cloud === 1 ? 0.35 : BURSTS) + random() * 0.5;
    const from = cloud === 0 ? [random() * 375, 830] : [MIDDLE + (random() - 0.5) * 170, HANGS - 20 + random() * 90];
    const [size, phase] = [0.18 + random() ** 2 * 0.75, random() * 6];
    return at(bubble, 0.5, (now) => {
      const age = now - start;
      // Larger bubbles climb faster, and all of them speed up: one of size 0.5 rises 235 in its
      // first second.
      const y = (from[1] ?? 0) - (130 + 130 * size) * age - 40 * age ** 2;
      if (age <= 0 || y < -20) return HIDDEN;
      return {
        x: (from[0] ?? 0) + 9 * Math.sin(age * 4 + phase),
        y,
        scale: size * Math.min(1, 5 * age),
        alpha: shown(now) * Math.min(1, 5 * age) * (cloud ? 1 : 0.75),
      };
    });
  });
}

/** The lump sinks and shivers. */
function sinking(now: number) {
  // The sway and the tilt are scaled by 1 - way, so the stone hangs straight and centred by 1.35
  // s. The shiver starts from nothing at 1.4 and grows to 3.2 at the burst, with unequal rates for
  // x and y so that it doesn't run along one line.
  const way = ease.out(part(now, 0.1, CRACKS + 0.1));
  const shiver = 3.2 * part(now, CRACKS + 0.15, BURSTS);
  return {
    x: MIDDLE + 34 * Math.sin(way * 5) * (1 - way) + shiver * Math.sin(now * 83),
    y: blend(-130, HANGS, way) + shiver * Math.cos(now * 71),
    turn: -50 * (1 - way),
    scale: 1 + 0.06 * part(now, CRACKS, BURSTS),
    alpha: now > 0.1 && now < BURSTS ? 1 : 0,
  };
}
/** The gem floats, and goes up to the light. */
function floating(now: number) {
  // Runs from 5.45 to 6.55. The gem climbs 480 from a height near 312, which takes it above the
  // screen, and is hidden once go reaches 1.
  const go = ease.in(part(now, END - 0.1, SECONDS - 0.25));
  return {
    x: MIDDLE + 7 * Math.sin(now * 1.3),
    y: HANGS + 12 + 8 * Math.sin(now * 1.9) - 480 * go,
    scale: blend(0.5, 1.12, ease.over(part(now, BURSTS, BURSTS + 0.5), 1.8)) * (1 - 0.4 * go),
    turn: 5 * Math.sin(now * 1.1),
    alpha: now >= BURSTS && go < 1 ? 1 : 0,
  };
}
/**
 * Opens 0.05 s before the gem may be seen, so the light leads the burst. The glow and the rays use
 * this in place of the alpha from floating().
 */
const gleam = (now: number) => during(now, BURSTS - 0.05, END + 0.8, 0.3);

/** A rough stone sinks into the sea, bursts, and reveals a gem. */
export const rareTreasure: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(sea()), 0, (now) => ({ x: MIDDLE, y: 406, alpha: shown(now) })),
    ...[1, -1].map((side) =>
      at(rays(`sun${side}`, 1300, '#f0fff4', 34), 0, (now) => ({
        x: MIDDLE + side * 30,
        y: -50,
        turn: side * now * 2.6,
        alpha: 0.5 * shown(now),
      })),
    ),
    ...REEF.map(([x, y, size, which], i) =>
      at(corals[which] as Drawing, 0.3, (now) => ({
        x: x + 3 * Math.sin(now * 1.2 + i),
        y,
        scale: size,
        turn: 2.5 * Math.sin(now * 1.2 + i),
        alpha: shown(now),
      })),
    ),
    at(glow(620, '#ff7fc4', 0.95), 0.2, (now) => ({
      ...floating(now),
      scale: 0.85 + 0.05 * Math.sin(now * 4),
      alpha: 0.85 * gleam(now),
    })),
    at(rays('prism', 680, '#ffd0ec', 20), 0.2, (now) => ({
      ...floating(now),
      scale: 1,
      turn: now * 14,
      alpha: 0.8 * gleam(now),
    })),
    ...shoal(false),
    at(lump(), 0.3, sinking),
    at(cracks, 0.3, (now) => ({ ...sinking(now), alpha: (sinking(now).alpha ?? 0) * part(now, CRACKS, BURSTS - 0.1) })),
    ...turning(at, 0.3, views, (now) => now * 0.62, floating),
    at(glow(420, '#ffffff', 1), 0.3, (now) => ({
      x: MIDDLE,
      y: HANGS,
      scale: 0.6 + 1.1 * part(now, BURSTS - 0.05, BURSTS + 0.3),
      alpha: during(now, BURSTS - 0.08, BURSTS + 0.4, 0.09) * (1 - part(now, BURSTS, BURSTS + 0.4)),
    })),
    ...splinters(),
    ...shoal(true),
    ...bubbles(),
    ...meeting(at, { come: 2.45, end: END, gone: SECONDS, y: 632 }),
    ...title(at, '稀世珍宝', { from: 3.4, to: END, y: 742 }),
    ...[
      [130, 270],
      [238, 262],
      [187, 330],
      [160, 254],
      [252, 290],
      [120, 290],
      [206, 250],
    ].map(([x = 0, y = 0], i) => glint(i % 2 ? 80 : 130, [x, y], 2.15 + i * 0.46, SECONDS)),
    ...Array.from({ length: 5 }, (_, i) => glint(70, [96 + i * 46, 728 + 14 * (i % 3)], 4.1 + i * 0.12, SECONDS)),
  ],
};
