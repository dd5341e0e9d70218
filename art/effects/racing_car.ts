/*
 * Draws a night-to-sunrise coast road out of SVG strings and sets it in motion as one movie of
 * layered actors. Everything that passes by takes its place from the distance driven, each layer
 * at its own speed, so near things run faster than far ones. The car has a single pose function;
 * rims, lamps, beam, trail and petals are placed through it in the car's own coordinates and so
 * follow its tilt and its exit. The couple and the title are timed by the same moments, which
 * makes them meet while the car drives calmly. Later actors cover earlier ones, from the sky to
 * the glints.
 */
import { linear, mix, radial, seeded, times } from '../drawing';
import type { Actor, MovieSource } from '../svga';
import { before, meeting, title } from './meeting';
import { blend, type Drawing, during, ease, glint, glow, HIDDEN, motes, part, rays, SCREEN, wide } from './stage';

/**
 * Poses below are told in these seconds. The car's exit runs from END + 0.05 to SECONDS - 0.35, so
 * this has to stay more than 0.4 above END.
 */
const SECONDS = 6.2;
const MIDDLE = 187.5;
/** When the car comes, when it drives beside us, and from when it leaves. */
const [COMES, BESIDE, END] = [0.5, 1.7, 4.85];
/** Where its wheels touch the road, and the horizon. */
const [ROAD, HORIZON] = [566, 486];

/**
 * All the actors made here go through this one camera, with a gentler push than the usual 0.2;
 * otherwise layers would drift apart.
 */
const at = before(SECONDS, 0.08);

/** How far it has driven: fast at first, calm while the two meet, fast again. */
const driven = (now: number) => 170 * now + 620 * (1 - Math.exp(-1.5 * now)) + 520 * Math.max(0, now - END) ** 2;

/**
 * Common fade of the scenery. It is over 0.04 seconds before the end, a little more than two
 * frames at 60 a second.
 */
const shown = (now: number) => during(now, 0, SECONDS - 0.04, 0.4);

/** Half past five: the sun stands on the sea. */
function morning(): Drawing {
  // The picture depends on the order of the draws: one more call of `random` anywhere changes all
  // the shapes after it.
  const random = seeded('daybreak');
  const veil = () => {
    const y = 60 + random() * 380;
    return `<ellipse cx="${random() * 375}" cy="${y}" rx="${50 + random() * 130}" ry="${2 + random() * 7}" fill="${y > 250 ? '#ffe9c8' : '#bfe8e4'}" opacity="${0.12 + random() * 0.3}"/>`;
  };
  // Sparkles below the sun, which is at x = 214. The power of 1.4 crowds them towards the horizon.
  // Adding two draws and taking off 1 favours the middle, and the spread widens as it comes
  // nearer, from 40 to either side at the horizon to about 158 at y = 560.
  const glitter = () => {
    const y = HORIZON + random() ** 1.4 * 74;
    const far = (random() + random() - 1) * (40 + (y - HORIZON) * 1.6);
    return `<ellipse cx="${214 + far}" cy="${y}" rx="${3 + random() * 14}" ry="${0.5 + random() * 0.7}" fill="#fff2cc" opacity="${0.35 + random() * 0.6}"/>`;
  };
  // The sea is painted after the sun's wide glow, which reaches down to 634, and so cuts it off at
  // the horizon. The sparkles have to come after the sea.
  return {
    body: `<defs>${linear('sky', ['#0f4c6b', '#1f7389', '#4fa3a6', '#a9cfb8', '#ffe0ac', '#ffb98a', '#ff9c7c'])}${linear('sea', ['#ffc79a', '#5fb0ac', '#1c6f86', '#10506c'])}${radial('sun', ['#ffffff', '#fffbe0', '#ffe9a8', '#ffcf86'])}${radial('warm', ['#fff0b8/.95', '#ffd08a/.5', '#ffb98a/.15', '#ffb98a/0'])}<filter id="soft" x="-20%" y="-80%" width="140%" height="260%"><feGaussianBlur stdDeviation="5"/></filter></defs><rect width="375" height="${HORIZON}" fill="url(#sky)"/><g filter="url(#soft)">${times(26, veil)}</g><circle cx="214" cy="404" r="230" fill="url(#warm)"/><circle cx="214" cy="404" r="64" fill="url(#sun)"/><rect y="${HORIZON}" width="375" height="330" fill="url(#sea)"/>${times(130, glitter)}`,
    ...SCREEN,
    dots: 1.4,
  };
}

