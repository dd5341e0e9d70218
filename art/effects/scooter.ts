/*
 * Makes a scooter seem to drive although it stays near the middle: strips of landscape slide to
 * the left behind it, the far ones more slowly than the near ones. The pose of the scooter comes
 * from driving, and fixed carries a point of its drawing along with that pose, for the wheels and
 * the balloons. The strips don't repeat, so each has to be long enough for the whole movie. Their
 * variety comes from seeds that are read while the drawings are built, not while they move.
 */
import { linear, radial, seeded, times } from '../drawing';
import type { MovieSource } from '../svga';
import { before, meeting, title } from './meeting';
import { balloon, type Drawing, during, ease, glint, glow, HIDDEN, motes, part, rays, SCREEN, wide } from './stage';

/**
 * Tied to LONG and to the pace of the ride: the road starts at -60 and moves 158 * 6.5 = 1027,
 * which leaves its right end at 413, only 38 beyond the picture's edge. A longer movie or a faster
 * ride needs a longer strip.
 */
const SECONDS = 6.5;
const MIDDLE = 187.5;
/**
 * The moment of parting: the scooter hurries off from 5.15, just before it, and the meeting and
 * the title get the same value.
 */
const END = 5.2;
/** Where its wheels touch the road. */
const ROAD = 548;
const at = before(SECONDS, 0.1);
/**
 * The common fade of scenery, scooter and what is fixed to it; petals multiply it into a fade of
 * their own.
 */
const whole = (now: number) => during(now, 0, SECONDS - 0.05, 0.45);

/**
 * Only the first of the mask's twelve stops is translucent, so the sky is softened at its upper
 * edge and solid below.
 */
const sky: Drawing = {
  body: `<defs>${linear('sky', ['#4f8fe6', '#8cc3f6', '#cbe9ff', '#ffeec8', '#ffd0a8'])}${linear('edge', ['#fff/.3', ...Array(11).fill('#fff')])}<mask id="soft"><rect width="375" height="520" fill="url(#edge)"/></mask></defs><rect width="375" height="520" fill="url(#sky)" mask="url(#soft)"/>`,
  width: 375,
  height: 520,
  dots: 0.8,
};

/** A strip as long as the way that the picture takes while the two are driving. */
const LONG = 1500;

/**
 * The seed gives the two phases of the ridge first and the trees afterwards, so another number of
 * trees leaves the hills as they are.
 */
function hills(seed: string, top: string, low: string, high: number, trees: number): Drawing {
  const random = seeded(seed);
  const [a, b] = [random() * 6, random() * 6];
  // Two sines of unlike length swing by up to 1.55 * high around 74. A tree reaches up to 2.4 * 21
  // = 50.4 above the ridge, so with a high of 15 the tallest could end at 74 - 23.25 - 50.4 =
  // 0.35, just inside the drawing. Higher hills with trees would lose crowns at the top; the strip
  // with 20 has none.
  const line = (x: number) => 74 + high * Math.sin(x / 92 + a) + high * 0.55 * Math.sin(x / 41 + b);
  // 76 points at a distance of 20 end exactly at 1500, so a change of LONG needs another count
  // here.
  const edge = Array.from({ length: 76 }, (_, i) => `${i * 20} ${line(i * 20)}`).join('L');
  const tree = () => {
    const x = random() * LONG;
    // The height comes from the same function as the ridge, so a tree stands on the hill wherever
    // it falls.
    const [y, size] = [line(x), 8 + random() * 13];
    const tone = random() < 0.3 ? 1 : 0;
    // The trunk goes 5 points into the hill, so that no gap shows on a slope, and the crown is
    // painted over its upper end.
    return `<rect x="${x - 1.2}" y="${y - size}" width="2.4" height="${size + 5}" fill="#7a5560"/><circle cx="${x}" cy="${y - size * 1.4}" r="${size}" fill="url(#crown${tone})"/>`;
  };
  return {
    body: `<defs>${linear('hill', [top, low])}${radial('crown0', ['#d2f2a4', '#76c078', '#3b8a6c'], [0.38, 0.28, 0.75])}${radial('crown1', ['#ffe3ee', '#ffa3c4', '#d8628f'], [0.38, 0.28, 0.75])}</defs><path d="M${edge}V220H0Z" fill="url(#hill)"/>${times(trees, tree)}`,
    width: LONG,
    height: 220,
    dots: 0.9,
  };
}

