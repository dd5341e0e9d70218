/*
 * Checks that `withoutForeign` empties foreign addresses and embedded pictures, keeps the app's
 * own places and ordinary text, and leaves the records around them intact. Bare texts, JSON within
 * JSON and very deep nesting are all tried.
 */
import { expect, test } from 'vitest';
import { settings } from '#/config/settings';
import { withoutForeign } from './foreign';

const own = `${settings.pictures.hosts[0]}a.png`;

test.each([
  ['https://elsewhere.invalid/a.png', ''],
  ['ht\ttps://elsewhere.invalid/a.png', ''],
  ['\u0001 /\n/elsewhere.invalid/a.png', ''],
  ['https:elsewhere.invalid', ''],
  [' data:image/png;base64,iVBORw0KGgo=', ''],
  ['data:,', ''],
  ['images/social_system.png', ''],
  [own, own],
  ['https://thirdwx.qlogo.cn/mmopen/a/132', 'https://thirdwx.qlogo.cn/mmopen/a/132'],
  ['https://thirdwx.qlogo.cn.elsewhere.invalid/a', ''],
  ['/local/a.png', '/local/a.png'],
  ['看 https://elsewhere.invalid', '看 https://elsewhere.invalid'],
])('%j is what it seems to a browser, also deep within other texts', (address, left) => {
  // Puts the address two JSON texts deep: in a list written as `extra`, within a record written as
  // `user`.
  const wrap = (portrait: string) => ({
    user: JSON.stringify({ nick: '小雨', extra: JSON.stringify([{ portrait }]) }),
  });
  expect([withoutForeign(address), withoutForeign(wrap(address))]).toEqual([left, wrap(left)]);
});

// Twelve levels are enough for texts, since each one escapes the quotes and backslashes of the
// last and makes the text grow rapidly.
test.each([
  ['lists', 20_000, (inner: string) => `[${inner}]`],
  ['records', 20_000, (inner: string) => `{"a":${inner}}`],
  ['texts', 12, (inner: string) => JSON.stringify([inner])],
])('%s within one another hide nothing', (_, levels, wrap) => {
  let extra = '["https://elsewhere.invalid/a.png"]';
  for (let level = 0; level < levels; level++) extra = wrap(extra);
  expect(withoutForeign(extra)).not.toContain('elsewhere');
});

test('what is no record after all stays', () => {
  // The leading bracket makes this look like a list, but it doesn't parse, so it stays as chat
  // text.
  expect(withoutForeign('[微笑] 看 https://elsewhere.invalid')).toBe('[微笑] 看 https://elsewhere.invalid');
});
