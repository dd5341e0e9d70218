/*
 * Plays a jewel box scene of 6.6 seconds through actors, drawings whose poses are functions of the
 * time. The heavy work is done once on loading: the ring is modelled from faces and painted in 14
 * views, and the folds of the curtain come from a seed. Small functions for the height of the box,
 * its opening, the lift of the ring and the fade are shared by the poses, which keeps the parts of
 * the box together. The order of the actors is the order of painting, from the curtain at the back
 * to the sparkles in front.
 */
import { linear, radial, seeded, times } from '../drawing';
import type { MovieSource } from '../svga';
import { falling } from './falling';
import { brilliant, DIAMOND, type Face, GOLD, modelled, type Point, placed, rod, turning } from './jewels';
import { before, meeting, title } from './meeting';
import { blend, type Drawing, during, ease, glint, glow, motes, part, rays, SCREEN } from './stage';

const SECONDS = 6.6;
/**
 * Half of the picture's 375 points; a pose gives the centre of a drawing, so this centres it.
 */
const MIDDLE = 187.5;
/** When the box opens, when the ring floats above it, from when it goes back, and when the box is closed again. */
const [OPEN, FLOATS, END, CLOSED] = [0.95, 2.1, 5.1, 5.85];
/**
 * Where the centre of the base rests. The lid, its inside, the light and the lying ring are set
 * off from it. Before the box comes, 430 is added: its upper edge is then at 508 + 430 - 65 = 873,
 * below the picture's foot at 812.
 */
const BOX = 508;

/**
 * Also handed to falling, turning, meeting and title, so that their actors are made in the same
 * way as those here.
 */
const at = before(SECONDS, 0.1);

/** A band with small stones on its shoulders, and four claws that hold the large one. */
function ringModel(): Face[] {
  // A point in the plane z = 0, with the angle counted from the top towards +x: 0 gives [0, 1, 0]
  // and 90 gives [1, 0, 0].
  const round = (degrees: number, radius = 1): Point => {
    const angle = (degrees * Math.PI) / 180;
    return [radius * Math.sin(angle), radius * Math.cos(angle), 0];
  };
  // Steps of 3 degrees from 0 to 360; the last of the 121 points repeats the first, which closes
  // the band.
  const band = Array.from({ length: 121 }, (_, i) => round(i * 3));
  const small = [-1, 1].flatMap((side) =>
    [0, 1, 2, 3, 4, 5].flatMap((i) => {
      // The stones begin 21 degrees from the top, which leaves room for the claws, and go down to
      // 66, shrinking from 0.078 to 0.058. The lean gives a stone both its place and its tilt.
      const lean = side * (21 + i * 9);
      return placed(brilliant(DIAMOND), 0.078 - i * 0.004, round(lean, 1.075), lean);
    }),
  );
  const claws = [45, 135, 225, 315].flatMap((degrees) => {
    const [x, z] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
    const way = [0, 0.25, 0.5, 0.75, 0.92, 1].map((share): Point => {
      // The claw swells outwards and bends in at its tip to hold the stone: at a share of 0.92 it
      // is about 0.44 from the axis, at 1 only 0.07 + 0.37 - 0.05 = 0.39. The tip ends at a height
      // of 1.54, above the stone's centre at 1.45.
      const away = 0.07 + 0.37 * Math.sin((share * Math.PI) / 2) - (share > 0.95 ? 0.05 : 0);
      return [x * away, 1.02 + 0.52 * share, z * away];
    });
    // [z, 0, -x] is level and at right angles to the plane in which the claw bends, so one vector
    // serves for its whole length.
    return rod(way, 0.034, 0.034, [z, 0, -x], GOLD);
  });
  return [
    ...rod(band, 0.075, 0.12, [0, 0, 1], GOLD),
    ...small,
    ...claws,
    ...placed(brilliant(DIAMOND), 0.45, [0, 1.45, 0]),
  ];
}

const model = ringModel();
/** From the left to the right. */
const views = Array.from({ length: 14 }, (_, i) =>
  modelled(model, { width: 200, height: 262, size: 84, ground: 168, turn: -34 + i * 5, tilt: 16 }),
);

