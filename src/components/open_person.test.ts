import type { ReactElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { chatViews, jumpUtil } from './open_person';

const page = { view: () => null };
const user = new UserInfo({ id: 8, nick: '苏念' });

beforeEach(() => {
  const names = ['/index', '/im_screen', '/match_im_screen', '/attest', '/user_data_page'];
  openApp(Object.fromEntries(names.map((name) => [name, page])), '/index');
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(user);
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});
afterEach(() => {
  for (const view of Object.keys(chatViews)) delete chatViews[view as keyof typeof chatViews];
});

const routes = () => nav.stack.map(({ name }) => name);

test('a known user is shown at once, others when the server has told who they are', async () => {
  const { instance } = UserCacheManager;
  let resolve = (_: UserInfo) => {};
  const promise = new Promise<UserInfo>((done) => {
    resolve = done;
  });
  vi.spyOn(instance, 'loadUserInfo').mockReturnValue(promise);
  vi.spyOn(instance, 'findUserInCache').mockResolvedValue(undefined);
  const shown = jumpUtil.jumpToUserDataPage(user);
  expect(nav.current.args).toMatchObject({ target_userinfo: user, newer_userinfo: promise });
  expect(await jumpUtil.jumpToUserDataPage(user.id)).toBe(user); // it is open already
  expect(routes()).toEqual(['/index', '/user_data_page']);
  nav.pop();
  void jumpUtil.jumpToUserDataPage(9);
  expect(routes()).toEqual(['/index']);
  const newer = new UserInfo({ id: 9, nick: '林小鹿' });
  resolve(newer);
  expect(await shown).toBe(newer);
  await vi.waitFor(() => expect(nav.current.args).toMatchObject({ target_userinfo: newer }));
});

test('one chat takes the place of the other, and stands over a live room', async () => {
  await jumpUtil.jumpToImScreenPage(user, { token: 't' });
  expect(nav.current.args).toEqual({
    target_userinfo: user,
    from_page: '',
    token: 't',
  });
  await jumpUtil.jumpToImScreenPage(user, { isMatch: true, questionId: 3 });
  expect([routes(), nav.current.args]).toEqual([
    ['/index', '/match_im_screen'],
    { target_userinfo: user, from_page: '', token: '', question_id: 3 },
  ]);
  Object.assign(chatViews, { ImScreen: () => null, SocialOnLiveWrap: () => null });
  await jumpUtil.jumpToImScreenPage(user, { fromPage: 'LiveRoom' });
  expect([routes(), nav.current.isPage]).toEqual([['/index', '/match_im_screen', undefined], false]);
});

test.each([
  [32, false],
  [40, false],
  [16, true],
  [8, true],
])('a user with the flags %i can be written to: %s', async (userFlag, canBe) => {
  await jumpUtil.jumpToImScreenPage(new UserInfo({ id: 8, userFlag }));
  expect([routes().includes('/im_screen'), vi.mocked(toasts.showToastWidget).mock.calls.length]).toEqual([
    canBe,
    canBe ? 0 : 1,
  ]);
});

test.each([
  ['喜欢', 1, 'HalfImScreen', undefined],
  ['发消息', 0, 'ImScreen', false],
  ['', 1, 'ImScreen', true],
  ['', 0, 'HalfImScreen', undefined],
] as const)('the button "%s" opens half a chat with somebody liked %i times', async (text, isLike, view, hides) => {
  const wrap = vi.fn((_: { children: ReactElement<{ hidesActivities?: boolean }>; hidesActivities: boolean }) => null);
  const views = { ImScreen: () => null, HalfImScreen: () => null, SocialOnLiveWrap: wrap };
  Object.assign(chatViews, views);
  await jumpUtil.jumpToHalfImScreenPage(new UserInfo({ id: 8, isLike }), 'nearby', { text });
  const shown = (nav.current as unknown as { content: { props: Parameters<typeof wrap>[0] } }).content.props;
  const { type, props } = shown.children;
  expect([type === views[view], props.hidesActivities]).toEqual([true, hides]);
  expect(shown.hidesActivities).toBe(true); // they would cover the buttons of the chat
});

test.each([
  ['over the whole page', (who: UserInfo) => jumpUtil.jumpToImScreenPage(who)],
  ['in half of it', (who: UserInfo) => jumpUtil.jumpToHalfImScreenPage(who, '', { text: '发消息' })],
])('without an answer a chat %s opens with who is known, and of others the user hears why not', async (_, open) => {
  Object.assign(chatViews, { ImScreen: () => null, SocialOnLiveWrap: () => null });
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(undefined);
  await open(new UserInfo({ id: 8 }));
  expect([routes().length, vi.mocked(toasts.showToastWidget).mock.calls]).toEqual([1, [['网络异常，请稍后重试']]]);
  const stored = new UserInfo({ id: 8, nick: '苏念' });
  stored.setLocalUserVersion(0); // as the database returns a user
  await open(stored);
  expect(routes().length).toBe(2);
});

test('a second tap while the server is slow opens no second chat', async () => {
  Object.assign(chatViews, { ImScreen: () => null, SocialOnLiveWrap: () => null });
  const open = () => jumpUtil.jumpToHalfImScreenPage(new UserInfo({ id: 8 }), '', { text: '发消息' });
  const before = routes().length;
  await Promise.all([open(), open()]);
  expect(routes().length).toBe(before + 1);
});

test('the certification opens at its first page unless it is told otherwise', () => {
  jumpUtil.jumpToAttestPage();
  expect(nav.current.args).toEqual({ defalut_page: 0 });
});

test.each<[what: string, open: () => Promise<unknown>]>([
  ['a chat', () => jumpUtil.jumpToImScreenPage(new UserInfo({ id: 8 }))],
  ['a profile', () => jumpUtil.jumpToUserDataPage(9, { shouldPop: true })],
  ['half a chat', () => jumpUtil.jumpToHalfImScreenPage(new UserInfo({ id: 8 }), '', { text: '发消息' })],
])('%s that comes late leaves the chat that the user has opened instead', async (_, open) => {
  Object.assign(chatViews, { ImScreen: () => null, SocialOnLiveWrap: () => null });
  vi.spyOn(UserCacheManager.instance, 'findUserInCache').mockResolvedValue(undefined);
  const late = open();
  const another = new UserInfo({ id: 10 });
  void nav.push('/im_screen', { target_userinfo: another });
  await late;
  expect([routes(), nav.current.args]).toEqual([['/index', '/im_screen'], { target_userinfo: another }]);
});
