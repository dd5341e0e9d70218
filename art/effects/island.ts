/*
 * Shows a sunset sea from which an island with two palms rises, stays for the meeting of two, and
 * sinks again. Each drawing is SVG text in its own coordinates, and a function of the time now
 * places it on the screen. The island and its palms share on() and rise() with different delays,
 * so they come up one after another. The actors list goes from back to front: the sea hides the
 * setting sun, the sand hides the feet of the palms, and three swells pass in front.
 */
import { linear, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource, Pose } from '../svga';
import { before, meeting, title } from './meeting';
import { type Drawing, during, ease, glint, glow, motes, part, rays, SCREEN, wide } from './stage';

const SECONDS = 7;
const MIDDLE = 187.5;
const END = 5.7;
/** Where the sea meets the sky. */
const HORIZON = 404;
const at = before(SECONDS, 0.14);
const whole = (now: number) => during(now, 0, SECONDS - 0.05, 0.55);

/**
 * Clouds are plain ellipses torn by noise and then blurred. The noise has a lower frequency across
 * than down, which draws the wisps out sideways.
 */
const sky: Drawing = {
  body: `<defs>${linear('sky', ['#2f4aa8', '#5a7fd6', '#9fb4ec', '#f4c4c8', '#ffc39a', '#ff9b74'])}${linear('edge', ['#fff/.3', ...Array(11).fill('#fff')])}<mask id="soft"><rect width="375" height="430" fill="url(#edge)"/></mask><filter id="wisp" x="-20%" y="-60%" width="140%" height="220%"><feTurbulence type="fractalNoise" baseFrequency=".012 .05" numOctaves="4" seed="8"/><feDisplacementMap in="SourceGraphic" scale="42"/><feGaussianBlur stdDeviation="3"/></filter></defs><g mask="url(#soft)"><rect width="375" height="430" fill="url(#sky)"/><g filter="url(#wisp)" fill="#fff"><ellipse cx="86" cy="236" rx="96" ry="9" opacity=".55"/><ellipse cx="300" cy="206" rx="86" ry="8" opacity=".5"/><ellipse cx="250" cy="286" rx="120" ry="10" fill="#ffe2d0" opacity=".75"/><ellipse cx="70" cy="322" rx="104" ry="9" fill="#ffe2d0" opacity=".7"/><ellipse cx="170" cy="140" rx="70" ry="6" opacity=".35"/></g></g>`,
  width: 375,
  height: 430,
  dots: 1.3,
};

/**
 * Its centre sinks 9 a second from 354 and passes the horizon at 404 after about 5.6 s. The sea is
 * listed later and covers what has gone below.
 */
const sun: Drawing = {
  body: `<defs>${radial('sun', ['#ffffff', '#fff6d6', '#ffe0a0', '#ffb86c'], [0.5, 0.45, 0.55])}</defs><circle cx="80" cy="80" r="76" fill="url(#sun)"/>`,
  width: 160,
  height: 160,
  dots: 1.2,
};

function sea(): Drawing {
  const random = seeded('sea');
  const ripple = () => {
    // The power of 1.4 packs ripples towards the horizon. Their possible width and their thickness
    // grow with y, from 0.5 to 2.2 in ry, which makes the flat water recede.
    const y = random() ** 1.4 * 390;
    const halfWidth = 6 + (y / 390) * 44 * random();
    return `<ellipse cx="${random() * 375}" cy="${y}" rx="${halfWidth}" ry="${0.5 + (y / 390) * 1.7}" fill="${random() < 0.6 ? '#dffaf4' : '#04395c'}" opacity="${0.1 + 0.18 * random()}"/>`;
  };
  return {
    body: `<defs>${linear('sea', ['#ffc9a0', '#8fd6cf', '#35b9c2', '#1690ac', '#0c6890', '#0a4674', '#0a2f5c'])}</defs><rect width="375" height="412" fill="url(#sea)"/>${times(230, ripple)}`,
    width: 375,
    height: 412,
    dots: 1.4,
  };
}