/** Velvet in heavy folds; the other half of the curtain is its mirror. */
const curtain = (): Drawing => {
  // One sequence serves all the folds, in the order place, width, sway. Another call in between
  // would change every fold after it.
  const random = seeded('velvet');
  const fold = (i: number) => {
    // Folds are about 39 apart but 46 to 60 wide, so neighbours overlap as a rule. The first
    // begins left of the edge and the last ends beyond 270.
    const [x, wide] = [i * 39 - 12 + random() * 8, 46 + random() * 14];
    // The right edge takes the opposite sign of the left one, so a fold doesn't slant but swells
    // and narrows: with 12, its control points are 24 closer at 240 and 24 farther apart at 520.
    const sway = 12 - random() * 24;
    return `<path d="M${x} 0C${x + sway} 240 ${x - sway} 520 ${x - 4} 812H${x + wide + 4}C${x + wide + sway} 520 ${x + wide - sway} 240 ${x + wide} 0Z" fill="url(#fold)"/>`;
  };
  return {
    body: `<defs>${linear('fold', ['#22030f', '#4c0a24', '#84163a', '#b52c50', '#96183f', '#5e0d2a', '#35061a', '#1c020d'], [1, 0])}${linear('dark', ['#12020c/.9', '#12020c/.3', '#12020c/.05', '#12020c/.4', '#12020c/.8'])}${linear('hem', ['#fff3c0', '#d9974a', '#7a3a1c'])}<filter id="cloth"><feGaussianBlur stdDeviation="1.2"/></filter></defs><g filter="url(#cloth)">${times(8, fold)}</g><rect width="270" height="812" fill="url(#dark)"/>`,
    width: 270,
    height: 812,
    dots: 1,
  };
};

/**
 * Put into the defs of the base, the lid and its inside alike, since each drawing has to bring the
 * gradients that its own url() names.
 */
const velvet = `${linear('velvet', ['#7d1a4a', '#4a0c32', '#2a0620'])}${linear('gold', ['#fff6d0', '#ffd27a', '#b36a2c', '#ffe3a0', '#c98438'], [1, 0.2])}`;

/** The lower half of the box, with the cushion on which the ring lay. */
const base: Drawing = {
  body: `<defs>${velvet}${radial('cushion', ['#fff4ec', '#f3c4cc', '#b8607e', '#6a2248'], [0.5, 0.3, 0.6])}${linear('side', ['#3a0a2c', '#8d2452', '#b63c68', '#7a1a46', '#2a0620'], [1, 0])}${radial('shade', ['#08010a/.7', '#08010a/.35', '#08010a/0'])}</defs>
<ellipse cx="110" cy="112" rx="108" ry="17" fill="url(#shade)"/>
<path d="M22 30L34 12H186L198 30Z" fill="#2a0620"/><ellipse cx="110" cy="27" rx="78" ry="15" fill="url(#cushion)"/><path d="M58 27Q110 37 162 27" stroke="#5a1a40" stroke-width="5" fill="none" stroke-linecap="round" opacity=".75"/>
<path d="M18 30H202V92Q202 108 186 108H34Q18 108 18 92Z" fill="url(#side)"/><path d="M18 30H202V50H18Z" fill="#fff" opacity=".07"/><path d="M18 92Q18 108 34 108H186Q202 108 202 92" stroke="#ff9ab8" stroke-opacity=".35" fill="none"/>
<rect x="15" y="27" width="190" height="7" rx="3.5" fill="url(#gold)"/><path d="M17 28.6H203" stroke="#fff" stroke-opacity=".8"/>
<rect x="96" y="30" width="28" height="20" rx="5" fill="url(#gold)" stroke="#7a3a1c" stroke-width=".7"/><path d="M110 45C104.500 41 103.500 38.500 104.500 36.500 106 34.500 109 35 110 37.500 111 35 114 34.500 115.500 36.500 116.500 38.500 115.500 41 110 45Z" fill="#d32458"/>`,
  width: 220,
  height: 130,
  dots: 2,
};
/** The lid from the front, closed, and from within, when it stands open behind the ring. */
const lid: Drawing = {
  body: `<defs>${velvet}${linear('top', ['#d0567e', '#9a2856', '#5a1038'])}${linear('side', ['#3a0a2c', '#8d2452', '#b63c68', '#7a1a46', '#2a0620'], [1, 0])}</defs><path d="M34 4H186Q198 6 202 24V60H18V24Q22 6 34 4Z" fill="url(#side)"/><path d="M34 4H186Q196 6 200 20H20Q24 6 34 4Z" fill="url(#top)"/><path d="M36 6H184" stroke="#ffc0d0" stroke-opacity=".7" stroke-width="1.5"/><rect x="15" y="54" width="190" height="6" rx="3" fill="url(#gold)"/>`,
  width: 220,
  height: 60,
  dots: 2,
};
const inside: Drawing = {
  body: `<defs>${velvet}${radial('silk', ['#fff6ee', '#ffdcd8', '#e39aac', '#a04a70'], [0.5, 0.85, 0.9])}</defs><path d="M26 124L14 26Q14 6 34 6H186Q206 6 206 26L194 124Z" fill="url(#velvet)"/><path d="M26 124L14 26Q14 6 34 6H186Q206 6 206 26L194 124" fill="none" stroke="url(#gold)" stroke-width="4"/><path d="M36 124L26 32Q26 17 40 17H180Q194 17 194 32L184 124Z" fill="url(#silk)"/>${times(9, (i) => `<path d="M${42 + i * 17} 18Q${58 + i * 13} 80 ${62 + i * 12} 124" stroke="${i % 2 ? '#fff' : '#b05a7c'}" stroke-opacity=".35" stroke-width="2.500" fill="none"/>`)}`,
  width: 220,
  height: 124,
  dots: 2,
};

