import { Animated } from 'react-native';
import { expect, test } from 'vitest';
import { motionOf } from './motion';
import type { Frame, Matrix } from './movie';

const TURNED: Matrix = [0.8, 0.6, -1.2, 1.6, 30, 40];
const MIRRORED: Matrix = [-1, 0, 0, 1, 50, 0];
const SLANTED: Matrix = [2, 0, 1, 1, 0, 0];
const LEANING: Matrix = [0.7, -0.4, 0.9, -1.3, 3, 4];
const FLAT: Matrix = [0, 0, 0, 1, 5, 5];

const frame = (matrix: Matrix, alpha = 1): Frame => ({ alpha, width: 10, height: 10, matrix, shapes: [] });

/** What a view shows whose style says this at a moment of the clock. */
function shown(motion: ReturnType<typeof motionOf>): Matrix {
  const now = (value: unknown) => {
    const plain =
      value instanceof Object ? (value as unknown as { __getValue(): string | number }).__getValue() : value;
    return Number.parseFloat(String(plain));
  };
  const part = Object.assign({}, ...motion.transform) as Record<string, unknown>;
  const [x, y] = [now(part.scaleX), now(part.scaleY)];
  const [cos, sin] = turned(now(part.rotate));
  const [leanCos, leanSin] = turned(motion.lean === undefined ? 0 : now(motion.lean));
  return [
    cos * x * leanCos - sin * y * leanSin,
    sin * x * leanCos + cos * y * leanSin,
    -cos * x * leanSin - sin * y * leanCos,
    -sin * x * leanSin + cos * y * leanCos,
    now(part.translateX),
    now(part.translateY),
  ];
}

const turned = (by: number) => [Math.cos(by), Math.sin(by)] as const;

test('a view stands where the movie has its sprite, and jumps from frame to frame', () => {
  const path = [TURNED, MIRRORED, SLANTED, LEANING, FLAT];
  const clock = new Animated.Value(0);
  const motion = motionOf({ image: '', frames: path.map((matrix) => frame(matrix)) }, path.length, clock);
  path.forEach((matrix, i) => {
    for (const moment of [i, i + 0.5, i + 0.99]) {
      clock.setValue(moment);
      for (const [k, value] of shown(motion).entries()) expect(value).toBeCloseTo(matrix[k] as number, 3);
    }
  });
});
