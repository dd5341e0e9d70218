import { expect, test } from 'vitest';
import { between, centred } from './strip';

test.each([
  ['in the middle', 300, 200],
  ['at the first', 60, 0],
  ['at the last', 780, 600],
])('a tab %s of the row', (_, place, offset) => {
  expect(centred(place, 200, 800)).toBe(offset);
});

test('a row shorter than its window does not scroll', () => {
  expect(centred(90, 200, 100)).toBe(0);
});

test('what follows the pages lies between neighbours, and after a tap between the two tabs', () => {
  const values = [10, 20, 60, 70];
  expect([0, 1.5, 3, -0.2, 3.4].map((at) => between(values, at))).toEqual([10, 40, 70, 10, 70]);
  expect([0, 1.5, 3].map((at) => between(values, at, { from: 3, to: 0 }))).toEqual([10, 40, 70]);
});