/** The sun's road on the water; two of them, drifting apart, glitter. */
function road(seed: string): Drawing {
  // The two roads get different seeds and so different sparks. Their actors drift in opposite
  // directions and pulse out of step, and this makes the glitter.
  const random = seeded(seed);
  const spark = () => {
    const y = random() ** 1.3 * 300;
    // Two random numbers added together favour the middle, so sparks thicken along the axis at 90.
    // The reach widens from 22 at the horizon to 94 at y 300.
    const x = 90 + (random() + random() - 1) * (22 + y * 0.24);
    return `<ellipse cx="${x}" cy="${y}" rx="${2 + random() * (4 + y * 0.05)}" ry="${0.6 + y * 0.004}" fill="#fff6d0" opacity="${0.5 + 0.5 * random()}"/>`;
  };
  return { body: times(130, spark), width: 180, height: 304, dots: 1.6 };
}

/**
 * Drawn from its base at 0 0, since rotate() turns around that point; palm() then moves the base
 * to the crown of the trunk.
 */
const frond = (turn: number, long: number, i: number) => {
  const leaf = times(13, (k) => {
    const t = (k + 1) / 14;
    // Follows an arch that lifts and then droops, ending at height 26 like the tip of the rib.
    // Halfway, at t 0.5, the leaflet hangs from -16 + 6.5 = -9.5.
    const [x, y] = [long * t, -32 * 4 * t * (1 - t) * 0.5 + 26 * t * t];
    // Leaflets are longest in the middle of the frond and scale with its length: for a frond of 78
    // the middle one hangs about 28.
    const hang = (12 + 20 * Math.sin(Math.PI * t)) * (long / 90);
    return `<path d="M${x} ${y}q3 ${hang * 0.6} ${-5 - 3 * t} ${hang}q${-3} ${-hang * 0.5} ${-3} ${-hang}Z"/>`;
  });
  // Goes out along one curve and back along a lower one, so the rib is 4 thick at the base and
  // tapers to a point.
  const rib = `M0 0Q${long * 0.45}-34 ${long} 26Q${long * 0.5}-22 0 4Z`;
  return `<g transform="rotate(${turn})" fill="url(#leaf${i % 3})">${leaf}<path d="${rib}"/></g>`;
};

/** Seen against the light: trunk with rings, leaves that hang. */
const palm = (mirror: boolean, sway: number) =>
  `<g transform="${mirror ? 'translate(220 0)scale(-1 1)' : ''}"><path d="M96 300C104 220 96 150 64 84L76 80C112 146 122 220 116 300Z" fill="url(#trunk)"/>${times(17, (i) => `<path d="M${72 + 34 * Math.sin(i / 12.5)} ${96 + i * 12}q6 4 13-1" stroke="#4a2436" stroke-width="1.2" fill="none" opacity=".45"/>`)}<g transform="translate(69 82)">${[
    -158, -128, -94, -62, -30, 2, 30, 158,
  ]
    .map((turn, i) => frond(turn + sway, i === 7 ? 58 : 78 + ((i * 7) % 16), i))
    .join(
      '',
    )}<circle cx="-5" cy="6" r="6.4" fill="#7c3b3a"/><circle cx="6" cy="8" r="6" fill="#95493f"/><circle cx="0" cy="0" r="5.4" fill="#6a2f36"/></g></g>`;

/**
 * A drawing that uses palm() needs these in its defs, because the trunk and the fronds refer to
 * them by id. There are three leaf paints because frond() picks one by i % 3.
 */
const paints = `${linear('trunk', ['#5c2e3e', '#c4825c', '#8a4d48'], [1, 0])}${linear('leaf0', ['#5fc08a', '#126b62'])}${linear('leaf1', ['#8ed68a', '#1d8068'])}${linear('leaf2', ['#3d9f80', '#0d4f58'])}`;
/**
 * The fronds are drawn without sway; the movement comes from the actor, which turns the whole
 * tree.
 */
const tree = (mirror: boolean): Drawing => ({
  body: `<defs>${paints}</defs>${palm(mirror, 0)}`,
  width: 220,
  height: 304,
  dots: 2,
});

