import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { carrier, type PreLogin } from '#/platform/vendor/carrier';
import * as toasts from '#/utils/toast/toast_util';
import { JverifyPreLogin, jverifyPreLogin } from './jverify_pre_login';
import * as answers from './login_answer';
import { oneClickLogin } from './one_click_login';

const known: PreLogin = { code: 7000, phone: '138****0000', operator: 'CM' };
let steps: string[];
const keep = (step: string) => () => void steps.push(step);
const show = keep('phone code');

beforeEach(async () => {
  steps = [];
  vi.spyOn(carrier, 'isAvailable').mockResolvedValue(true);
  vi.spyOn(carrier, 'preLogin').mockResolvedValue(known);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void steps.push(String(message)));
  vi.spyOn(loginAction, 'doLoginWithJiguangVerify').mockImplementation(async (token) => {
    steps.push(token);
    return new ApiResponse(0, '', {});
  });
  vi.spyOn(answers, 'takeAnswer').mockResolvedValue('in');
  jverifyPreLogin.oneClickEnabled = true;
  await jverifyPreLogin.preLogin();
  vi.mocked(carrier.preLogin).mockClear();
  emiter.on('show_phone_code', show);
});
afterEach(() => {
  emiter.off('show_phone_code', show);
});

const FAILED = '一键登录 失败，请尝试验证码登录';

test.each([
  ['at once', [6000], ['token'], 0],
  ['after it wanted to be asked again', [6005, 6006, 6000], ['token'], 2],
  ['never', [6006, 6006, 6006, 6000], [FAILED, 'phone code'], 2],
  ['not for a user who turns back', [6002, 6000], [FAILED, 'phone code'], 0],
])('the carrier proves the number %s', async (_, codes, expected, preLogins) => {
  const login = vi.spyOn(carrier, 'login');
  for (const code of codes) login.mockResolvedValueOnce({ code, message: code === 6000 ? 'token' : '稍后' });
  await oneClickLogin();
  expect(steps).toEqual(expected);
  expect(carrier.preLogin).toHaveBeenCalledTimes(preLogins);
});

test('the token reaches neither the log nor the analytics', async () => {
  vi.spyOn(carrier, 'login').mockResolvedValue({ code: 6000, message: 'one-time-token' });
  const [log, upload] = [vi.spyOn(Logger, 'info'), vi.spyOn(maidianApi, 'upload')];
  await oneClickLogin();
  expect(JSON.stringify([log.mock.calls, upload.mock.calls])).not.toContain('one-time-token');
});

test.each([
  ['refuses with a reason', new ApiResponse(500, '系统维护'), '系统维护'],
  ['refuses without one', new ApiResponse(500, ''), FAILED],
])('where the server %s, the user goes on with a code', async (_, answer, words) => {
  vi.spyOn(carrier, 'login').mockResolvedValue({ code: 6000, message: 'token' });
  vi.mocked(loginAction.doLoginWithJiguangVerify).mockResolvedValue(answer);
  vi.mocked(answers.takeAnswer).mockResolvedValue('refused');
  await oneClickLogin();
  expect(steps).toEqual([words, 'phone code']);
});

test('switched off, the carrier is not asked', async () => {
  const login = vi.spyOn(carrier, 'login');
  jverifyPreLogin.oneClickEnabled = false;
  await oneClickLogin();
  expect([steps, login.mock.calls]).toEqual([['phone code'], []]);
});

test.each<[Partial<PreLogin>, string, boolean]>([
  [{}, 'preLoginSuccess', true],
  [{ phone: '' }, 'preLoginfailed', false],
  [{ code: 7001 }, 'preLoginfailed', false],
])('a pre-login that gives %o', async (given, status, isReady) => {
  vi.mocked(carrier.preLogin).mockResolvedValue({ ...known, ...given });
  const state = new JverifyPreLogin();
  await Promise.all([state.preLogin(), state.preLogin()]);
  expect([state.preLoginStatus, state.isReady]).toEqual([status, isReady]);
  expect(carrier.preLogin).toHaveBeenCalledTimes(1);
});

test('what China Telecom said of a number holds for one login', async () => {
  vi.mocked(carrier.preLogin).mockResolvedValue({ ...known, operator: 'CT' });
  vi.spyOn(carrier, 'login').mockResolvedValue({ code: 6000, message: 'token' });
  await jverifyPreLogin.preLogin();
  await oneClickLogin();
  await oneClickLogin();
  expect(carrier.preLogin).toHaveBeenCalledTimes(2);
});
