import { expect, test } from 'vitest';
import { digitsOf } from './new_year_dialog';

test.each([
  [12.34, '1234'],
  [5, '0500'],
  [1.15, '0115'],
  [123.45, '2345'],
  [0.07, '0007'],
])('a red packet of %s yuan shows %s', (yuan, digits) => {
  expect(digitsOf(yuan).join('')).toBe(digits);
});
