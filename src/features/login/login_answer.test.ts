import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { sources } from '#/api/fetcher';
import { userAction } from '#/api/user_action';
import { nav, openApp } from '#/base/navigation';
import * as sdk from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { WeChatLoginModel } from '#/model/login';
import { UserInfo } from '#/model/user';
import { clearLogonInfo, getLastLogonUser } from '#/utils/prefs/logon_user';
import * as toasts from '#/utils/toast/toast_util';
import { finishLogin, type LoginFrom } from './finish_login';
import { explainRefusal, takeAnswer } from './login_answer';
import * as loginConfig from './login_config';

const page = { view: () => null };
const login = (more = {}) => ({ session: 's', rc_token: 'rc', uid: 7, nick: '远', gender: 2, age: 30, ...more });

let steps: string[];
let owner: MockInstance<typeof userAction.doGetCurrentUserInfo>;

beforeEach(() => {
  steps = [];
  const pages = ['/', '/index', '/register_sex_select', '/recoveraccount', '/select_friend_info'];
  openApp(Object.fromEntries(pages.map((name) => [name, page])), '/');
  owner = vi.spyOn(userAction, 'doGetCurrentUserInfo');
  owner.mockImplementation(async () => new UserInfo({ id: 7, gender: Gender.male }));
  vi.spyOn(loginConfig, 'getLogid').mockImplementation(
    async () => void steps.push(`configuration on ${nav.current.name}`),
  );
  vi.spyOn(sdk, 'setRcUser').mockImplementation(async () => steps.push('messages') > 0);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void steps.push(String(message)));
  vi.spyOn(sources, 'setRisk');
});
afterEach(async () => {
  await clearLogonInfo();
  Dadavav.instance.currentLogonUser = undefined;
});

const takes = (answer: ApiResponse, options = {}) => takeAnswer(answer, 'Phone', options);

test.each<[LoginFrom, string[]]>([
  ['Phone', ['configuration on /', 'messages']],
  ['JiGuang', ['configuration on /', 'messages']],
  ['Wechat', ['messages', 'configuration on /']],
  ['Apple', ['messages', 'configuration on /']],
])('%s: the user is stored and connected, and the home page opens last', async (from, order) => {
  expect(await finishLogin(from, WeChatLoginModel.fromJson(login({ risk_data: { level: 2 } })))).toBe(true);
  expect([steps, nav.stack.map(({ name }) => name)]).toEqual([order, ['/index']]);
  expect(await getLastLogonUser()).toMatchObject({ id: 7, session: 's', rcToken: 'rc' });
  expect(sources.setRisk).toHaveBeenCalledWith(expect.objectContaining({ level: 2 }), 7);
});

test.each<[LoginFrom, 'Wechat' | 'Apple' | undefined, object]>([
  ['Phone', undefined, {}],
  ['Phone', 'Wechat', { nick: '远', age: 30, gender: Gender.male, avatar: '', source: 'wechat' }],
  ['JiGuang', 'Apple', { source: 'apple' }],
  ['Wechat', undefined, { nick: '远', age: 30, gender: Gender.male, avatar: '', source: 'wechat' }],
])('a user without a gender registers first: %s bound to %s', async (from, boundTo, profile) => {
  owner.mockResolvedValue(new UserInfo({ id: 7, gender: Gender.unknown }));
  await finishLogin(from, WeChatLoginModel.fromJson(login()), { boundTo });
  expect([nav.current.name, nav.current.args]).toEqual(['/register_sex_select', profile]);
  expect(steps).not.toContain('messages');
});

test('a login without the user’s record leaves nothing behind', async () => {
  owner.mockResolvedValue(undefined);
  expect(await takes(new ApiResponse(0, '', login()))).toBe('lost');
  expect([nav.current.name, steps]).toEqual(['/', ['获取用户信息失败，请重试']]);
  expect([Dadavav.instance.currentLogonUser, await getLastLogonUser()]).toEqual([undefined, undefined]);
});

test('a configuration that never comes holds up the home page for a few seconds only', async () => {
  vi.useFakeTimers();
  vi.mocked(loginConfig.getLogid).mockRestore();
  vi.spyOn(ztAction, 'updateLogId').mockReturnValue(new Promise(() => {}));
  void takes(new ApiResponse(0, '', login()));
  await vi.advanceTimersByTimeAsync(3100);
  vi.useRealTimers();
  expect(nav.current.name).toBe('/index');
});

test('a closed account can be recovered', () => {
  const answer = new ApiResponse(721, '已注销', login({ account_status: 2 }));
  expect(explainRefusal(answer, 'Wechat')).toBe(true);
  const about = { data: answer, account_status: 2, sid: 's', uid: 7, nick: '远', login_from: 'Wechat' };
  expect([nav.current.name, nav.current.args]).toEqual(['/recoveraccount', about]);
});

test.each<[number, object | undefined, LoginFrom, boolean]>([
  [2030, { reason: '广告' }, 'Wechat', true],
  [2030, { reason: 5 }, 'Phone', true],
  [2030, undefined, 'Phone', true],
  [2030, undefined, 'Wechat', false],
  [2035, undefined, 'JiGuang', true],
  [2035, undefined, 'Apple', false],
  [2019, undefined, 'Phone', false],
  [0, undefined, 'Phone', false],
])('%i with %o is told in a dialog to %s: %s', (code, data, from, isTold) => {
  expect(explainRefusal(new ApiResponse(code, '不行', data && { ...data }), from)).toBe(isTold);
  expect(nav.stack.length).toBe(isTold ? 2 : 1);
});

test.each([undefined, { session: 5 }, {}])('an answer that makes no sense lets nobody in: %o', async (data) => {
  expect(['refused', 'lost']).toContain(await takes(new ApiResponse(0, '', data)));
  expect([nav.current.name, Dadavav.instance.currentLogonUser]).toEqual(['/', undefined]);
});
