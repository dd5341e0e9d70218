import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blackAction } from '#/api/black_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { isUnwanted, UserBlackListCacheManager } from './user_black_list_cache_manager';

const { instance } = UserBlackListCacheManager;
afterEach(() => {
  instance.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a message service that is busy as the app starts lets nobody be heard whom the user has blocked', async () => {
  vi.useFakeTimers();
  const ask = vi.spyOn(imClient, 'getBlackList').mockResolvedValue({ code: 0, userIds: ['5'] });
  ask.mockResolvedValueOnce({ code: 33001, userIds: [] });
  void instance.learnWhoIsShutOut();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([isUnwanted(5), ask.mock.calls.length]).toEqual([true, 2]);
});

test('whoever was blocked isn’t heard either where the answer is lost', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(imClient, 'getBlackList').mockResolvedValue({ code: 0, userIds: ['5'] });
  vi.spyOn(blackAction, 'doBlackOperation').mockResolvedValue(new ApiResponse(-1, ''));
  await instance.addUserToBlackList(5);
  await vi.waitFor(() => expect(isUnwanted(5)).toBe(true));
});

test('whom the user blocks isn’t heard while a slow server thinks about it, and only then where it refuses', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(blackAction, 'doBlackOperation').mockResolvedValue(new ApiResponse(5, ''));
  const blocking = instance.addUserToBlackList(9);
  const meanwhile = isUnwanted(9);
  await blocking;
  expect([meanwhile, isUnwanted(9)]).toEqual([true, false]);
});

test('whom the user has blocked is known as the app starts, before the message service tells', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(imClient, 'getBlackList').mockResolvedValue({ code: 0, userIds: ['5', '6'] });
  vi.spyOn(blackAction, 'doBlackOperation').mockResolvedValue(new ApiResponse(0));
  await instance.learnWhoIsShutOut();
  await instance.addUserToBlackList(4);
  await instance.removeUserFromBlackList(6);
  const next = new UserBlackListCacheManager();
  expect([4, 5, 6].map((uid) => next.isUnwanted(uid))).toEqual([true, true, false]);
});
