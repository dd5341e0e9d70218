import { expect, test, vi } from 'vitest';
import { frameSize, setGlass } from './frame_size.ts';
import { frameIn } from './frame_size.web.ts';

vi.mock('react-native-safe-area-context', () => ({ initialWindowMetrics: null }));

test.each([
  ['a phone', 360, 640, 360],
  ['half of a phone, beside another app', 390, 400, 390],
  ['a phone that is folded open', 667, 667, 375],
  ['a tablet on its side', 1280, 667, 375],
])('on %s the app has the shape of a phone', (_, width, height, taken) => {
  setGlass({ width, height });
  expect(frameSize().width).toBe(taken);
});

test.each([
  ["a phone's browser", [375, 812], [375, 812]],
  ['a desktop', [1440, 900], [390, 844]],
  ['a low window', [1024, 600], [310, 552]],
  ['a window that makes a fraction of a point', [1100, 714], [374, 666]],
])('in %s the frame has the shape of a phone', (_, [width = 0, height = 0], [across, down]) => {
  expect(frameIn({ width, height })).toEqual({ width: across, height: down });
});
