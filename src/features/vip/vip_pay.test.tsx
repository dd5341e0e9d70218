import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import * as host from '#/platform/host';
import { showNoblePay } from './nobility/noble_pay';
import { showVipPay } from './vip_pay';

test.each([
  ['memberships', showVipPay],
  ['ranks', showNoblePay],
])('whoever asks for %s again before he sees them isn’t offered them once more when he has paid', (_, show) => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue('android');
  openApp({ '/index': { view: () => null } }, '/index');
  const ask = () => show(0, 0 as never);
  ask();
  ask();
  expect(nav.stack).toHaveLength(2);
  nav.current.close();
  ask();
  expect(nav.stack).toHaveLength(2);
});
