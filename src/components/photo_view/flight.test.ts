/*
 * Checks that the two transforms of fly together scale a picture equally in both directions all
 * along the way, and that the frame starts and ends at the right size.
 */
import { Animated } from 'react-native';
import { expect, test } from 'vitest';
import { fly } from './flight';

test('a photo flies from its small square to its own shape, cut but never distorted', () => {
  const progress = new Animated.Value(0);
  const size = { width: 375, height: 600 };
  const { frame, picture } = fly(size, { x: -100, y: 200, width: 100, height: 100 }, { x: 0, y: 0, ...size }, progress);
  const scalesAt = (step: number, parts: object[]) => {
    progress.setValue(step);
    const { scaleX, scaleY } = JSON.parse(JSON.stringify(Object.assign({}, ...parts)));
    return [scaleX, scaleY];
  };
  // 0.13 and 0.77 lie between the 21 sampled steps, where the product is only nearly even, hence
  // two digits.
  for (const step of [0, 0.13, 0.5, 0.77, 1]) {
    const [across, down] = scalesAt(step, frame);
    const [ownAcross, ownDown] = scalesAt(step, picture);
    expect((across * ownAcross) / (down * ownDown)).toBeCloseTo(1, 2);
  }
  expect(scalesAt(0, frame)).toEqual([100 / 375, 100 / 600]);
  expect(scalesAt(1, frame)).toEqual([1, 1]);
});
