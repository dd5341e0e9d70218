import type { Animated } from 'react-native';
import type { Frame, Matrix, Sprite } from '#/base/svga/movie';

/**
 * A sprite's way through the movie as styles bound to its clock, which counts frames.
 * They step from frame to frame: sliding would blend pictures that follow each other. `lean` turns what is within: a part
 * that is turned, scaled and turned again is slanted, which Android can't do to a single view.
 */
export function motionOf(sprite: Sprite, frames: number, clock: Animated.Value) {
  const states = Array.from({ length: frames }, (_, i) => sprite.frames[i]);
  const parts = states.map((frame) => partsOf(frame?.alpha ? frame.matrix : undefined));
  // Where the sprite is hidden it stays as it was, which makes the tables short.
  for (let i = 1; i < parts.length; i++) parts[i] ??= parts[i - 1];
  const of = (key: keyof Parts, base: number) => parts.map((part) => part?.[key] ?? base);
  return {
    opacity: stepped(
      states.map((frame) => Math.min(frame?.alpha ?? 0, 1)),
      clock,
    ),
    transform: [
      { translateX: stepped(of('x', 0), clock) },
      { translateY: stepped(of('y', 0), clock) },
      { rotate: stepped(of('turn', 0), clock, 'rad') },
      { scaleX: stepped(of('scaleX', 1), clock) },
      { scaleY: stepped(of('scaleY', 1), clock) },
    ],
    lean: parts.some((part) => part?.lean) ? stepped(of('lean', 0), clock, 'rad') : undefined,
  };
}

/** The different looks that a sprite has, each with when it is the one to see. */
export function looksOf(sprite: Sprite, frames: number, clock: Animated.Value) {
  const same = (a: Frame, b: Frame) =>
    a.shapes === b.shapes && a.clip === b.clip && a.width === b.width && a.height === b.height;
  const looks: Frame[] = [];
  const shown = Array.from({ length: frames }, (_, i) => {
    const frame = sprite.frames[i];
    if (!frame?.alpha) return -1;
    const at = looks.findIndex((look) => same(look, frame));
    return at >= 0 ? at : looks.push(frame) - 1;
  });
  if (looks.length === 1) return looks.map((look) => ({ look, opacity: 1 }));
  return looks.map((look, at) => ({
    look,
    opacity: stepped(
      shown.map((now) => (now === at ? 1 : 0)),
      clock,
    ),
  }));
}

/** A value that jumps at the frames where it changes; a plain one if it never does. */
function stepped(values: number[], clock: Animated.Value, unit?: 'rad') {
  const first = values[0] ?? 0;
  const times = [0];
  const levels = [first];
  values.forEach((value, i) => {
    const last = levels.at(-1) as number;
    if (Math.abs(value - last) < 1e-5) return;
    times.push(i - 0.001, i);
    levels.push(last, value);
  });
  const withUnit = levels.map((level) => (unit ? `${level.toFixed(5)}${unit}` : level));
  if (levels.length === 1) return withUnit[0] as number & string;
  return clock.interpolate({
    inputRange: times,
    outputRange: withUnit as number[] | string[],
    extrapolate: 'clamp',
  }) as unknown as number & string;
}

interface Parts {
  x: number;
  y: number;
  turn: number;
  scaleX: number;
  scaleY: number;
  lean: number;
}

/** What a matrix does: moves, turns and scales, and where it slants, turns (`lean`) before all that. */
function partsOf(matrix: Matrix | undefined): Parts | undefined {
  if (!matrix) return undefined;
  const [a, b, c, d, x, y] = matrix;
  const scaleX = Math.hypot(a, b);
  if (!scaleX) return { x, y, turn: Math.atan2(-c, d), scaleX: 0, scaleY: Math.hypot(c, d), lean: 0 };
  if (Math.abs(a * c + b * d) < 1e-4 * scaleX)
    return { x, y, turn: Math.atan2(b, a), scaleX, scaleY: (a * d - b * c) / scaleX, lean: 0 };
  const [even, odd] = [Math.hypot(a + d, b - c) / 2, Math.hypot(a - d, b + c) / 2];
  const [sum, difference] = [Math.atan2(b - c, a + d), Math.atan2(b + c, a - d)];
  return {
    ...{ x, y, scaleX: even + odd, scaleY: even - odd },
    ...{ turn: (sum + difference) / 2, lean: (sum - difference) / 2 },
  };
}
