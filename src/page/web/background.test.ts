import { expect, test } from 'vitest';
import { backgroundOf } from './background';

test.each([
  ['https://a/?background_color=0xFFF5F6F7&b=1', 'rgba(245, 246, 247, 1)'],
  ['https://a/?background_color=4278190080', 'rgba(0, 0, 0, 1)'],
  ['https://a/?background_color=0xFFFFFFFF', undefined],
  ['https://a/?background_color=0xFFF', undefined],
  ['https://a/?background_color=lightcoral', undefined],
  ['https://a/', undefined],
])('%s stands on %s', (url, colour) => {
  expect(backgroundOf(url)).toBe(colour);
});
