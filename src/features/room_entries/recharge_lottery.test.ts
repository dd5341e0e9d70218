import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as lottery from '#/features/wallet/recharge_lottery';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { Lottery } from './recharge_lottery';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-01-05T12:00:00') });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});
afterEach(() => {
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

async function enterRoom(isOpen = true) {
  vi.spyOn(lottery, 'rechargeEntrance').mockResolvedValue(isOpen);
  const entry = new Lottery().begin();
  await vi.advanceTimersByTimeAsync(9000);
  return entry;
}

test('the bubble comes once a day, ten seconds after the button', async () => {
  (await enterRoom()).end();
  const second = await enterRoom();
  expect([second.isOpen, second.hasTip]).toEqual([true, false]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(second.hasTip).toBe(true);
  second.end();

  const third = await enterRoom();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(third.hasTip).toBe(false);
  vi.setSystemTime(new Date('2026-01-06T12:00:00'));
  await third.ask();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(third.hasTip).toBe(true);
});

test('the button goes when the server closes the lottery', async () => {
  const entry = await enterRoom();
  emiter.emit('refresh_lottery', false);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([entry.isOpen, entry.hasTip]).toEqual([false, false]);
  expect((await enterRoom(false)).isOpen).toBe(false);
});

test('the lottery stays if the recharge sheet gets no answer about it', async () => {
  const entry = await enterRoom();
  DorvZTConfigManager.instance.isShowRechargeLotteryEntrance = 2;
  vi.spyOn(activityAction, 'doGetRechargeEntrance').mockResolvedValue(new ApiResponse(-1));
  await lottery.refreshLottery();
  expect(entry.isOpen).toBe(true);
});