/** Sand with an edge of foam, and a place for two. */
const island: Drawing = {
  body: `<defs>${linear('sand', ['#fff1cf', '#ffd7a0', '#e0a070', '#9a6a62'])}${linear('stripe', ['#ff8fa6', '#e83f70'])}${linear('wood', ['#ffe0b8', '#b0704e'])}<filter id="foam" x="-10%" y="-60%" width="120%" height="220%"><feTurbulence type="fractalNoise" baseFrequency=".06" numOctaves="3" seed="4"/><feDisplacementMap in="SourceGraphic" scale="9"/><feGaussianBlur stdDeviation=".9"/></filter></defs>
<ellipse cx="170" cy="104" rx="166" ry="17" fill="#d8fff4" opacity=".85" filter="url(#foam)"/><path d="M14 102C50 78 96 50 168 46 244 46 292 80 326 102 262 118 78 118 14 102Z" fill="url(#sand)"/>
${times(40, (i) => `<circle cx="${50 + ((i * 61) % 240)}" cy="${74 + ((i * 37) % 34)}" r="${0.7 + (i % 3) * 0.3}" fill="#a8704e" opacity=".35"/>`)}
<g transform="translate(0 2)"><path d="M170 84V10" stroke="url(#wood)" stroke-width="3.4"/><path d="M170 6C134 8 116 28 112 42Q124 36 134 42 146 34 158 42 170 34 182 42 194 34 206 42 216 36 228 42C224 28 206 8 170 6Z" fill="#fff4ea"/><path d="M170 6C146 10 136 26 134 42 146 34 158 42 158 42 160 26 164 12 170 6ZM170 6C194 10 204 26 206 42 194 34 182 42 182 42 180 26 176 12 170 6Z" fill="url(#stripe)"/><path d="M112 42C116 28 134 8 170 6 142 14 128 28 122 39Z" fill="url(#stripe)"/><path d="M228 42C224 28 206 8 170 6 198 14 212 28 218 39Z" fill="url(#stripe)"/>
<g stroke="url(#wood)" stroke-width="3" fill="none"><path d="M128 72L156 86H182M134 90L144 80M176 90V85"/><path d="M212 72L184 86"/></g><path d="M126 68L156 84H180" stroke="#fff" stroke-width="4.5" stroke-linejoin="round" fill="none"/><path d="M214 68L188 84" stroke="#fff" stroke-width="4.5"/></g>`,
  width: 340,
  height: 124,
  dots: 2,
};

/** A long low wave with a bright crest. */
const wave = (seed: string, top: string, low: string): Drawing => {
  const random = seeded(seed);
  const phase = random() * 6;
  // Thirty-one points 20 apart span the full 600, with heights from 8 to 20. The first point has
  // no letter of its own: the M in the path below supplies it.
  const crest = Array.from({ length: 31 }, (_, i) => `${i * 20} ${14 + 6 * Math.sin(i * 0.9 + phase)}`).join('L');
  return {
    body: `<defs>${linear('water', [`${top}/.95`, `${top}/.8`, `${low}/.55`, `${low}/0`])}<filter id="spray" x="-5%" y="-80%" width="110%" height="260%"><feTurbulence type="fractalNoise" baseFrequency=".05" numOctaves="3" seed="${Math.floor(phase * 9)}"/><feDisplacementMap in="SourceGraphic" scale="7"/></filter></defs><path d="M${crest}V90H0Z" fill="url(#water)"/><path d="M${crest}" stroke="#eafff8" stroke-width="2.4" fill="none" opacity=".8" filter="url(#spray)"/>`,
    width: 600,
    height: 92,
    dots: 1.2,
  };
};

const gull: Drawing = {
  body: '<path d="M2 9C9 1 17 3 22 10 27 3 35 1 42 9 34 7 28 9 22 15 16 9 10 7 2 9Z" fill="#fff"/>',
  width: 44,
  height: 17,
  dots: 2,
};
/**
 * Odd gulls fly above 210 and even ones at or below it. The wing factor runs from 0.1 to 1, so a
 * gull flattens with each beat but never turns upside down.
 */
const gulls = [0, 1, 2, 3].map((i) =>
  at(gull, 0.2, (now) => ({
    x: 30 + i * 34 + 62 * now,
    y: 210 - i * 17 * (i % 2 ? 1 : -1) - 10 * now + 6 * Math.sin(now * 2 + i),
    scaleX: 0.5 + 0.1 * i,
    scaleY: (0.5 + 0.1 * i) * (0.55 + 0.45 * Math.sin(now * 9 + i * 1.7)),
    alpha: during(now, 0.6, END + 0.4, 0.5),
  })),
);

