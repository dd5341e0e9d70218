/*
 * Drives the shared PrivateVipManager with mocked server answers to pin how it pages through the
 * members, and what it keeps when the permission check or a page fails.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { privateVipAction } from '#/api/private_vip_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { PrivateVipManager } from './private_vip_manager';

/**
 * One instance for all the tests, so its members and permission have to be reset before each.
 */
const manager = PrivateVipManager.instance;
const told = (data: object) => new ApiResponse(0, '', data as never);

beforeEach(() => {
  manager.reset();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, session: 's' });
});

// Only a page with fewer than 50 entries ends the load: 120 is 50 + 50 + 20, exactly 50 needs a
// second, empty page, and 0 takes one empty page.
test.each([
  [120, 3],
  [50, 2],
  [0, 1],
])('%i members take %i pages', async (count, pages) => {
  vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockResolvedValue(told({ permission: true }));
  const ask = vi.spyOn(privateVipAction, 'doGetMatchmakerVipUidList').mockImplementation(async (page) => {
    // Page 2 starts from 50 and so lists the ids 51 to 100.
    const from = (page - 1) * 50;
    return told({ list: Array.from({ length: Math.min(50, count - from) }, (_, i) => from + i + 1) });
  });
  await manager.loadMatchmakerVipUidList();
  // Forgets the first load's calls, so that only the second one's are counted.
  ask.mockClear();
  await manager.loadMatchmakerVipUidList(); // once more, in place of the first list
  expect([manager.vipUidList.length, ask.mock.calls.length]).toEqual([count, pages]);
});

test('a page that fails ends the load with the members known so far', async () => {
  vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockResolvedValue(told({ permission: true }));
  // A full page, or the manager wouldn't ask for the second one, which fails.
  const full = told({ list: Array.from({ length: 50 }, (_, i) => 100 + i) });
  vi.spyOn(privateVipAction, 'doGetMatchmakerVipUidList')
    .mockResolvedValueOnce(full)
    .mockResolvedValueOnce(new ApiResponse(-1));
  expect([await manager.loadMatchmakerVipUidList(), manager.vipUidList.length]).toEqual([false, 50]);
});

test('a check that fails changes nothing, and one without a permission takes it away', async () => {
  const check = vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockResolvedValue(told({ permission: true }));
  vi.spyOn(privateVipAction, 'doGetMatchmakerVipUidList').mockResolvedValue(told({ list: [7] }));
  await manager.loadMatchmakerVipUidList();
  check.mockResolvedValue(new ApiResponse(500));
  await manager.loadMatchmakerVipUidList();
  // Without an answer to the check, the load stops before it touches the permission or the list.
  expect([manager.permission, manager.vipUidList]).toEqual([true, [7]]);
  check.mockResolvedValue(told({}));
  await manager.loadMatchmakerVipUidList();
  // The members stay, because the list is cleared only after a check that grants the permission.
  expect([manager.permission, manager.vipUidList]).toEqual([false, [7]]);
});