/** Towers of glass in the haze on the other shore. */
function town(): Drawing {
  const random = seeded('towers');
  const tower = (i: number) => {
    const [x, width] = [i * 23 + random() * 10, 14 + random() * 16];
    // The sine is 0 for the first tower and largest in the middle of the row, so the skyline rises
    // and falls. The power of 2.2 keeps really tall towers rare.
    const high = 26 + 120 * random() ** 2.2 * Math.sin((Math.PI * i) / 30);
    // Each of the four roofs moves right by exactly `width` in relative steps, so the closing V170
    // comes down at the tower's right side. A new roof has to add up to the same width.
    const top = [
      `l${width / 2} -8l${width / 2} 8`,
      `h${width}`,
      `l${width} 9`,
      `h${width / 2 - 1}v-14h2v14h${width / 2 - 1}`,
    ][Math.floor(random() * 4)];
    // The bright edge starts 10 below the roof line, so it stays inside even when the slanted roof
    // drops by 9.
    return `<path d="M${x} 170V${168 - high}${top}V170Z" fill="url(#t${i % 2})"/><path d="M${x + width} ${178 - high}V168" stroke="#fff0cc" stroke-opacity=".5" stroke-width="1.200"/>`;
  };
  return {
    body: `<defs>${linear('t0', ['#5f9ea8', '#e8b99c'])}${linear('t1', ['#7fb0b0', '#f2c6a2'])}</defs><g opacity=".8">${times(30, tower)}</g>`,
    width: 720,
    height: 170,
    dots: 1.2,
  };
}

/** A pier of the bridge with its fan of ropes. */
const pier: Drawing = {
  body: `<defs>${linear('pier', ['#fff6e6', '#f4d6c0', '#a98f9c', '#4f6a80'], [1, 0])}${linear('rope', ['#ffffff', '#e9d2c4', '#7f9aa4'])}</defs><path d="${times(15, (i) => `M300 ${26 + i * 12}L${300 - 20 * (15 - i)} 520M300 ${26 + i * 12}L${300 + 20 * (15 - i)} 520`)}" stroke="url(#rope)" stroke-width="1.100" stroke-opacity=".8" fill="none"/><path d="M291 520L295 4Q300 -2 305 4L309 520Z" fill="url(#pier)"/><path d="M296.500 8L293.500 520" stroke="#fff" stroke-opacity=".7"/><path d="M288 300H312V308H288ZM286 430H314V440H286Z" fill="url(#pier)"/><circle cx="300" cy="3" r="3" fill="#ff5f5a"/>`,
  width: 600,
  height: 520,
  dots: 1.3,
};

/** The rail repeats every 24 units, the marks on the road every 120. */
const rail: Drawing = {
  body: `<defs>${linear('steel', ['#fff2dc', '#c99f98', '#5c5f7c'])}</defs><path d="${times(21, (i) => `M${i * 24 + 10} 4h3v30h-3Z`)}" fill="#6a6c88"/><rect y="13" width="504" height="2" fill="#a9929c"/><rect y="22" width="504" height="2" fill="#8a8096"/><rect width="504" height="5" rx="2" fill="url(#steel)"/><path d="M0 1H504" stroke="#fff" stroke-opacity=".9"/>`,
  width: 504,
  height: 34,
  dots: 1.5,
};
/**
 * Five dashes at steps of 120 fill the 600. The shift from `passing` falls from 120 towards 0 and
 * then jumps back by one whole step, which isn't seen because the pattern repeats. The left end is
 * at -172.5 plus that shift and the right end at 427.5 plus it, so the 375 wide picture stays
 * covered. A new spacing must be changed here and in the call of `passing` together.
 */
