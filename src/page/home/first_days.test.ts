import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { nav, openApp } from '#/base/navigation';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { greetRecommended } from '#/features/greetings/greet_recommended';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { showUploadSuccessTip } from './first_days';

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

test.each([
  [0, 'he is told so'],
  [-1, 'he is told nothing'],
])('where the greetings of somebody new are answered with %i, %s', async (code) => {
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  vi.spyOn(friendAction, 'doBatchLike').mockResolvedValue(new ApiResponse(code));
  void greetRecommended([21]);
  showUploadSuccessTip([new UserInfo({ id: 21 })]);
  await vi.advanceTimersByTimeAsync(5000);
  await vi.dynamicImportSettled();
  expect(nav.current.isPage).toBe(code !== 0);
});
