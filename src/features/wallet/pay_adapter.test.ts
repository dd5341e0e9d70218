/*
 * Feeds prepared server answers to the shared `payAdapter` and checks its two outputs: the
 * `my_balance_changed` event, collected in `told`, and the balance in a registered
 * `BalanceController`. The adapter is one object for the whole module, so it is cleared and a user
 * is logged in before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { BalanceController, payAdapter } from './pay_adapter';

const told: number[] = [];
const answer = (diamond: number, cold = 0) =>
  new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: diamond, cold_num: cold }]);
const spyOnServer = () => vi.spyOn(payAction, 'doQueryUserBill');
let ask: ReturnType<typeof spyOnServer>;
const logIn = (id: number) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id });
};

beforeEach(() => {
  told.length = 0;
  ask = spyOnServer();
  payAdapter.clear();
  logIn(1);
  emiter.on('my_balance_changed', ({ diamond }) => told.push(diamond.num));
  return () => {
    emiter.off('my_balance_changed');
    Dadavav.instance.currentLogonUser = undefined;
  };
});

test('only another balance is announced; views see every answer', async () => {
  const { balance } = registry.put(new BalanceController());
  // The first 0 counts as a change because no balance was known before. A different `cold_num`
  // alone isn't announced, nor is code 604, so four answers give two events, 0 and 5.
  for (const next of [answer(0), answer(0, 7), new ApiResponse<unknown[]>(604), answer(5)]) {
    ask.mockResolvedValueOnce(next);
    await payAdapter.getMyBalance();
  }
  expect(told).toEqual([0, 5]);
  expect(balance.value.diamond?.num).toBe(5);

  ask.mockResolvedValueOnce(new ApiResponse<unknown[]>(-1));
  expect(await payAdapter.getMyBalance()).toBeUndefined();
  expect(payAdapter.balance?.diamond.num).toBe(5);
  registry.delete(BalanceController);
});

test('diamonds that were bought are shown, also if the first answer gets lost', async () => {
  vi.useFakeTimers();
  const { balance } = registry.put(new BalanceController());
  // The event leads to a first read after 1000 ms, whose answer is lost. Even the calm timer alone
  // would read again at 1000 + 3000 = 4000 ms, within the 5000 ms that pass below.
  ask.mockResolvedValueOnce(new ApiResponse<unknown[]>(-1)).mockResolvedValue(answer(300));
  emiter.emit('morva_pay_callback');
  await vi.advanceTimersByTimeAsync(5000);
  expect(balance.value.diamond?.num).toBe(300);
  registry.delete(BalanceController);
  vi.useRealTimers();
});