/** The box comes up from below and goes the same way. */
const low = (now: number) =>
  430 * (1 - ease.over(part(now, 0.2, 0.95), 0.9)) + 480 * ease.in(part(now, CLOSED, SECONDS - 0.15));
/** 0 closed, 1 open. */
const opened = (now: number) =>
  ease.over(part(now, OPEN, OPEN + 0.6), 0.9) * (1 - ease.both(part(now, CLOSED - 0.45, CLOSED)));
/**
 * 0 while the ring lies on the cushion, 1 while it floats. It rises from 1.25 to 2.1, when the lid
 * is already moving, and is back at 5.65, before the box is shut at 5.85. The large glow and both
 * sets of rays use it too, so the light grows with the ring.
 */
const lifted = (now: number) =>
  ease.both(part(now, OPEN + 0.3, FLOATS)) * (1 - ease.both(part(now, END, CLOSED - 0.2)));

const shown = (now: number) => during(now, 0.1, SECONDS - 0.1, 0.2);

const petal: Drawing = {
  body: `<defs>${radial('petal', ['#ffb0c0', '#f0476f', '#a80f3c'], [0.4, 0.25, 0.8])}</defs><path d="M15 29C3 24 0 10 6 3 10 0 13 3 15 4 18 1 22 0 25 4 30 12 26 25 15 29Z" fill="url(#petal)"/><path d="M15 27Q12 15 15 5" stroke="#ffd0da" stroke-opacity=".5" fill="none"/>`,
  width: 30,
  height: 30,
  dots: 2.5,
};

const half = curtain();
/**
 * The side is both the direction from the middle and the horizontal scale, so -1 mirrors the same
 * drawing on the left.
 */
const drape = (side: -1 | 1) =>
  at(half, 0, (now) => {
    // 1 is out of the picture, 0 is drawn together. At 0 the right half begins at 315.5 - 135 =
    // 180.5 and the left one ends at 194.5, so they overlap by 14 and leave no gap. At 1 the inner
    // edge is at 455.5, well beyond 375.
    const away = 1 - ease.out(part(now, 0, 0.7)) + ease.in(part(now, SECONDS - 0.65, SECONDS - 0.02));
    return { x: MIDDLE + side * (128 + 275 * away), y: 406, scaleX: side, scaleY: 1, alpha: away >= 1 ? 0 : 1 };
  });