const marks: Drawing = {
  body: times(
    5,
    (i) =>
      `<path d="M${i * 120 + 14} 0H${i * 120 + 72}L${i * 120 + 66} 6H${i * 120 + 6}Z" fill="#ffe9cc" opacity=".85"/>`,
  ),
  width: 600,
  height: 6,
  dots: 1.5,
};
/**
 * Wider than the picture, so that the camera's sway doesn't bare its sides at once. The streaks
 * stand still; the movement of the road comes from the marks alone.
 */
const asphalt = (): Drawing => {
  const random = seeded('asphalt');
  return {
    body: `<defs>${linear('road', ['#8a6f7e', '#54506c', '#2c3552', '#1a2440', '#121a32'])}${radial('sun', ['#ffd9a8/.6', '#ffb98a/.2', '#ffb98a/0'])}</defs><rect width="420" height="310" fill="url(#road)"/><ellipse cx="236" cy="12" rx="190" ry="66" fill="url(#sun)"/>${times(240, () => `<rect x="${random() * 420}" y="${8 + random() * 290}" width="${4 + random() * 22}" height=".8" fill="${random() < 0.5 ? '#fff' : '#0a1024'}" opacity="${0.03 + random() * 0.09}"/>`)}<rect width="420" height="5" fill="#ffe3c4"/><rect y="5" width="420" height="5" fill="#3c3a58"/>`,
    width: 420,
    height: 310,
    dots: 1,
  };
};

// The car looks to the right; its wheels stand at 78 and 282.
export const WHEELS = [78, 282] as const;
/**
 * Serves both as the painted body and as the clip for its lights and shadows. The two arcs of
 * radius 34 are the wheel arches, from 46 to 110 around x = 78 and from 250 to 314 around x = 282,
 * so they must move along with WHEELS.
 */
const SHELL =
  'M14 90C9 80 9 68 15 60 20 51 38 46 60 43 82 39 104 37 124 39L130 44C156 48 186 48 212 45 244 44 278 49 306 57 330 63 347 73 351 84 353 92 351 99 345 103H314A34 34 0 0 0 250 103H110A34 34 0 0 0 46 103H26C18 102 15 97 14 90Z';
/**
 * Painted in this order: the last and largest rose lies over the others.
 */
const ROSES: [x: number, y: number, size: number, colour: string][] = [
  [165, 42, 1.05, '#f2607a'],
  [183, 42, 1, '#f2607a'],
  [169, 34, 1.05, '#ffb3b0'],
  [180, 33, 1, '#ff8a94'],
  [174, 40, 1.2, '#ffd6c8'],
];
/**
 * Drawn around 0 0, so that the scale grows it from its own middle and the translation alone says
 * where it stands.
 */
const rose = (x: number, y: number, size: number, colour: string) =>
  `<g transform="translate(${x} ${y})scale(${size})"><circle r="5.400" fill="${mix(colour, '#7a0a36', 0.45)}"/><path d="M-5 0Q-5 -5 0 -5.200 5 -5 5 0 3 4.500 0 4.800 -4 4 -5 0Z" fill="${colour}"/><path d="M-4 1Q0 5 4 0M-2.600 -1.500Q0 -4 2.500 -1.500 2.600 1.500 0 1.700 -1.800 1.300 -1 -.3" stroke="${mix(colour, '#7a0a36', 0.5)}" stroke-width=".9" fill="none"/></g>`;

/**
 * Just what doesn't spin: rubber, brake disc and the yellow caliper. The spokes are a separate
 * actor laid on top, since a turn applies to a whole drawing.
 */
const tyre = (x: number) =>
  `<path d="M${x - 33} 106V92A33 33 0 0 1 ${x + 33} 92V106Z" fill="#0c0a18"/><circle cx="${x}" cy="92" r="29" fill="#0c0a18"/><circle cx="${x}" cy="92" r="28" fill="url(#rubber)"/><circle cx="${x}" cy="92" r="26.800" fill="none" stroke="#8d8ba8" stroke-opacity=".5" stroke-width=".8"/><circle cx="${x}" cy="92" r="21.500" fill="#17152a"/><circle cx="${x}" cy="92" r="15.500" fill="url(#disc)"/><path d="M${x + 8} 78A16 16 0 0 1 ${x + 16} 92L${x + 9.5} 92A9.500 9.500 0 0 0 ${x + 5} 84Z" fill="#ffc44a"/>`;

