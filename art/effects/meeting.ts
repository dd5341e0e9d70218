/*
 * Turns poses told in seconds into actors, and builds two scenes from them: a couple that ends in
 * one heart, and a line of gold letters. A call of `before` fixes the length and the camera push
 * and gives an `At`; the scenes take that function, so they never handle the movie's own time. In
 * the couple's scene two pure functions of time, one for the pair and one for the heart, place all
 * the actors, which keeps ring, wing and portrait together without shared state. Actors are listed
 * from back to front, so their order in the arrays matters.
 */
import { linear, radial, times } from '../drawing';
import { portrait } from '../portrait';
import type { Actor, Pose } from '../svga';
import { beat, bow, type Drawing, during, ease, glow, HIDDEN, letter, part, seen } from './stage';

const MIDDLE = 187.5;
const FACE = 92;

/** Gives an actor its way, told in seconds, and its depth: 0 is the sky, 1 what is nearest. */
export type At = (drawing: Drawing, near: number, pose: (now: number) => Pose) => Actor;

/** A camera that moves in a little while a movie plays, and sways. */
export const before =
  (seconds: number, push = 0.2): At =>
  (drawing, near, pose) => ({
    ...drawing,
    // The share t becomes seconds here: in a movie of 6.2 seconds, t = 0.5 asks for the pose at
    // 3.1. The sway goes from about -14.9 at t = 0 through 0 at t = 0.4 to about 15.6 at t = 1.
    at: (t) => seen(pose(t * seconds), near, push * ease.both(t), 16 * Math.sin(t * 3 - 1.2)),
  });

interface Meeting {
  /** When they come, go into the heart, and when that has left. */
  come: number;
  end: number;
  /**
   * Must lie more than 0.25 after `end`, because the heart's rise runs from `end` + 0.1 to `gone`
   * - 0.15.
   */
  gone: number;
  /** The height at which they meet. */
  y: number;
}

/**
 * Giver and receiver come from below on bows, settle beside each other, and end in one heart, which beats between them,
 * takes them in and rises as the last light. The app puts portraits in the places of "sender" and "receiver".
 */
export function meeting(at: At, { come, end, gone, y: level }: Meeting): Actor[] {
  // Pose of one portrait, -1 for the left and 1 for the right. Settled, they stand at 111.5 and
  // 263.5; when `go` reaches 1, the 76 is taken off again and both are at 187.5, with a scale of
  // 0.15. The shrinking starts 0.35 before the fading, and both finish at `end` + 0.2.
  const place = (side: -1 | 1, now: number) => {
    const way = ease.over(part(now, come, come + 0.9), 1.1);
    const go = ease.in(part(now, end - 0.35, end + 0.2));
    const { x, y } = bow([MIDDLE + side * 250, level + 180], [MIDDLE + side * 76, level], side * 70, way);
    return {
      x: x - side * 76 * go,
      y: y + 4 * Math.sin(now * 2.6 + side),
      scale: (0.5 + 0.5 * ease.out(part(now, come, come + 0.75))) * (1 - 0.85 * go),
      alpha: part(now, come, come + 0.25) * (1 - part(now, end, end + 0.2)),
    };
  };
  // A little before the portraits finish their way at `come` + 0.9, so the heart appears while
  // they still settle.
  const born = come + 0.8;
  const love = (now: number): Pose => {
    if (now < born) return HIDDEN;
    const rise = ease.in(part(now, end + 0.1, gone - 0.15));
    // The factors of the scale multiply: pop, beat, swelling around `end` and shrinking on the way
    // up. At the top 0.62 * 0.4 is left, about 0.25, before the beat.
    return {
      x: MIDDLE + 20 * Math.sin(rise * 5),
      y: level - 560 * rise,
      scale:
        0.62 *
        ease.over(part(now, born, born + 0.35), 3) *
        (1 + 0.13 * beat(now - born)) *
        (1 + 0.8 * during(now, end - 0.1, end + 0.5, 0.25)) *
        (1 - 0.6 * rise),
      alpha: 1 - part(now, gone - 0.4, gone - 0.1),
    };
  };
  const one = (side: -1 | 1): Actor[] => [
    at(wing, 0.6, (now) => {
      const { x, y, scale, alpha } = place(side, now);
      const open = ease.over(part(now, come + 0.65, come + 1.25), 2) * (0.93 + 0.07 * Math.sin(now * 7));
      // The wing hangs on the portrait's pose, and its offsets are multiplied by `scale` so that
      // it closes in as the portrait shrinks. `side` mirrors the left one through a negative
      // scaleX. Nearly shut it would be a mere sliver, so it is hidden.
      return {
        x: x + side * scale * (36 + 34 * open),
        y: y - 26 * scale,
        scaleX: 1.15 * side * scale * open,
        scaleY: 1.15 * scale,
        turn: side * 8,
        alpha: open > 0.02 ? alpha : 0,
      };
    }),
    at(face(side < 0 ? 'sender' : 'receiver'), 0.6, (now) => place(side, now)),
    at(medal, 0.6, (now) => place(side, now)),
  ];
  return [
    at(glow(300, '#ff7fb4', 0.9), 0.6, (now) => ({
      ...love(now),
      scale: 0.75 + 0.35 * beat(now - born),
      alpha: now < born ? 0 : 0.8 * (love(now).alpha ?? 1),
    })),
    ...one(-1),
    ...one(1),
    at(heart, 0.6, love),
  ];
}

