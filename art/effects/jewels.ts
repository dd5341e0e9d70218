import { mix } from '../drawing';
import type { Pose } from '../svga';
import type { At } from './meeting';
import { type Drawing, HIDDEN } from './stage';

/** Metal and cut stones, modelled in space: x to the right, y up, z towards us. */
export type Point = readonly [x: number, y: number, z: number];
/** How a surface looks by where it points. Undefined: it isn't seen. */
type Paint = (normal: Point) => string | undefined;
export interface Face {
  corners: readonly Point[];
  paint: Paint;
}

const minus = (a: Point, b: Point): Point => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const cross = (a: Point, b: Point): Point => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
const unit = (a: Point): Point => {
  const length = Math.hypot(...a) || 1;
  return [a[0] / length, a[1] / length, a[2] / length];
};

/** A colour on a scale of several, 0 to 1. */
function onScale(colours: readonly string[], share: number): string {
  const place = Math.min(0.9999, Math.max(0, share)) * (colours.length - 1);
  const i = Math.floor(place);
  return mix(colours[i] ?? '#ffffff', colours[i + 1] ?? '#ffffff', place - i);
}

/** Polished metal: a dark horizon, a bright sky and two lamps are mirrored in it. */
const metal =
  (colours: readonly string[]): Paint =>
  ([x, y, z]) => {
    if (z < -0.02) return;
    const [across, up] = [2 * z * x, 2 * z * y];
    const lamp = (place: number, at: number, wide: number) => Math.exp(-(((place - at) / wide) ** 2));
    const light =
      0.42 + 0.26 * up + 0.6 * lamp(up, 0.5, 0.16) + 0.34 * lamp(across, -0.55, 0.2) - 0.36 * lamp(up, -0.12, 0.2);
    const colour = onScale(colours, light);
    return `fill="${colour}" stroke="${colour}"`;
  };
export const GOLD = metal(['#5a2410', '#a85f22', '#e2a045', '#ffd681', '#fff3c4', '#ffffff']);

/**
 * What doesn't mirror: velvet, or the skin of a pearl. Light falls from the upper left, and a little comes round the
 * edge.
 */
export const cloth =
  (colours: readonly string[]): Paint =>
  ([x, y, z]) => {
    if (z < 0) return;
    const colour = onScale(
      colours,
      0.12 + 0.75 * Math.max(0, 0.55 * y - 0.45 * x + 0.6 * z) ** 1.4 + 0.3 * (1 - z) ** 3,
    );
    return `fill="${colour}" stroke="${colour}"`;
  };

/** A cut stone: each facet mirrors another spot of the room, so that it flashes when it turns. */
export const stone =
  (colours: readonly string[], fire: readonly string[], clear = 0.66): Paint =>
  ([x, y, z]) => {
    const flash = Math.sin(x * 8.3 + y * 3.1 + 0.6) * Math.cos(y * 6.7 - x * 4.9 + z * 2.3);
    const spark = Math.sin(x * 23 + y * 17 + z * 11);
    const plain = onScale(colours, 0.5 + 0.58 * flash + (z > 0 ? 0.1 * y : -0.12));
    const colour = spark > 0.72 ? mix(plain, fire[Math.floor((x + 1) * 7) % fire.length] ?? plain, 0.6) : plain;
    return z > 0
      ? `fill="${colour}" fill-opacity="${clear}" stroke="#ffffff" stroke-opacity=".45" stroke-width=".5"`
      : `fill="${colour}" stroke="${colour}"`;
  };
export const DIAMOND = stone(
  ['#2c3a78', '#7f95d8', '#c9d8fb', '#ffffff', '#ffffff'],
  ['#ff8fc8', '#7fe6ff', '#ffe07a'],
);

/** A brilliant of radius 1 around its girdle: table, stars, kites, and the pavilion that ends in a point. */
export function brilliant(paint: Paint, high = 0.36, deep = 0.86): Face[] {
  const on = (radius: number, y: number, eighth: number): Point => {
    const angle = (eighth * Math.PI) / 4;
    return [radius * Math.sin(angle), y, radius * Math.cos(angle)];
  };
  const culet: Point = [0, -deep, 0];
  const eighths = [0, 1, 2, 3, 4, 5, 6, 7];
  const facets = eighths.flatMap((i): Point[][] => {
    const [table, next] = [on(0.56, high, i), on(0.56, high, i + 1)];
    const [star, before] = [on(0.8, high * 0.58, i + 0.5), on(0.8, high * 0.58, i - 0.5)];
    const [edge, half, after] = [on(1, 0, i), on(1, 0, i + 0.5), on(1, 0, i + 1)];
    const [low, lowBefore] = [on(0.3, -deep * 0.76, i + 0.5), on(0.3, -deep * 0.76, i - 0.5)];
    return [
      [table, star, next],
      [table, before, edge, star],
      [star, edge, half],
      [star, half, after],
      [culet, low, edge, lowBefore],
      [low, half, edge],
      [low, after, half],
    ];
  });
  return [eighths.map((i) => on(0.56, high, i)), ...facets].map((corners) => ({ corners, paint }));
}