/**
 * Painted from back to front: shadow, flowers and seats, windscreen, then the shell, which hides
 * the lower ends of the seats. The clipped group keeps blurred highlights from spilling over the
 * outline, and the tyres come last to fill the arches. The size of 360 by 130 matters beyond this
 * drawing, because `fixed` counts from its middle, 180 and 65.
 */
export const car: Drawing = {
  body: `<defs>${linear('paint', ['#ffb0a0', '#ff5a5c', '#ee2444', '#d01238', '#8c0a2c', '#a81434', '#5a0620'])}${linear('deck', ['#fff/.15', '#fff/.85', '#fff/.3', '#fff/.9', '#fff/.2'], [1, 0])}${linear('low', ['#3c0418/0', '#3c0418/.75', '#3c0418/.15'])}${linear('glass', ['#e6fbff/.9', '#8fd0d8/.55', '#2c6a80/.6'], [0.3, 1])}${linear('seat', ['#fff6e6', '#f0cfae', '#a8705c'])}${linear('lamp', ['#ffffff', '#e6f8ff', '#9fdcf0'], [1, 0.4])}${radial('rubber', ['#3a384e', '#23213a', '#2e2c44', '#12101f'])}${radial('disc', ['#4c4a60', '#d6d6e4', '#8a889e', '#c4c4d4'])}${linear('sun', ['#ffe3b0/0', '#ffe3b0/.85', '#ffe3b0/0'], [1, 0])}${radial('shade', ['#060414/.8', '#060414/.5', '#060414/0'])}<clipPath id="shell"><path d="${SHELL}"/></clipPath><filter id="soft" x="-20%" y="-60%" width="140%" height="220%"><feGaussianBlur stdDeviation="2.200"/></filter><filter id="close" x="-20%" y="-60%" width="140%" height="220%"><feGaussianBlur stdDeviation=".7"/></filter></defs>
<ellipse cx="180" cy="119" rx="178" ry="9" fill="url(#shade)"/><path d="M60 88H300L292 108H68Z" fill="#0c0a18"/>
<path d="M146 46C142 34 143 22 148 20 155 18 160 21 161 28L164 48Z" fill="url(#seat)"/><path d="M146 46C142 34 143 22 148 20 155 18 160 21 161 28L164 48Z" fill="#6a3448" opacity=".35"/><path d="M158 46Q156 34 163 33L170 44ZM184 46Q192 36 186 32L178 42ZM168 34Q166 24 174 23L177 32Z" fill="#3f8a6c"/>${ROSES.map(([x, y, size, colour]) => rose(x, y, size, colour)).join('')}
<path d="M124 48C119 34 119 19 125 17 133 15 139 18 140 26L145 48Z" fill="url(#seat)"/><path d="M124 28Q131 25 140 28M123 35Q132 32 142 36" stroke="#a8705c" stroke-opacity=".7" fill="none"/>
<path d="M190 48Q186 38 192 31" stroke="#1a1428" stroke-width="3" stroke-linecap="round" fill="none"/>
<path d="M218 46L188 15Q180 13 174 15L198 47Z" fill="url(#glass)"/><path d="M219 46L188.500 14.500Q181 12.500 173 14.500" stroke="#2a1426" stroke-width="2.600" stroke-linecap="round" stroke-linejoin="round" fill="none"/><path d="M186 19L206 42" stroke="#fff" stroke-width="2" stroke-opacity=".8" stroke-linecap="round"/>
<path d="${SHELL}" fill="url(#paint)"/>
<g clip-path="url(#shell)">
<path d="M10 72C60 62 130 64 200 68 260 71 320 78 356 88V104H10Z" fill="url(#low)"/>
<path d="M16 62C50 50 96 45 126 47 170 55 230 51 276 56 312 61 338 70 350 82 320 70 280 63 230 61 170 60 110 56 16 62Z" fill="url(#deck)" filter="url(#soft)"/>
<path d="M20 56C50 45 90 39.500 124 41L131 46C160 50.500 190 50 212 47.500 250 46.500 290 54 330 68" stroke="#fff" stroke-width="1.500" stroke-opacity=".9" fill="none" filter="url(#close)"/>
<path d="M112 92Q180 84 250 92" stroke="url(#sun)" stroke-width="5" fill="none" filter="url(#soft)"/>
<path d="M41.500 92A36.700 36.700 0 0 1 114.500 92" stroke="#ffb0a0" stroke-opacity=".8" stroke-width="1.600" fill="none"/><path d="M245.500 92A36.700 36.700 0 0 1 318.500 92" stroke="#ffb0a0" stroke-opacity=".8" stroke-width="1.600" fill="none"/>
<path d="M108 99H252V104H108ZM314 98H352V104H314ZM14 97H46V104H14Z" fill="#120c1e"/></g>
<path d="M118 66C128 62 136 64 142 68L130 84C124 82 119 75 118 66Z" fill="#2a0614"/><path d="M119 66C128 62.500 136 64.500 142 68" stroke="#ff9a90" fill="none"/><path d="M124 68L133 79M129 67L136 75" stroke="#7a1430" stroke-width="1.200"/>
<path d="M146 48C143 64 146 84 154 97M226 46C236 60 238 82 232 97" stroke="#5a0620" stroke-width="1.200" fill="none"/><path d="M147.200 48C144.200 64 147.200 84 155.200 97" stroke="#ffb0a0" stroke-opacity=".6" stroke-width=".7" fill="none"/>
<rect x="158" y="62" width="18" height="3.400" rx="1.700" fill="#ffc0b0" stroke="#7a0a26" stroke-width=".6"/>
<path d="M196 47C196 40 203 37 211 39L213 45 204 49Z" fill="url(#paint)" stroke="#7a0a26" stroke-width=".5"/>
<path d="M306 62C320 64 334 70 342 78 330 78 314 73 306 62Z" fill="#1a1428"/><path d="M310 64C322 66 332 71 339 77 328 76 317 72 310 64Z" fill="url(#lamp)"/><path d="M334 88L351 90 349 97 330 96Z" fill="#1a0a18"/>
<path d="M13 64C19 59 30 56 42 55L40 59C30 60 21 63 13 69Z" fill="#ff2a3c" stroke="#ffb0a0" stroke-width=".8"/>
<circle cx="24" cy="96" r="3.600" fill="#d6d6e4"/><circle cx="24" cy="96" r="2.200" fill="#1a1428"/>
${WHEELS.map(tyre).join('')}`,
  width: 360,
  height: 130,
  dots: 2.4,
};

