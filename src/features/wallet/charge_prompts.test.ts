import { beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { chargeViews, offerRecharge, showChargeDialog, showExchange } from './charge_prompts';
import { payAdapter } from './pay_adapter';
import { userCharge } from './user_charge';

beforeEach(() => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(undefined);
  userCharge.isFirstCharge = true;
});

test.each<[name: keyof typeof chargeViews, tap: () => unknown]>([
  ['LiveRoomGetDiamondModal', () => showChargeDialog()],
  ['BillToDiamondWidget', showExchange],
  ['LiveRoomFirstPayDialog', () => offerRecharge({ isHere: () => true })],
])('%s opens once, also after several taps while it loads', async (name, tap) => {
  const loading = Promise.resolve(() => null);
  chargeViews[name] = () => loading;
  for (let i = 0; i < 3; i++) tap();
  await vi.waitFor(() => expect(nav.stack.length).toBeGreaterThan(1));
  await new Promise((done) => setTimeout(done));
  expect(nav.stack).toHaveLength(2);
});
