import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/features/room/room_agent';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Balance } from '#/model/wallet';
import { enteredCall } from './test_call';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const has = (num: number) => new Balance([{ kind: 'diamond', num }]);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(DorvZTConfigManager.instance, 'companyRoomCostPerMinute', 'get').mockReturnValue(50);
});
afterEach(async () => {
  vi.useRealTimers();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
  payAdapter.clear();
});

async function paying(diamonds: number, role: 'host' | 'guest' = 'guest') {
  const asked = vi.spyOn(payAdapter, 'getMyBalance').mockImplementation(async () => payAdapter.balance);
  payAdapter.balance = has(diamonds);
  const call = await enteredCall(role);
  const { recharge } = call.room;
  if (!recharge) throw new Error('nobody pays here');
  return { ...call, recharge, asked };
}

test.each<[diamonds: number, minutes: number, since: number, left: number | undefined]>([
  [40, 1, 70, 50],
  [120, 3, 70, 170],
  [40, 1, 60, 60],
  [50, 1, 10, undefined],
])('%i diamonds, told below %i minutes, after %i seconds', async (diamonds, minutes, since, left) => {
  vi.spyOn(DorvZTConfigManager.instance, 'companyRoomRechargeTipsShowDuration', 'get').mockReturnValue(minutes);
  const { recharge } = await paying(1000);
  await pass(since);
  payAdapter.balance = has(diamonds);
  recharge.checkShouldShowRechargeTips();
  expect(recharge.shouldShowRechargeTips.value).toBe(left !== undefined);
  if (left) expect(recharge.remainSeconds.value).toBe(left);
});

test('a minute that has just been paid is there to be used', async () => {
  const { recharge } = await paying(10);
  await pass(59);
  await recharge.onBilled();
  expect(recharge.remainSeconds.value).toBe(60);
});

test('she is told nothing', async () => {
  const { recharge } = await paying(0, 'host');
  expect(await recharge.checkCurrentBalanceEnough()).toBe(true);
});

test('at the end the call is over, once, unless he has bought more or nobody knows', async () => {
  const { recharge, asked, room, toast } = await paying(10);
  asked.mockResolvedValue(undefined);
  recharge.checkShouldShowRechargeTips();
  await pass(70);
  expect(room.isRegistered).toBe(true);
  asked.mockResolvedValue(has(300));
  await pass(3);
  expect(room.isRegistered).toBe(true);
  asked.mockResolvedValue(has(10));
  await pass(10);
  expect(room.isRegistered).toBe(false);
  expect(toast.filter((words) => words === '余额不足，通话结束')).toHaveLength(1);
});

test('whoever buys more at the last moment keeps the minute that is paid out of it', async () => {
  const { recharge, asked, room } = await paying(20);
  recharge.checkShouldShowRechargeTips();
  await pass(55);
  asked.mockRestore();
  const left = new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: 30 }]);
  vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValue(left);
  await pass(10);
  expect(room.isRegistered).toBe(true);
  await pass(60);
  expect(room.isRegistered).toBe(false);
});
