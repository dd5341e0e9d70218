import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ApiResponse } from './api_common';
import { Fetcher, sources } from './fetcher';
import { loginAction } from './login_action';

const answer = (data: object, code = 0) => new ApiResponse(code, '', { ...data });
let post: MockInstance<typeof Fetcher.apiBase.doPost>;
const reports = () =>
  post.mock.calls.filter(([path]) => path.endsWith('report_smid')).map(([, options]) => options?.data);

beforeEach(async () => {
  post = vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(answer({ first_login: true }));
  vi.spyOn(sources, 'setRisk');
  vi.spyOn(sources, 'logout');
  Fetcher.smid = '';
  await loginAction.doLogoinWithPhoneCode('1234', '86', '13800001234', '1');
});
afterEach(() => {
  Fetcher.smid = '';
  Dadavav.instance.currentLogonUser = undefined;
});

test('a first login is reported once, as soon as both the phone and its user are known', async () => {
  Fetcher.smid = 'phone';
  loginAction.reportSmid();
  expect(reports()).toEqual([]); // nobody is stored yet

  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  await loginAction.startLogin(true);
  loginAction.reportSmid();
  expect(reports()).toMatchObject([
    { smid: 'phone', uid: 7, platform: 'phone', phone_channel: 'phone', event: 'register' },
  ]);
});

test('what is owed for one user is not told of the next', async () => {
  loginAction.forgetRegistration();
  Fetcher.smid = 'phone';
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 8 });
  loginAction.reportSmid();
  expect(reports()).toEqual([]);
});

test('a refused login owes no report', async () => {
  post.mockResolvedValue(answer({ first_login: true }, 2019));
  await loginAction.doLogoinWithPhoneCode('0000', '86', '13800001234', '1');
  Fetcher.smid = 'phone';
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  loginAction.reportSmid();
  expect(reports()).toEqual([]);
});

test.each([
  { level: 3, now: 7, kept: 1, out: 1 },
  { level: 2, now: 7, kept: 1, out: 0 },
  { level: 3, now: 8, kept: 0, out: 0 },
])('a risk of level $level told about user 7 while $now is here', async ({ level, now, kept, out }) => {
  post.mockResolvedValue(answer({ risk_data: { level } }, 500));
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  loginAction.reportRestart();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: now });
  await new Promise(setImmediate);
  expect(sources.setRisk).toHaveBeenCalledTimes(kept);
  expect(sources.logout).toHaveBeenCalledTimes(out);
});