/** A box of velvet opens before a curtain, and the ring floats in its own light until it is laid back. */
export const forALifetime: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    drape(-1),
    drape(1),
    at(glow(760, '#ff9a70', 0.85), 0, (now) => ({
      x: MIDDLE,
      y: 290,
      scale: 0.5 + 0.5 * lifted(now),
      alpha: 0.25 * shown(now) + 0.6 * lifted(now),
    })),
    at(rays('diamond', 620, '#ffe3c0', 24), 0.1, (now) => ({
      x: MIDDLE,
      y: 200,
      turn: now * 8,
      alpha: 0.85 * lifted(now),
    })),
    at(rays('facets', 520, '#ffd0e0', 15), 0.1, (now) => ({
      x: MIDDLE,
      y: 200,
      turn: -now * 11,
      alpha: 0.6 * lifted(now),
    })),
    ...falling(at, [petal], {
      seed: 'petals',
      count: 22,
      from: 1,
      to: 4.2,
      shown: (now) => during(now, 0.8, END + 0.9, 0.4),
    }),
    at(inside, 0.3, (now) => {
      // The lid opens in two stages: its front shrinks to nothing while opened goes from 0 to 0.4,
      // then the inside grows until 1. At 0.7 this is 0.3 / 0.6 = 0.5. Without the max it would be
      // negative at first and flip the drawing.
      const up = Math.max(0, opened(now) - 0.4) / 0.6;
      // The shift of 60 * up nearly cancels the half height of 62 * up, so the lower edge stays at
      // the hinge, within 2 points of BOX - 44.
      return { x: MIDDLE, y: BOX - 44 - 60 * up + low(now), scaleX: 1, scaleY: up, alpha: up > 0.01 ? shown(now) : 0 };
    }),
    at(base, 0.3, (now) => ({ x: MIDDLE, y: BOX + low(now), alpha: shown(now) })),
    at(glow(300, '#fff0c8', 1), 0.3, (now) => ({
      x: MIDDLE,
      y: BOX - 42 + low(now),
      scaleX: 0.9,
      scaleY: 0.5,
      alpha: 0.9 * during(now, OPEN + 0.1, CLOSED - 0.1, 0.35),
    })),
    ...turning(
      at,
      0.3,
      views,
      (now) => 0.5 - 0.46 * Math.cos((now - OPEN) * 1.9),
      (now) => ({
        x: MIDDLE,
        y: blend(BOX - 62, 268, lifted(now)) + 5 * Math.sin(now * 2) * lifted(now),
        scale: blend(0.36, 1.04, lifted(now)),
        alpha: during(now, OPEN + 0.25, CLOSED - 0.12, 0.12),
      }),
    ),
    at(lid, 0.3, (now) => {
      // Half at an opening of 0.2 and negative beyond 0.4, where alpha is 0 and hides the flipped
      // drawing. The lid comes after the ring in the list, so that it covers the ring when closed.
      const down = 1 - opened(now) / 0.4;
      return {
        x: MIDDLE,
        y: BOX - 36 - 28 * down + low(now),
        scaleX: 1,
        scaleY: down,
        alpha: down > 0.01 ? shown(now) : 0,
      };
    }),
    ...motes('ring', 22, ['#ffe0a0', '#ffd0dc', '#ffffff'], 1.2, END + 0.6, SECONDS),
    ...meeting(at, { come: FLOATS, end: END, gone: SECONDS, y: 638 }),
    ...title(at, '一生一世', { from: 3, to: END, y: 742 }),
    ...[
      [188, 170],
      [216, 156],
      [160, 166],
      [196, 180],
      [240, 250],
      [136, 244],
      [180, 160],
    ].map(([x = 0, y = 0], i) => glint(i % 3 ? 84 : 150, [x, y], 1.9 + i * 0.43, SECONDS, 0.6)),
    ...Array.from({ length: 5 }, (_, i) => glint(70, [96 + i * 46, 728 + 14 * (i % 3)], 3.7 + i * 0.12, SECONDS)),
  ],
};