/** Houses by the sea, with roofs in the colours of sweets. */
function town(): Drawing {
  const random = seeded('houses');
  const roofs = ['#ff8f7a', '#ffb86c', '#f2789a', '#8fb4f2'];
  const house = (i: number) => {
    // A house needs at most 26 + 66 = 92 points, exactly the step to the next one, so walls never
    // overlap; only the eaves, 5 wider on each side, may. The sixteenth ends by 1472, within the
    // strip.
    const [x, width, high] = [i * 92 + random() * 26, 44 + random() * 22, 46 + random() * 34];
    // Walls end at 120, so a height of 46 to 80 puts their top between 74 and 40. The roof adds 20
    // and still fits.
    const top = 120 - high;
    // One row for each full 24 points: 46 gives 1, 48 gives 2 and 80 gives 3. Three rows end 10 +
    // 44 + 12 = 66 below the top, inside even the lowest wall that has them, which is 72 high.
    const windows = times(Math.floor(high / 24), (row) =>
      times(
        2,
        (k) =>
          `<rect x="${x + width * (0.18 + 0.42 * k)}" y="${top + 10 + row * 22}" width="${width * 0.2}" height="12" rx="2" fill="#8fc4e6" stroke="#fff" stroke-width="1.4"/>`,
      ),
    );
    return `<rect x="${x}" y="${top}" width="${width}" height="${high}" fill="url(#wall)"/><path d="M${x - 5} ${top + 2}L${x + width / 2} ${top - 20}L${x + width + 5} ${top + 2}Z" fill="${roofs[i % 4]}"/>${windows}`;
  };
  return {
    body: `<defs>${linear('wall', ['#ffffff', '#ffe6d0'])}</defs>${times(16, house)}`,
    width: LONG,
    height: 124,
    dots: 1.3,
  };
}

function road(): Drawing {
  const flowers = seeded('verge');
  // The flowers stay between 3 and 13, within the 16 points of grass, and are painted last. Dashes
  // begin every 80 points; the last ends at 1484, before the strip does.
  return {
    body: `<defs>${linear('tar', ['#8a7aa8', '#5f4f8a', '#3c2f6c', '#2a1f54'])}${linear('grass', ['#a8e08a', '#4fa86c'])}</defs><rect y="0" width="${LONG}" height="16" fill="url(#grass)"/><rect y="14" width="${LONG}" height="286" fill="url(#tar)"/><rect y="14" width="${LONG}" height="3" fill="#fff2d8" opacity=".9"/>${times(19, (i) => `<path d="M${i * 80} 62h44l-5 7h-44Z" fill="#fff6e0" opacity=".85"/>`)}${times(150, () => `<circle cx="${flowers() * LONG}" cy="${3 + flowers() * 10}" r="${1.3 + flowers() * 1.4}" fill="${flowers() < 0.5 ? '#fff' : '#ff8fb6'}"/>`)}`,
    width: LONG,
    height: 300,
    dots: 1,
  };
}

/** How far they have driven, in points of the nearest strip. */
const way = (now: number) => 158 * now;
/**
 * The share of the road's pace makes the depth: at 0.16 the far hills move 25 points a second, at
 * 1 the road moves 158. As x is the centre, LONG / 2 - 60 puts the left end 60 outside the
 * picture.
 */
const strip = (drawing: Drawing, near: number, y: number) =>
  at(drawing, 0, (now) => ({ x: LONG / 2 - 60 - way(now) * near, y, alpha: whole(now) }));

/**
 * The wheels are missing here because they turn on their own. The centre is at 130, 85, from which
 * fixed counts, so another size of this drawing has to be carried over there.
 */
