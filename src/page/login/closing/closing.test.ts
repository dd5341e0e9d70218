import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { nav, openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as logout from '#/features/start/logout';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Balance } from '#/model/wallet';
import { connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { AccountInfoState } from './account_info_state';
import { ClosingCodeState } from './code_state';
import { ReasonsState } from './reasons_state';

const turn = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const said = () => vi.mocked(toasts.showToastWidget).mock.calls.map(([words]) => words);

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null }, cancellation_code: { view: () => null } }, '/index');
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(connectivity, 'current').mockResolvedValue('wifi');
});
afterEach(() => vi.useRealTimers());

test('an unknown balance is not shown as empty', async () => {
  const account = [
    { kind: 'diamond', num: 7 },
    { kind: 'gold', num: 30 },
    { kind: 'coin', num: 7 },
  ];
  const ask = vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValueOnce(undefined);
  ask.mockResolvedValue(new Balance(account));
  const state = new AccountInfoState().begin();
  await turn();
  expect([state.diamonds, state.money]).toEqual(['查询中…', '查询中…']);
  await turn(5000);
  expect([state.diamonds, state.money]).toEqual(['7钻石', '1.48元']);
  state.end();
});

test('an account is closed for a reason', async () => {
  const reasons = [{ id: 12, desc: '其他' }];
  vi.spyOn(loginAction, 'getCancelReasons').mockResolvedValue(new ApiResponse(0, '', { reasons }));
  const state = new ReasonsState().begin();
  await turn();
  state.next();
  expect(said()).toEqual(['请选择注销原因']);
  const [reason] = state.reasons ?? [];
  if (reason) state.select(reason);
  state.next();
  expect(nav.current.args).toEqual({ reasonId: '12', reasonDesc: '' });
});

test('an account is closed with the last code that was sent, once its owner is sure', async () => {
  const close = vi.spyOn(logout, 'closeAccount').mockResolvedValue(new ApiResponse(0));
  const ask = vi.spyOn(loginAction, 'doGetPhoneCode');
  const sure = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValueOnce(false).mockResolvedValue(true);
  const state = new ClosingCodeState({ reasonId: '3', reasonDesc: '再见' }).begin();
  const isAsked = () => state.ask();

  await state.closing.run();
  expect(isAsked()).toBe(false);
  state.typePhone('13800100023');
  await state.closing.run();
  state.typeCode('12345');
  await state.closing.run();
  expect(said()).toEqual(['手机号不能为空', '请输入手机号码', '验证码不能为空', '验证码有误，请重新请求']);

  state.typePhone('13800100021');
  ask.mockResolvedValueOnce(new ApiResponse(0, '', { request_id: 'to the wrong number' }));
  expect([isAsked(), isAsked()]).toEqual([true, false]);
  await turn();
  state.typePhone('13800100023');
  ask.mockResolvedValueOnce(new ApiResponse(0, '', { request_id: 'first' }));
  expect([isAsked(), isAsked()]).toEqual([true, false]);
  await turn(60_000);
  ask.mockResolvedValueOnce(new ApiResponse(2006, '过于频繁'));
  isAsked();
  await turn();
  await state.closing.run();
  expect([sure.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
  await state.closing.run();
  ask.mockResolvedValueOnce(new ApiResponse(0, '', { request_id: 'second' }));
  isAsked();
  await turn();
  await state.closing.run();
  const rest = ['13800100023', '1234', '3', '86', '再见'];
  expect(close.mock.calls).toEqual([
    ['first', ...rest],
    ['second', ...rest],
  ]);
  state.end();
});
