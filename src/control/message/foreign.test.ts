import { expect, test } from 'vitest';
import { settings } from '#/config/settings';
import { withoutForeign } from './foreign';

const own = `${settings.pictures.hosts[0]}a.png`;

test.each([
  ['https://elsewhere.invalid/a.png', ''],
  ['ht\ttps://elsewhere.invalid/a.png', ''],
  ['\u0001 /\n/elsewhere.invalid/a.png', ''],
  ['https:elsewhere.invalid', ''],
  [own, own],
  ['/local/a.png', '/local/a.png'],
  ['看 https://elsewhere.invalid', '看 https://elsewhere.invalid'],
])('%j is what it seems to a browser, also deep within other texts', (address, left) => {
  const wrap = (portrait: string) => ({
    user: JSON.stringify({ nick: '小雨', extra: JSON.stringify([{ portrait }]) }),
  });
  expect([withoutForeign(address), withoutForeign(wrap(address))]).toEqual([left, wrap(left)]);
});