/**
 * The hub is exactly in the middle of the square, so the wheel spins without wobbling. Its outer
 * radius of about 22 covers the dark ring of the tyre.
 */
export const rim: Drawing = {
  body: `<defs>${linear('alloy', ['#ffffff', '#c9cad8', '#7a7890'], [1, 1])}</defs><circle cx="24" cy="24" r="21" fill="none" stroke="url(#alloy)" stroke-width="2.600"/>${times(5, (i) => `<g transform="rotate(${i * 72} 24 24)"><path d="M22 22L17.500 4.500 20.500 3.500 24 19 27.500 3.500 30.500 4.500 26 22Z" fill="url(#alloy)" stroke="#3a384e" stroke-width=".5"/></g>`)}<circle cx="24" cy="24" r="4.600" fill="#e8324c" stroke="#fff" stroke-width="1.200"/>`,
  width: 48,
  height: 48,
  dots: 3,
};

/** It brakes into the picture with its nose down, and leaves with its nose up. */
function drive(now: number) {
  // It overshoots a little on arrival, like a car that settles after braking.
  const come = ease.over(part(now, COMES, BESIDE), 0.7);
  const go = ease.in(part(now, END + 0.05, SECONDS - 0.35));
  // At the start x is near -232 and at the end near 657. Half the car is 171 wide, so it is
  // outside the picture both times and alpha can switch between 0 and 1 without a fade. A positive
  // turn is clockwise, which is nose down for a car that looks right.
  return {
    x: MIDDLE - 420 * (1 - come) + 470 * go + 4 * Math.sin(now * 1.9),
    y: ROAD - 57 + 0.8 * Math.sin(now * 17),
    turn: 1.6 * during(now, BESIDE - 0.55, BESIDE + 0.25, 0.3) - 1.7 * during(now, END, SECONDS, 0.35),
    scale: 0.95,
    alpha: come <= 0 || go >= 1 ? 0 : 1,
  };
}
/** A thing fixed to the car, told in the car's own places. */
const fixed = (now: number, x: number, y: number) => {
  const pose = drive(now);
  // The offset from the car's middle is scaled first and then rotated by the car's tilt. The rear
  // wheel at 78, 92 gives dx = -96.9 and dy = 25.65; with no tilt these are simply added to the
  // car's place.
  const [angle, dx, dy] = [(pose.turn * Math.PI) / 180, (x - 180) * pose.scale, (y - 65) * pose.scale];
  // Turn, scale and alpha are handed on too, so a part tilts and vanishes with the car unless the
  // caller overrides them, as the rims do with their own turn.
  return {
    ...pose,
    x: pose.x + dx * Math.cos(angle) - dy * Math.sin(angle),
    y: pose.y + dx * Math.sin(angle) + dy * Math.cos(angle),
  };
};

