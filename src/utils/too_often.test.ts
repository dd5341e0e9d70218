import { expect, test } from 'vitest';
import { tooOften } from './too_often';

test.each([
  ['at once', 1, true],
  ['later', 60_000, false],
  ['after the clock was set back', -3_600_000, false],
])('whoever has done it twice does so too often %s: %i ms, %o', (_, later, expected) => {
  const isTooOften = tooOften<string>({ most: 2, within: 60_000 });
  const now = Date.now();
  expect([isTooOften('a', now), isTooOften('a', now), isTooOften('b', now)]).toEqual([false, false, false]);
  expect(isTooOften('a', now + later)).toBe(expected);
});