/** Words of gold that arrive letter by letter. */
export function title(at: At, words: string, { from, to, y }: { from: number; to: number; y: number }): Actor[] {
  // Spreading splits by code points, so a character made of a surrogate pair stays whole.
  const letters = [...words];
  const middle = (letters.length - 1) / 2;
  // Five letters take the step of 55 and stand from 77.5 to 297.5; from seven on they are smaller
  // and closer.
  const [size, step] = letters.length > 6 ? [38, 46] : [45, 55];
  return letters.map((character, i) => {
    const start = from + i * 0.13;
    return at(letter(character, size), 0.3, (now) => {
      const come = part(now, start, start + 0.34);
      if (!come) return HIDDEN;
      const gone = ease.in(part(now, to - 0.2 + i * 0.04, to + 0.25 + i * 0.04));
      return {
        x: MIDDLE + (i - middle) * step,
        y: y - 12 * gone,
        scale: 1 + 1.1 * (1 - ease.over(come, 2.2)) + 0.25 * gone,
        alpha: come * (1 - gone),
      };
    });
  });
}

/**
 * The portrait's outer svg tag becomes a group scaled by 92 / 200. Both replacements change the
 * first match only, so the portrait must hold a single svg element.
 */
function face(key: 'sender' | 'receiver') {
  const half = FACE / 2;
  return {
    key,
    body: portrait(key, key === 'sender' ? 'm' : 'f')
      .replace(/<svg[^>]*>/, `<g transform="scale(${FACE / 200})">`)
      .replace('</svg>', '</g>'),
    width: FACE,
    height: FACE,
    dots: 2,
    clip: `M0 ${half}A${half} ${half} 0 1 1 ${FACE} ${half}A${half} ${half} 0 1 1 0 ${half}Z`,
  };
}

const medal = {
  body: `<defs>${linear('gold', ['#fff8d8', '#ffd27a', '#c9803c', '#ffe9a8', '#d99a4a'], [1, 1])}${radial('halo', ['#ffd28a/0', '#ffd28a/0', '#ffd28a/0', '#ffb3c9/.75', '#ff8fc0/0'])}</defs><circle cx="70" cy="70" r="70" fill="url(#halo)"/><circle cx="70" cy="70" r="47.5" fill="none" stroke="#7a2f6a" stroke-opacity=".5" stroke-width="8"/><circle cx="70" cy="70" r="47.5" fill="none" stroke="url(#gold)" stroke-width="5.5"/><circle cx="70" cy="70" r="44.6" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="1"/>
${times(16, (i) => `<circle cx="70" cy="22.5" r="${i % 4 ? 1.3 : 3}" fill="${i % 4 ? '#fffbe8' : '#ff6fa0'}" stroke="#fff4c8" stroke-width=".7" transform="rotate(${i * 22.5} 70 70)"/>`)}`,
  width: 140,
  height: 140,
  dots: 2,
};
/**
 * The same seven feathers are drawn twice, blurred below and sharp above. Their roots are at the
 * left edge, so unmirrored the wing points right.
 */
const wing = {
  body: `<defs>${linear('feather', ['#ffffff', '#ffe6f2', '#f3a6d2'], [0.2, 1])}<filter id="glow" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="4"/></filter></defs>${[
    ['<g fill="#ff9fd0" opacity=".7" filter="url(#glow)">', '</g>'],
    ['<g fill="url(#feather)" stroke="#e58fc4" stroke-width=".6">', '</g>'],
  ]
    .map(
      ([open, close]) =>
        `${open}${times(7, (i) => `<path d="M0 0Q${20 + 5 * i}-${13 - i} ${62 - i * 5.6} 0Q${24 + i} ${11 - i * 0.5} 0 0Z" transform="translate(8 ${56 - i * 1.5})rotate(${-66 + i * 17})"/>`)}${close}`,
    )
    .join('')}`,
  width: 84,
  height: 96,
  dots: 2,
};
/**
 * Centred on x = 32; the shift by 18 puts that in the middle of the 100 wide picture and leaves
 * room for the blur.
 */
const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';
const heart = {
  body: `<defs>${radial('heart', ['#ffc2d6', '#ff5f93', '#ee1f66', '#a80c4c'], [0.36, 0.26, 0.8])}${linear('shine', ['#fff/.95', '#fff/.05'])}<filter id="glow" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="6"/></filter></defs><g transform="translate(18 18)"><path d="${HEART}" fill="#ff4f93" stroke="#ff4f93" stroke-width="4" filter="url(#glow)"/><path d="${HEART}" fill="url(#heart)" stroke="#ffd9a0" stroke-width="1.6"/><path d="M7 20Q7 8 18 8 27 9 29 16 18 13 7 20Z" fill="url(#shine)"/></g>`,
  width: 100,
  height: 96,
  dots: 2,
};