/**
 * Narrow at the left and wide at the right. It is placed by its middle at 436 in the car's places,
 * which puts the narrow end at about 336, on the lamp.
 */
const beam: Drawing = {
  body: `<defs>${linear('beam', ['#fff9dc/.8', '#fff0c0/.3', '#fff0c0/0'], [1, 0])}<filter id="soft" x="-10%" y="-30%" width="120%" height="160%"><feGaussianBlur stdDeviation="4"/></filter></defs><path d="M10 36L210 8V82L10 44Z" fill="url(#beam)" filter="url(#soft)"/>`,
  width: 220,
  height: 90,
  dots: 0.7,
};
/**
 * Brightest at the right end, which is the one that touches the car.
 */
export const trail: Drawing = {
  body: `<defs>${linear('trail', ['#ff3a4c/0', '#ff4a54/.5', '#ffd0b0'], [1, 0])}</defs><rect y="2" width="300" height="4" rx="2" fill="url(#trail)"/><rect y="3.200" width="300" height="1.600" rx=".8" fill="url(#trail)"/>`,
  width: 300,
  height: 8,
  dots: 1,
};

/** Petals that the wind takes from the flowers on the empty seat. */
function petals(): Actor[] {
  // Each petal draws three numbers in turn, for rise, size and phase, so changing how many are
  // drawn reshapes the whole swarm.
  const random = seeded('wind');
  const petal: Drawing = {
    body: `<defs>${radial('petal', ['#ffe0d8', '#ff8f94', '#e0405c'], [0.4, 0.25, 0.8])}</defs><path d="M10 19C2 16 0 7 4 2 7 0 9 2 10 3 12 0 15 0 17 3 20 8 17 16 10 19Z" fill="url(#petal)"/>`,
    width: 20,
    height: 20,
    dots: 3,
  };
  return Array.from({ length: 26 }, (_, i) => {
    const [start, rise, size, phase] = [blend(1.2, END + 0.3, i / 26), random(), 0.4 + random() * 0.6, random() * 6];
    // Worked out once, for the moment the petal comes loose: it starts among the roses where the
    // car is then, and afterwards flies free instead of following the car.
    const from = fixed(start, 172, 30);
    return at(petal, 0.3, (now) => {
      // A petal lives 1.5 seconds; outside of that it is hidden, at both ends of the span.
      const age = part(now, start, start + 1.5);
      if (age <= 0 || age >= 1) return HIDDEN;
      // The wind takes it 330 to the left, slowly at first. The cosine carries scaleX through 0 to
      // negative values, which looks like tumbling over. It is fully there after a sixth of its
      // life, a quarter of a second, and fades mostly near the end.
      return {
        x: from.x - 330 * age ** 1.3,
        y: from.y - (50 + 190 * rise) * age + 22 * Math.sin(age * 7 + phase),
        scaleX: size * Math.cos(age * 11 + phase),
        scaleY: size,
        turn: 300 * age + phase * 50,
        alpha: Math.min(1, 6 * age) * (1 - age ** 4),
      };
    });
  });
}