/** The island comes up out of the sea, and goes as it came. */
const rise = (now: number, late: number) =>
  ease.over(part(now, 0.5 + late, 1.5 + late), 1) - ease.in(part(now, END + 0.05 - late * 0.3, SECONDS - 0.35));
/**
 * Makes a pose function for something that stands on the island. x serves as the phase of the sway
 * as well, so the two palms don't swing in time.
 */
const on =
  (x: number, y: number, late: number, sway = 0) =>
  (now: number): Pose => {
    // Goes from 0 to 1 between 0.5 + late and 1.5 + late, passing 1 briefly on the way, and
    // returns to 0 by 6.65. A larger late also means leaving sooner: with 0.24 the palm starts
    // down at 5.678, the island at 5.75.
    const up = rise(now, late);
    // Lifting by 150 while stretching upwards makes it grow out of the water. The overshoot may
    // stretch it to 1.06 at most, and the lower bound keeps a negative value from flipping it
    // over.
    return {
      x: MIDDLE + x,
      y: y + 150 * (1 - up),
      scaleX: 0.9,
      scaleY: 0.9 * Math.max(0, Math.min(1.06, up)),
      turn: sway * Math.sin(now * 1.6 + x),
      alpha: part(up, 0, 0.2) * whole(now),
    };
  };

/**
 * A wave is 600 wide on a screen of 375, which leaves 112.5 spare on either side. The drift stays
 * within 34 + 8 * 7 = 90, so its ends don't come into view; a longer movie or a faster drift would
 * need a wider wave.
 */
const swell = (i: number, y: number, top: string, low: string): Actor =>
  at(wave(`wave${i}`, top, low), 0.3 + i * 0.16, (now) => ({
    x: MIDDLE + (i % 2 ? -1 : 1) * (34 * Math.sin(now * 0.8 + i) + 8 * now),
    y: y + 5 * Math.sin(now * 1.9 + i * 1.4),
    alpha: whole(now),
  }));

/** The sun goes down behind an island that was made for two. */
export const islandForTwo: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(sky), 0, (now) => ({ x: MIDDLE, y: 208, alpha: whole(now) })),
    at(glow(620, '#fff0c0', 0.9), 0.02, (now) => ({ x: MIDDLE, y: HORIZON - 34, alpha: 0.9 * whole(now) })),
    at(rays('sunbeams', 640, '#ffe6b0', 20), 0.02, (now) => ({
      x: MIDDLE,
      y: HORIZON - 30,
      turn: now * 5,
      alpha: 0.75 * during(now, 0.9, END + 0.3, 0.8),
    })),
    at(sun, 0.02, (now) => ({
      x: MIDDLE,
      y: HORIZON - 50 + 9 * now,
      scale: 0.86,
      alpha: whole(now),
    })),
    ...gulls,
    at(wide(sea()), 0, (now) => ({ x: MIDDLE, y: HORIZON + 206, alpha: whole(now) })),
    ...[0, 1].map((i) =>
      at(road(`road${i}`), 0.04, (now) => ({
        x: MIDDLE + (i ? 5 : -5) * Math.sin(now * 2.6),
        y: HORIZON + 156,
        alpha: (0.55 + 0.45 * Math.sin(now * 5 + i * 3)) * whole(now),
      })),
    ),
    at(tree(false), 0.3, on(-76, 356, 0.16, 1.4)),
    at(tree(true), 0.3, on(80, 372, 0.24, -1.6)),
    at(island, 0.3, on(0, 474, 0)),
    swell(0, 560, '#2fb4bf', '#0f7a9c'),
    swell(1, 622, '#1c96ae', '#0b5c88'),
    swell(2, 700, '#117a9c', '#0a4674'),
    ...motes('spray', 22, ['#fff0c0', '#d8fff4', '#ffd0c0'], 0.8, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: 2.2, end: END, gone: SECONDS, y: 628 }),
    ...title(at, '面朝大海', { from: 3.25, to: END, y: 736 }),
    ...Array.from({ length: 5 }, (_, i) =>
      glint(60 + 24 * (i % 2), [100 + i * 44, 722 + 14 * (i % 3)], 4 + i * 0.1, SECONDS),
    ),
    ...[
      [150, 470],
      [238, 512],
      [120, 540],
      [205, 448],
    ].map(([x = 0, y = 0], i) => glint(50, [x, y], 1.4 + i * 0.6, SECONDS)),
  ],
};
