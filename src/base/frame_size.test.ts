import { expect, test, vi } from 'vitest';
import { frameSize, setGlass } from './frame_size.ts';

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
