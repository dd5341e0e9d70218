import sharp from 'sharp';
import { seeded } from '../drawing';
import { during, ease, HIDDEN, part } from '../effects/stage';
import type { Actor, MovieSource } from '../svga';

type Vector = readonly [number, number, number];
/** Turns a vector by three angles, in degrees: first around the upright axis, then the level one, then ours. */
type Turn = readonly [yaw: number, pitch: number, roll: number];

const DOTS = 168;
/** Half an edge, in a picture that is 2 wide, and how round its edges are. */
const [HALF, ROUND] = [0.54, 0.15];
/** Rays for each dot, by the row. While it rolls, each sees it a moment later: it blurs as in a film. */
const RAYS = 3;

const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const scaled = ([x, y, z]: Vector, by: number): Vector => [x * by, y * by, z * by];
const plus = (a: Vector, b: Vector): Vector => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
const unit = (a: Vector) => scaled(a, 1 / Math.hypot(...a));

const LAMP = unit([-0.5, 0.75, 0.75]);
const SHEEN = unit(plus(LAMP, [0, 0, 1]));

/** The die's own axes, as we see them after one turn and another. */
function axesOf(turns: readonly Turn[]): readonly [Vector, Vector, Vector] {
  const turned = (axis: Vector) => turns.reduce(turn, axis);
  return [turned([1, 0, 0]), turned([0, 1, 0]), turned([0, 0, 1])];
}

function turn([x, y, z]: Vector, by: Turn): Vector {
  const [a, b, c] = by.map((degrees) => (degrees * Math.PI) / 180) as [number, number, number];
  const [x1, z1] = [x * Math.cos(a) + z * Math.sin(a), z * Math.cos(a) - x * Math.sin(a)];
  const [y2, z2] = [y * Math.cos(b) - z1 * Math.sin(b), y * Math.sin(b) + z1 * Math.cos(b)];
  return [x1 * Math.cos(c) - y2 * Math.sin(c), x1 * Math.sin(c) + y2 * Math.cos(c), z2];
}

/** How far a place is from a cube with round edges. */
function distance([x, y, z]: Vector): number {
  const side = HALF - ROUND;
  const [dx, dy, dz] = [Math.abs(x) - side, Math.abs(y) - side, Math.abs(z) - side];
  const outside = Math.hypot(Math.max(dx, 0), Math.max(dy, 0), Math.max(dz, 0));
  return outside + Math.min(Math.max(dx, dy, dz), 0) - ROUND;
}

/** Where the eyes are, in thirds of a face. Opposite faces make seven. */
const EYES: Record<number, readonly (readonly [number, number])[]> = {
  1: [[0, 0]],
  2: [
    [-1, 1],
    [1, -1],
  ],
  3: [
    [-1, 1],
    [0, 0],
    [1, -1],
  ],
  4: [
    [-1, 1],
    [1, 1],
    [-1, -1],
    [1, -1],
  ],
  5: [
    [-1, 1],
    [1, 1],
    [0, 0],
    [-1, -1],
    [1, -1],
  ],
  6: [
    [-1, 1],
    [1, 1],
    [-1, 0],
    [1, 0],
    [-1, -1],
    [1, -1],
  ],
};

/** The number on the face to which a place belongs, and where on it the place is. */
function faceAt([x, y, z]: Vector): readonly [number: number, across: number, up: number, axis: 0 | 1 | 2] {
  const [ax, ay, az] = [Math.abs(x), Math.abs(y), Math.abs(z)];
  if (az >= ax && az >= ay) return [z > 0 ? 1 : 6, x, y, 2];
  if (ax >= ay) return [x > 0 ? 3 : 4, z, y, 0];
  return [y > 0 ? 2 : 5, x, z, 1];
}

const [IVORY, RED, INK]: Vector[] = [
  [1, 0.975, 0.96],
  [0.94, 0.13, 0.3],
  [0.3, 0.2, 0.42],
];

