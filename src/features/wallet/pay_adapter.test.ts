import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { onPaid } from '#/features/wechat/after_wechat';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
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

test('a change is told, and only that; views see every answer', async () => {
  const { balance } = registry.put(new BalanceController());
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

test.each([
  ['without its answer, having paid', 60, false, 1],
  ['without its answer, having paid nothing', 0, false, 0],
  ['with it', 60, true, 1],
])('who comes back from WeChat %s sees what he has, and his pages hear once of a payment', async (...story) => {
  const [, bought, isAnswered, times] = story;
  vi.useFakeTimers();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const wallet = registry.put(new BalanceController());
  const hear = vi.fn();
  emiter.on('morva_pay_callback', hear);
  ask.mockResolvedValue(answer(5));
  await payAdapter.getMyBalance();
  wallet.follow('diamond');
  if (isAnswered) onPaid(true, 'diamond', 0);
  emiter.emit('back_from_elsewhere');
  ask.mockResolvedValue(answer(5 + bought));
  await vi.advanceTimersByTimeAsync(1000);
  expect(wallet.balance.value.diamond?.num).toBe(5 + bought);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(hear).toHaveBeenCalledTimes(times);
  emiter.off('morva_pay_callback', hear);
  registry.delete(BalanceController);
  vi.useRealTimers();
});

test('what somebody has bought is shown, also where the first answer gets lost', async () => {
  vi.useFakeTimers();
  const { balance } = registry.put(new BalanceController());
  ask.mockResolvedValueOnce(new ApiResponse<unknown[]>(-1)).mockResolvedValue(answer(300));
  emiter.emit('morva_pay_callback');
  await vi.advanceTimersByTimeAsync(5000);
  expect(balance.value.diamond?.num).toBe(300);
  registry.delete(BalanceController);
  vi.useRealTimers();
});

test('an answer that comes after a later one changes nothing', async () => {
  let tell = (_: ApiResponse<unknown[]>) => {};
  ask.mockReturnValueOnce(new Promise((done) => (tell = done))).mockResolvedValueOnce(answer(700)); // he has bought 600
  const slow = payAdapter.getMyBalance();
  await payAdapter.getMyBalance();
  tell(answer(100));
  expect((await slow)?.diamond.num).toBe(700);
  expect(told).toEqual([700]);
});

test('an answer about somebody who has left reaches nobody', async () => {
  ask.mockImplementationOnce(async () => {
    logIn(2);
    return answer(900);
  });
  expect(await payAdapter.getMyBalance()).toBeUndefined();
  expect(told).toEqual([]);
});