/**
 * One flat shape whose wings beat through scaleY alone. The factor there swings between 0.3 and
 * 1.2 and stays above 0, so the bird never turns upside down.
 */
const gull: Drawing = {
  body: '<path d="M1 9Q9 0 16 8 23 0 31 9 23 5 16 11 9 5 1 9Z" fill="#fff8ea" stroke="#5c8a98" stroke-width=".6"/>',
  width: 32,
  height: 13,
  dots: 2,
};

/** What passes by: `far` things come round less often than the near ones. */
const passing = (now: number, speed: number, every: number) => every - ((driven(now) * speed) % every);

/** A red car comes over the bridge at daybreak with flowers on the seat beside the driver. */
export const theSeatBesideMe: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(morning()), 0, (now) => ({ x: MIDDLE, y: 406, alpha: shown(now) })),
    at(rays('daybreak', 700, '#fff0c8', 20), 0, (now) => ({ x: 214, y: 404, turn: now * 5, alpha: 0.55 * shown(now) })),
    at(wide(town()), 0, (now) => ({ x: 330 - driven(now) * 0.05, y: HORIZON - 84, alpha: 0.95 * shown(now) })),
    ...[0, 1, 2, 3].map((i) =>
      at(gull, 0, (now) => ({
        x: 60 + i * 34 + now * (16 + i * 3),
        y: 232 - i * 19 + 8 * Math.sin(now * 1.4 + i) - now * 6,
        scaleX: 0.75 - i * 0.1,
        scaleY: (0.75 - i * 0.1) * (0.75 + 0.45 * Math.sin(now * 9 + i * 1.7)),
        alpha: shown(now),
      })),
    ),
    ...[0, 1].map((i) =>
      at(pier, 0, (now) => ({ x: passing(now, 0.42, 640) + 640 * (i - 1) + 60, y: ROAD - 296, alpha: shown(now) })),
    ),
    at(wide(asphalt()), 0, (now) => ({ x: MIDDLE, y: ROAD + 121, alpha: shown(now) })),
    at(rail, 0, (now) => ({ x: MIDDLE - 12 + passing(now, 0.8, 24), y: ROAD - 46, alpha: shown(now) })),
    at(marks, 0, (now) => ({ x: MIDDLE - 60 + passing(now, 1.15, 120), y: ROAD + 26, alpha: shown(now) })),
    at(trail, 0.3, (now) => {
      // The two spans don't overlap, so the trail shows while the car arrives and leaves and is
      // gone while it drives calmly. The middle moves back by 150 * speed, half the stretched
      // length, so the bright end stays at about x = 22, on the tail light.
      const speed = during(now, COMES, BESIDE, 0.4) + during(now, END + 0.2, SECONDS, 0.3);
      return { ...fixed(now, 22 - 150 * speed, 62), scaleX: speed, scaleY: 1, alpha: speed > 0.02 ? speed : 0 };
    }),
    at(beam, 0.3, (now) => ({ ...fixed(now, 436, 78), alpha: 0.8 * (drive(now).alpha ?? 1) })),
    at(car, 0.3, drive),
    ...WHEELS.map((x) => at(rim, 0.3, (now) => ({ ...fixed(now, x, 92), turn: (driven(now) * 1.3) % 360 }))),
    at(glow(90, '#f4fcff', 1), 0.3, (now) => ({ ...fixed(now, 328, 71), scale: 0.9 + 0.06 * Math.sin(now * 9) })),
    ...petals(),
    ...motes('drive', 16, ['#ffe0a0', '#ffc8b0', '#fff8e0'], 1.4, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: BESIDE, end: END, gone: SECONDS, y: 656 }),
    ...title(at, '副驾留给你', { from: 2.6, to: END, y: 752 }),
    ...Array.from({ length: 6 }, (_, i) =>
      glint(60 + 24 * (i % 2), [80 + i * 43, 738 + 14 * (i % 3)], 3.4 + i * 0.1, SECONDS),
    ),
    ...[
      [300, 508],
      [92, 486],
      [186, 462],
      [240, 492],
    ].map(([x = 0, y = 0], i) => glint(84, [x, y], 1.8 + i * 0.65, SECONDS)),
  ],
};
