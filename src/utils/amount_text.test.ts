import { expect, test } from 'vitest';
import { getFormatStrForIntNum } from './amount_text';

test.each([
  [undefined, ''],
  [0, '0'],
  [9999, '9999'],
  [10_000, '1.0万'],
  [12_345, '1.2万'],
  [19_999, '1.9万'],
])('%s', (num, text) => {
  expect(getFormatStrForIntNum(num)).toBe(text);
});
