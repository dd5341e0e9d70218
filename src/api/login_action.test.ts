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

test('a first login is reported once, as soon as the phone is known', () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  loginAction.reportSmid();
  expect(reports()).toEqual([]);

  Fetcher.smid = 'phone';
  for (const _ of [1, 2]) loginAction.reportSmid();
  expect(reports()).toMatchObject([
    { smid: 'phone', uid: 7, platform: 'phone', phone_channel: 'phone', event: 'register' },
  ]);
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
  [3, 1],
  [2, 0],
])('a risk of level %i is kept, and logs the user out: %i', async (level, logouts) => {
  post.mockResolvedValue(answer({ risk_data: { level } }, 500));
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  loginAction.reportRestart();
  await new Promise(setImmediate);
  expect(sources.setRisk).toHaveBeenCalledOnce();
  expect(sources.logout).toHaveBeenCalledTimes(logouts);
});
