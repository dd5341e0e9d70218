import { expect, test } from 'vitest';
import { cutTo } from './guide_limits';

test.each([
  ['1234567890123', '1234567890123'],
  ['12345678901234', '1234567890123...'],
  ['123456789012😊4', '123456789012...'],
  ['12345678901😊4', '12345678901😊...'],
  [undefined, ''],
])('%s', (text, expected) => {
  expect(cutTo(text)).toBe(expected);
});