const scooter: Drawing = {
  body: `<defs>${linear('mint', ['#d8fff0', '#7fe0c4', '#2fae98', '#167a78'], [0.3, 1])}${linear('cream', ['#ffffff', '#fff0d8', '#e0b890'])}${linear('seat', ['#b4684a', '#6a3030'])}${linear('chrome', ['#ffffff', '#b8c4dc', '#6a7494', '#e6ecf8'], [1, 1])}${radial('lamp', ['#ffffff', '#fff2b0', '#ffc45c'], [0.4, 0.4, 0.7])}</defs>
<path d="M60 160L100 150 186 150 206 160" stroke="#3a4468" stroke-width="7" fill="none"/>
<path d="M188 60L212 152" stroke="url(#chrome)" stroke-width="7" stroke-linecap="round"/>
<path d="M20 140C10 104 40 82 80 82H120C132 82 138 92 139 106L142 134H160C174 134 180 122 182 106L188 54C189 46 194 42 200 42 208 42 213 49 213 58L209 112C207 132 196 144 182 148L172 156H98C94 130 74 116 52 118 36 119 27 128 20 140Z" fill="url(#mint)" stroke="#0f6a6a" stroke-width="1"/>
<path d="M34 108C44 94 62 90 84 90H116" stroke="#fff" stroke-width="4" stroke-linecap="round" fill="none" opacity=".75"/><path d="M204 54L200 108C198 122 192 130 184 134" stroke="#fff" stroke-width="3.500" stroke-linecap="round" fill="none" opacity=".7"/>
<path d="M100 156H174L168 146H102Z" fill="url(#cream)"/><path d="M60 124Q92 118 108 140L110 154H99C96 134 80 122 60 124Z" fill="url(#cream)" opacity=".85"/>
<path d="M170 154C172 126 192 114 212 118 232 122 242 140 242 154L228 156C225 142 216 134 204 136 192 138 187 146 187 158Z" fill="url(#mint)" stroke="#0f6a6a" stroke-width="1"/>
<path d="M46 82C44 68 56 62 76 62H122C134 62 138 72 134 82Z" fill="url(#seat)"/><path d="M58 68H120" stroke="#ffd0a8" stroke-width="2.500" stroke-linecap="round" opacity=".6"/>
<path d="M198 44L184 24M176 27L194 19" stroke="url(#chrome)" stroke-width="5" stroke-linecap="round"/><path d="M168 30L182 24" stroke="#4a2a34" stroke-width="7" stroke-linecap="round"/><circle cx="176" cy="8" r="7" fill="url(#chrome)"/><path d="M180 13L188 22" stroke="#8a94b0" stroke-width="2"/>
<circle cx="213" cy="50" r="12" fill="url(#chrome)"/><circle cx="216" cy="50" r="9" fill="url(#lamp)"/><path d="M16 106h10v10H15Z" fill="#ff5a6a"/>
<path d="M76 100c-5-6-13-1-11 6 1 5 7 8 11 11 4-3 10-6 11-11 2-7-6-12-11-6Z" fill="#ff6f9c" stroke="#fff" stroke-width="1.500"/>
<path d="M22 82h30v-4H22ZM24 78V60H48V78" fill="none" stroke="#8a5a3a" stroke-width="3"/><path d="M20 58H52L48 80H24Z" fill="#d9a06a"/>${times(5, (i) => `<path d="M${24 + i * 5.6} 58L${26 + i * 5} 80" stroke="#8a5a3a" stroke-width="1"/>`)}${times(7, (i) => `<circle cx="${23 + i * 4.4}" cy="${54 - (i % 3) * 4}" r="5" fill="${['#ff8fb0', '#fff', '#ffd45c'][i % 3]}"/>`)}`,
  width: 260,
  height: 170,
  dots: 2.2,
};

/**
 * The hub is at the centre, 32, so the wheel turns without wobbling.
 */
const wheel: Drawing = {
  body: `<defs>${linear('chrome', ['#ffffff', '#b8c4dc', '#6a7494', '#e6ecf8'], [1, 1])}</defs><circle cx="32" cy="32" r="26" fill="none" stroke="#2c2440" stroke-width="10"/><circle cx="32" cy="32" r="20.500" fill="none" stroke="#fff4e0" stroke-width="3"/><g stroke="url(#chrome)" stroke-width="1.800">${times(8, (i) => `<path d="M32 32V13" transform="rotate(${i * 45} 32 32)"/>`)}</g><circle cx="32" cy="32" r="6.500" fill="url(#chrome)"/>`,
  width: 64,
  height: 64,
  dots: 2.2,
};

/** In from the left with a hop, along with the picture, and away to the right. */
const driving = (now: number) => {
  // Begins 330 too far left, at -146.5, where the front of the scooter is at -16.5 and still out
  // of sight.
  const come = ease.over(part(now, 0.35, 1.35), 0.9);
  // The 420 points take the centre to 603.5 and the rear to 473.5, past the right edge, by 6.05.
  const go = ease.in(part(now, END - 0.05, SECONDS - 0.45));
  // A negative turn lifts the front, on coming in and again on leaving. The hop uses only the
  // upper half of its sine, so it never presses the scooter into the road. The small quick sines
  // are the trembling of the ride.
  return {
    x: MIDDLE - 4 - 330 * (1 - come) + 420 * go,
    y: ROAD - 74 + 2.2 * Math.sin(now * 17) - 10 * Math.max(0, Math.sin((now - 1.3) * 3)) * during(now, 1.3, 2.3, 0.3),
    turn: -5 * during(now, 0.4, 1.2, 0.3) - 4 * go + 0.7 * Math.sin(now * 13),
    alpha: whole(now),
  };
};

/** What is fixed to it at a place of its drawing. */
const fixed =
  (dx: number, dy: number, spin = 0) =>
  (now: number) => {
    const { x, y, turn, alpha } = driving(now);
    const angle = (turn * Math.PI) / 180;
    // For the rear wheel at 58, 152 this is -72 and 67, which is its place while the scooter is
    // level. Below, it is rotated with the scooter's turn; without that the wheels would leave the
    // body when it tilts.
    const [right, down] = [dx - 130, dy - 85];
    // The spin, in degrees a second, is added to the turn alone, so a wheel rolls without moving
    // from its place.
    return {
      x: x + right * Math.cos(angle) - down * Math.sin(angle),
      y: y + right * Math.sin(angle) + down * Math.cos(angle),
      turn: turn + spin * now,
      alpha,
    };
  };