/** The colour where a ray meets the die, or nothing. As everywhere in China, one and four are red. */
function look(x: number, y: number, axes: readonly [Vector, Vector, Vector]): Vector | undefined {
  const inside = (v: Vector): Vector => [dot(v, axes[0]), dot(v, axes[1]), dot(v, axes[2])];
  const [from, way] = [inside([x, y, 2]), inside([0, 0, -1])];
  let far = 0.9;
  for (let step = 0; step < 40; step++) {
    const gap = distance(plus(from, scaled(way, far)));
    if (gap < 0.001) break;
    far += gap;
    if (far > 3.2) return;
  }
  const at = plus(from, scaled(way, far));
  const side = HALF - ROUND;
  let normal = unit(at.map((value) => value - Math.max(-side, Math.min(side, value))) as unknown as Vector);

  const [number, across, up, axis] = faceAt(at);
  let colour = IVORY as Vector;
  for (const [column, row] of EYES[number] ?? []) {
    const [dx, dy] = [across - column * 0.25, up - row * 0.25];
    const size = number === 1 ? 0.17 : 0.095;
    const away = Math.hypot(dx, dy) / size;
    if (away > 1) continue;
    colour = (number === 1 || number === 4 ? RED : INK) as Vector;
    const [u, v] = [(-0.75 * dx) / size, (-0.75 * dy) / size]; // it is hollow
    normal = unit(plus(normal, axis === 0 ? [0, v, u] : axis === 1 ? [u, 0, v] : [u, v, 0]));
  }

  const seen = plus(plus(scaled(axes[0], normal[0]), scaled(axes[1], normal[1])), scaled(axes[2], normal[2]));
  const lit = 0.5 + 0.5 * dot(seen, LAMP);
  const shine = Math.max(0, dot(seen, SHEEN)) ** 60;
  const edge = (1 - Math.max(0, seen[2])) ** 2.5;
  const shade: Vector = [0.6 + 0.44 * lit, 0.44 + 0.6 * lit, 0.56 + 0.48 * lit]; // shadows are rose
  return colour.map((value, i) => value * (shade[i] as number) + 0.5 * shine + 0.12 * edge) as unknown as Vector;
}

async function painted(turnsAt: (moment: number) => Turn[]): Promise<Buffer> {
  const random = seeded('rays');
  const moments = Array.from({ length: RAYS * RAYS }, (_, i) => axesOf(turnsAt((i + random()) / RAYS ** 2)));
  const picture = Buffer.alloc(DOTS * DOTS * 4);
  for (let row = 0; row < DOTS; row++)
    for (let column = 0; column < DOTS; column++) {
      const sum = [0, 0, 0, 0];
      moments.forEach((axes, i) => {
        const x = ((column + ((i % RAYS) + 0.5) / RAYS) / DOTS) * 2 - 1;
        const y = 1 - ((row + (Math.floor(i / RAYS) + 0.5) / RAYS) / DOTS) * 2;
        const colour = look(x, y, axes);
        if (!colour) return;
        [...colour, 1].forEach((value, k) => {
          sum[k] = (sum[k] as number) + Math.min(1, value);
        });
      });
      const hits = sum[3] as number;
      if (hits)
        picture.set(
          [...sum.slice(0, 3).map((value) => (255 * value) / hits), (255 * hits) / RAYS ** 2],
          (row * DOTS + column) * 4,
        );
    }
  return sharp(picture, { raw: { width: DOTS, height: DOTS, channels: 4 } })
    .png()
    .toBuffer();
}

/** What brings each of its faces to the front, the one first. */
const FRONT: Turn[] = [
  [0, 0, 0],
  [0, 90, 0],
  [-90, 0, 0],
  [90, 0, 0],
  [0, -90, 0],
  [180, 0, 0],
];
/** Then it lies on a table: what counts is on top, and we see a little of two others. */
const LYING: Turn[] = [
  [0, 0, 24],
  [0, -38, 0],
];

/** Its six results, the one first. */
export const results = () =>
  Promise.all(
    FRONT.map(async (front) =>
      sharp(await painted(() => [front, ...LYING]))
        .png({ palette: true, quality: 95, effort: 10 })
        .toBuffer(),
    ),
  );

const BOX = 140;
const [FPS, SECONDS] = [30, 1.6];
const FRAMES = FPS * SECONDS;
/** After so many pictures it has turned once. */
const TURN = 16;

/** Comes in from the side, bounces twice and spins on the spot: then its number is shown. */
export async function rolling(): Promise<MovieSource> {
  const pictures = await Promise.all(
    Array.from({ length: TURN }, (_, i) =>
      painted((moment) => {
        const angle = ((i + 0.7 * moment) * 360) / TURN;
        return [[angle, angle + 30, 20]];
      }),
    ),
  );
  const way = (now: number) => {
    const come = ease.out(part(now, 0, 1.05));
    const bounce = Math.abs(Math.cos(Math.min(now, 1.1) * ((Math.PI * 2.5) / 1.1))) * (1 - part(now, 0, 1.1)) ** 1.2;
    return {
      x: BOX / 2 - 62 * (1 - come),
      y: BOX / 2 + 4 - 46 * bounce,
      scale: 0.6 + 0.4 * come + 0.06 * during(now, 1.1, SECONDS, 0.2),
      alpha: part(now, 0, 0.1),
    };
  };
  return {
    width: BOX,
    height: BOX,
    fps: FPS,
    seconds: SECONDS,
    actors: pictures.map(
      (png, i): Actor => ({
        body: `<image width="96" height="96" href="data:image/png;base64,${png.toString('base64')}"/>`,
        width: 96,
        height: 96,
        dots: 1.75,
        at: (t) => (Math.round(t * FRAMES) % TURN === i ? way(t * SECONDS) : HIDDEN),
      }),
    ),
  };
}
