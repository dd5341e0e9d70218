import type { Animated } from 'react-native';

export interface Size {
  width: number;
  height: number;
}

/** A rectangle and where its middle is, seen from the middle of the screen. */
export interface Spot extends Size {
  x: number;
  y: number;
}

const STEPS = Array.from({ length: 21 }, (_, i) => i / 20);

/**
 * Moves a picture from one rectangle to another. On the way it is cropped, never distorted: `frame` is the transform of the
 * cropping view, `picture` that of the picture within. Phones run it without JavaScript.
 */
export function fly(size: Size, from: Spot, to: Spot, progress: Animated.Value) {
  const spots = STEPS.map((step) => between(from, to, step));
  const along = (valueAt: (spot: Spot) => number) =>
    progress.interpolate({ inputRange: STEPS, outputRange: spots.map(valueAt) });
  const across = (spot: Spot) => spot.width / size.width;
  const down = (spot: Spot) => spot.height / size.height;
  const covering = (spot: Spot) => Math.max(across(spot), down(spot));
  return {
    frame: [
      { translateX: along(({ x }) => x) },
      { translateY: along(({ y }) => y) },
      { scaleX: along(across) },
      { scaleY: along(down) },
    ],
    picture: [
      { scaleX: along((spot) => covering(spot) / across(spot)) },
      { scaleY: along((spot) => covering(spot) / down(spot)) },
    ],
  };
}

function between(from: Spot, to: Spot, step: number): Spot {
  const at = (key: keyof Spot) => from[key] + (to[key] - from[key]) * step;
  return { x: at('x'), y: at('y'), width: at('width'), height: at('height') };
}

/** The largest rectangle of a shape that fits into another. */
export function contained(ratio: number, { width, height }: Size): Size {
  return width / height > ratio ? { width: height * ratio, height } : { width, height: width / ratio };
}