/** A rod along a way, thick by `across` and `along` the axis that it is bent around. */
export function rod(way: readonly Point[], across: number, along: number, axis: Point, paint: Paint): Face[] {
  const sides = 14;
  const rings = way.map((point, i) => {
    const ahead = minus(way[Math.min(i + 1, way.length - 1)] ?? point, way[Math.max(i - 1, 0)] ?? point);
    const side = unit(cross(ahead, axis));
    const up = unit(cross(side, ahead));
    return Array.from({ length: sides }, (_, k): Point => {
      const [a, b] = [across * Math.cos((k * 2 * Math.PI) / sides), along * Math.sin((k * 2 * Math.PI) / sides)];
      return [
        point[0] + a * side[0] + b * up[0],
        point[1] + a * side[1] + b * up[1],
        point[2] + a * side[2] + b * up[2],
      ];
    });
  });
  return rings.slice(1).flatMap((ring, i) =>
    ring.map((corner, k) => {
      const [back, next] = [rings[i] ?? ring, (k + 1) % sides];
      return { corners: [corner, ring[next] ?? corner, back[next] ?? corner, back[k] ?? corner], paint };
    }),
  );
}

/** What a line makes when it is turned around the upright axis: bands, caps, balls. Told from below to the top. */
export function turned(line: readonly (readonly [radius: number, y: number])[], paint: Paint, sides = 120): Face[] {
  const on = ([radius, y]: readonly [number, number], side: number): Point => {
    const angle = (side * 2 * Math.PI) / sides;
    return [radius * Math.sin(angle), y, radius * Math.cos(angle)];
  };
  return line.slice(1).flatMap((upper, i) =>
    Array.from({ length: sides }, (_, side) => {
      const lower = line[i] ?? upper;
      const corners = [on(lower, side), on(lower, side + 1), on(upper, side + 1), on(upper, side)];
      return { corners: upper[0] ? corners : corners.slice(0, 3), paint };
    }),
  );
}
export const ball = (paint: Paint, sides = 16) =>
  turned(
    Array.from({ length: sides / 2 + 1 }, (_, i) => {
      const angle = (i * 2 * Math.PI) / sides;
      return [Math.max(1e-3, Math.sin(angle)), -Math.cos(angle)] as const;
    }),
    paint,
    sides,
  );

/** Puts a thing elsewhere: made smaller, leant sideways by `lean` degrees, and turned around the upright axis. */
export function placed(faces: readonly Face[], size: number, [x, y, z]: Point, lean = 0, around = 0): Face[] {
  const [l, r] = [(lean * Math.PI) / 180, (around * Math.PI) / 180];
  return faces.map(({ corners, paint }) => ({
    paint,
    corners: corners.map(([a, b, c]): Point => {
      const [leantX, leantY] = [a * Math.cos(l) + b * Math.sin(l), b * Math.cos(l) - a * Math.sin(l)];
      return [
        x + size * (leantX * Math.cos(r) + c * Math.sin(r)),
        y + size * leantY,
        z + size * (c * Math.cos(r) - leantX * Math.sin(r)),
      ];
    }),
  }));
}

interface View {
  width: number;
  height: number;
  /** Units for a length of 1, and the height of the model's zero in the picture. */
  size: number;
  ground: number;
  /** How far it is turned, and how far we look from above, in degrees. */
  turn: number;
  tilt: number;
  dots?: number;
}

/** What a model looks like from one side: the far faces first. */
export function modelled(
  faces: readonly Face[],
  { width, height, size, ground, turn, tilt, dots = 1.6 }: View,
): Drawing {
  const [a, b] = [(turn * Math.PI) / 180, (tilt * Math.PI) / 180];
  const seen = ([x, y, z]: Point): Point => {
    const [turnedX, turnedZ] = [x * Math.cos(a) + z * Math.sin(a), z * Math.cos(a) - x * Math.sin(a)];
    return [turnedX, y * Math.cos(b) - turnedZ * Math.sin(b), turnedZ * Math.cos(b) + y * Math.sin(b)];
  };
  const body = faces
    .map(({ corners, paint }) => {
      const [first, second, third] = corners.map(seen) as [Point, Point, Point];
      const paper = corners.map(seen);
      const normal = unit(cross(minus(second, first), minus(third, first)));
      return { paper, look: paint(normal), far: paper.reduce((sum, [, , z]) => sum + z, 0) / paper.length };
    })
    .filter(({ look }) => look)
    .sort((one, other) => one.far - other.far)
    .map(({ paper, look }) => {
      const line = paper.map(([x, y]) => `${(width / 2 + x * size).toFixed(2)} ${(ground - y * size).toFixed(2)}`);
      return `<path d="M${line.join('L')}Z" ${look}/>`;
    })
    .join('');
  return { body: `<g stroke-width=".8" stroke-linejoin="round">${body}</g>`, width, height, dots };
}

/** Pictures of a turning thing, each melting into the next. `turn` runs from 0 to 1 once through all of them. */
export const turning = (
  at: At,
  near: number,
  pictures: readonly Drawing[],
  turn: (now: number) => number,
  pose: (now: number) => Pose,
) =>
  [...pictures, ...pictures.slice(0, 1)].map((picture, i) =>
    at(picture, near, (now) => {
      const place = (turn(now) % 1) * pictures.length;
      const shown = i - Math.floor(place);
      if (shown !== 0 && shown !== 1) return HIDDEN;
      const { alpha = 1, ...where } = pose(now);
      return { ...where, alpha: alpha * (shown ? place % 1 : 1) };
    }),
  );