/** Tied to the basket; the wind lays them back. */
const balloons = (
  [
    ['#ff9dbb', '#e83a72', -16],
    ['#ffd08a', '#f08a3a', 10],
    ['#c3a3f2', '#7a4fc0', -40],
  ] as const
).map(([from, to, lean], i) =>
  at(balloon([from, to], 94), 0.2, (now) => {
    // The point in the basket where the balloons are tied. The scooter's turn is left out, as each
    // balloon has its own.
    const { x, y, alpha } = fixed(36, 62)(now);
    // With the 12 of the wind they lean by -28, -2 and -52 degrees and sway by 7 either way; i *
    // 1.7 keeps them from swaying in step.
    const turn = lean + 7 * Math.sin(now * 3.2 + i * 1.7) - 12;
    const angle = (turn * Math.PI) / 180;
    // The centre lies 80 from the basket in the direction of the lean, so a balloon swings around
    // its knot and not around itself.
    return { x: x + 80 * Math.sin(angle), y: y - 80 * Math.cos(angle), turn, alpha };
  }),
);

/** Petals in the wind of the ride. */
function petals() {
  const random = seeded('petals');
  const petal: Drawing = {
    body: '<path d="M1 6C3 0 12-1 15 4 13 11 4 12 1 6Z" fill="#ffb3cf"/><path d="M3 6Q8 4 13 5" stroke="#fff" stroke-width="1" fill="none" opacity=".8"/>',
    width: 16,
    height: 12,
    dots: 2,
  };
  return Array.from({ length: 30 }, () => {
    // Petals start between 0.4 and 5, so late ones would outlive the movie; the factor whole takes
    // them out with the rest.
    const [start, y, speed, size, phase] = [
      0.4 + random() * 4.6,
      180 + random() * 420,
      240 + random() * 220,
      0.6 + random() * 0.9,
      random() * 6,
    ];
    return at(petal, 0.5, (now) => {
      const age = now - start;
      // Two seconds are enough even for the slowest petal: 400 - 240 * 2 = -80, past the left
      // edge.
      if (age < 0 || age > 2) return HIDDEN;
      return {
        x: 400 - speed * age,
        y: y + 26 * Math.sin(age * 4 + phase) + 30 * age,
        scale: size,
        turn: 200 * age + phase * 60,
        alpha: during(now, start, start + 2, 0.3) * whole(now),
      };
    });
  });
}

/** A ride by the sea on a bright morning, with balloons on the basket. */
export const rideWithMe: MovieSource = {
  ...SCREEN,
  fps: 60,
  seconds: SECONDS,
  actors: [
    at(wide(sky), 0, (now) => ({ x: MIDDLE, y: 258, alpha: whole(now) })),
    at(glow(520, '#fff6d0', 0.95), 0.02, (now) => ({ x: 292, y: 190, alpha: whole(now) })),
    at(rays('sunny', 620, '#fffbe0', 22), 0.02, (now) => ({
      x: 292,
      y: 190,
      turn: now * 8,
      alpha: 0.8 * during(now, 0.4, END + 0.5, 0.7),
    })),
    strip(hills('far', '#a9d4e8', '#7fb4d8', 20, 0), 0.16, 452),
    strip(hills('middle', '#b6e2b0', '#6fbf9a', 15, 46), 0.34, 494),
    strip(town(), 0.56, 456),
    strip(hills('near', '#9fdc8c', '#4fa874', 7, 54), 0.76, 560),
    strip(road(), 1, 664),
    ...balloons,
    at(wheel, 0.2, fixed(58, 152, 560)),
    at(wheel, 0.2, fixed(208, 152, 560)),
    at(scooter, 0.2, driving),
    ...petals(),
    ...motes('sun', 18, ['#fff6d0', '#ffffff', '#ffd0e0'], 0.6, SECONDS - 0.2, SECONDS),
    ...meeting(at, { come: 1.9, end: END, gone: SECONDS, y: 646 }),
    ...title(at, '带你去兜风', { from: 2.9, to: END, y: 746 }),
    ...Array.from({ length: 5 }, (_, i) =>
      glint(60 + 24 * (i % 2), [90 + i * 48, 732 + 14 * (i % 3)], 3.6 + i * 0.1, SECONDS),
    ),
    ...[1.5, 2.6, 3.8].map((start, i) => glint(56, [[268, 150, 90][i] ?? 0, [452, 470, 490][i] ?? 0], start, SECONDS)),
  ],
};
