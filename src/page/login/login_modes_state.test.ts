import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as logins from '#/features/login/finish_login';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import * as oneClick from '#/features/login/one_click_login';
import * as toasts from '#/utils/toast/toast_util';
import * as dialogs from './consent_dialog';
import { LandingState } from './landing_state';

const config = DorvZTConfigManager.instance;
const page = { view: () => null };
const turn = () => vi.advanceTimersByTimeAsync(0);
let landing: LandingState;
let said: string[];

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/': page, '/index': page, '/recoveraccount': page }, '/');
  said = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void said.push(String(message)));
  vi.spyOn(jverifyPreLogin, 'isReady', 'get').mockReturnValue(true);
  vi.spyOn(oneClick, 'oneClickLogin').mockResolvedValue();
  vi.spyOn(logins, 'finishLogin').mockResolvedValue(true);
});
afterEach(() => {
  registry.clear();
  Object.assign(config, { loginIndexAb: true, loginProtocolOn: false, loginProtocolDialogOn: false });
  config.loginIsHuaweiAb = false;
});

/** The configuration is as it was told; nothing else of the start matters here. */
function open(told: Partial<typeof config> = {}) {
  Object.assign(config, told);
  landing = new LandingState({ navManual: true, source: 'first' });
  landing.modes.consent.readSwitches();
  landing.modes.chooseFirstView();
  return landing.modes;
}

test('a login waits for the consent, and goes on with it', async () => {
  const modes = open();
  const ask = vi.spyOn(dialogs, 'showConsentDialog').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  modes.oneClickLogin();
  await turn();
  expect([ask.mock.calls.length, vi.mocked(oneClick.oneClickLogin).mock.calls.length]).toEqual([1, 0]);
  modes.oneClickLogin();
  await turn();
  expect([modes.consent.selectedProtocol, vi.mocked(oneClick.oneClickLogin).mock.calls.length]).toEqual([true, 1]);
});

test('where the box is pointed at instead, nothing begins until it is ticked', async () => {
  const modes = open({ loginProtocolDialogOn: true });
  modes.goPhoneCodeLogin();
  await turn();
  expect([modes.consent.protocolShaking, modes.loginView]).toEqual([true, 'oneClickIndex']);
  modes.consent.toggle();
  modes.goPhoneCodeLogin();
  await turn();
  expect(modes.loginView).toBe('phoneCode');
});

test('where the consent can wait, a number can be typed without it, but no code is sent', async () => {
  const modes = open({ loginIsHuaweiAb: true, loginProtocolDialogOn: true });
  modes.goPhoneCodeLogin();
  expect(modes.loginView).toBe('phoneCode');
  const step = vi.fn();
  await modes.consent.before('phone', '', step);
  expect(step).not.toHaveBeenCalled();
  modes.consent.toggle();
  await modes.consent.before('phone', '', step);
  expect(step).toHaveBeenCalledTimes(1);
});

test('a second tap starts no second login', async () => {
  const modes = open({ loginProtocolOn: true });
  let end = () => {};
  vi.mocked(oneClick.oneClickLogin).mockReturnValueOnce(
    new Promise((done) => {
      end = done;
    }),
  );
  modes.oneClickLogin();
  await turn();
  modes.oneClickLogin();
  await turn();
  expect([modes.oneClick.isUnderWay(), vi.mocked(oneClick.oneClickLogin).mock.calls.length]).toEqual([true, 1]);
  end();
  await turn();
  expect(modes.oneClick.isUnderWay()).toBe(false);
});

test('an account without a number gets one, in place of another login', async () => {
  const modes = open({ loginIndexAb: false, loginProtocolOn: true });
  registry.put(landing);
  emiter.emit('show_phone_bind', 'union');
  expect([modes.loginView, said]).toEqual(['oneCLickBind', ['登录成功请绑定手机号']]);
  modes.oneClickLogin();
  await turn();
  expect(oneClick.oneClickLogin).toHaveBeenCalledWith({ to: 'Wechat', unionId: 'union' });
  modes.goPhoneCodeLogin();
  await turn();
  expect(modes.loginView).toBe('phoneCodeBind');
  emiter.emit('show_phone_code'); // only now the carrier's way has failed
  await turn();
  expect(modes.loginView).toBe('phoneCodeBind');
  expect([modes.goBack(), modes.loginView, modes.goBack()]).toEqual([true, 'oneClickIndex', false]);
  modes.oneClickLogin();
  await turn();
  expect(oneClick.oneClickLogin).toHaveBeenLastCalledWith(undefined);
});

test.each([
  [499, undefined, '参数错误', '/'],
  [718, undefined, '账户已注销', '/'],
  [2024, undefined, '验证码已被使用', '/'],
  [721, undefined, '登录失败,请重试!', '/'],
  [721, { uid: 7 }, undefined, '/recoveraccount'],
  [0, undefined, '登录失败,请重试!', '/'],
  [2035, undefined, '稍后再试', '/'],
  [500, undefined, '稍后再试', '/'],
])('Apple’s login refused with %i, %o', (code, data, words, where) => {
  open({ loginIndexAb: false }).appleDidLogin(new ApiResponse(code, '稍后再试', data));
  expect([said, nav.current.name]).toEqual([words ? [words] : [], where]);
});

test.each([
  [1, 'oneCLickBind', 0],
  [2, 'init', 1],
])('Apple’s login with the phone status %i', (wx_status, view, logins_) => {
  const modes = open({ loginIndexAb: false });
  modes.loginView = 'init';
  modes.appleDidLogin(new ApiResponse(0, '', { wx_status, unionId: 'union', session: 's' }));
  expect([modes.loginView, vi.mocked(logins.finishLogin).mock.calls.length]).toEqual([view, logins_]);
});

test('a user who types a number already is not led back by the configuration', async () => {
  const modes = open({ loginProtocolOn: true });
  modes.goPhoneCodeLogin();
  await turn();
  modes.chooseFirstView();
  expect(modes.loginView).toBe('phoneCode');
});
