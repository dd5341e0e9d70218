import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { sources } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { NotBindWechatController } from './not_bind_wechat_controller';

const page = { view: () => null };
const BINDING = '/not_bindding_wechat_login';

beforeEach(() => {
  openApp({ '/index': page, [BINDING]: page }, '/index');
  vi.spyOn(sources, 'logout').mockResolvedValue(undefined);
});
afterEach(() => registry.clear());

const told = (phone: string) => new ApiResponse(0, '', { phone });

test.each([
  ['with a number', told('138****0000'), true, '/index'],
  ['without a number', told(''), false, BINDING],
  ['where the server does not answer', new ApiResponse(-1), true, '/index'],
])('%s', async (_, answer, runs, where) => {
  const ask = vi.spyOn(loginAction, 'getBindInfo').mockResolvedValue(answer);
  const gate = registry.put(new NotBindWechatController());
  const action = vi.fn();
  await Promise.all([gate.handleCheckHasBindWeChat(action, { source: 'chat' }), gate.handleCheckHasBindWeChat(action)]);
  expect([action.mock.calls.length, nav.current.name, nav.stack.length]).toEqual([runs ? 2 : 0, where, runs ? 1 : 2]);
  expect(ask).toHaveBeenCalledTimes(1);

  gate.handleSetPhoneCode('13900001234');
  await gate.handleCheckHasBindWeChat(action);
  expect([gate.phone, action.mock.calls.length]).toEqual(['139****1234', runs ? 3 : 1]);
  gate.handleSetPhoneCode('138****0000');
  expect(gate.phone).toBe('138****0000');
});

test.each([
  [false, 1, '/index'],
  [true, 0, BINDING],
  [undefined, 0, '/index'],
])('before a logout without a number, answered with %s', async (choice, logouts, where) => {
  vi.spyOn(loginAction, 'getBindInfo').mockResolvedValue(told(''));
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(choice);
  const gate = registry.put(new NotBindWechatController());
  await gate.handleCheckHasBindWeChat(() => expect.unreachable(), { isLogoutTap: true });
  expect([vi.mocked(sources.logout).mock.calls.length, nav.current.name]).toEqual([logouts, where]);
});
