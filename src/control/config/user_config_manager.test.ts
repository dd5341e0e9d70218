import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';
import { type QuickLiveRoomChatMsgType, UserConfigManager } from './user_config_manager';

let manager: UserConfigManager;
const login = (id: number) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id });
};
const answer = (data: unknown, code = 0) =>
  vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(new ApiResponse(code, '忙', data as object));

beforeEach(() => {
  manager = new UserConfigManager();
  login(7);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  for (const role of ['Host', 'Male', 'Female', 'ChatRoomMale']) PrefX.remove(`7_quick${role}Msg`);
});

test.each([
  [{ hideflag: 1 }, 0, true, 0, 0],
  [{ hideflag: 2 }, 0, false, 0, 0],
  [undefined, 0, true, 1, 0],
  [{ hideflag: 0 }, 500, true, 1, 0],
  [[], 0, true, 0, 1],
  [{ hideflag: 'x' }, 0, true, 0, 1],
])('%j with code %i: earnings are hidden: %s', async (data, code, hidden, warnings, errors) => {
  const [warned, failed] = [vi.spyOn(Logger, 'warning'), vi.spyOn(Logger, 'error')];
  answer(data, code);
  expect(manager.profitHidden).toBe(true);
  await manager.doGetCurrentUserConfig();
  expect(manager.profitHidden).toBe(hidden);
  expect(manager.userConfigModel?.jgLoginEnable).toBe(1);
  expect([warned.mock.calls.length, failed.mock.calls.length]).toEqual([warnings, errors]);
});

test('a lost answer is known to be missing, and takes nothing away that was told', async () => {
  const told = [];
  for (const code of [-1, 0, -1]) {
    answer({ hideflag: 0 }, code);
    told.push([await manager.doGetCurrentUserConfig(), manager.profitHidden]);
  }
  expect(told).toEqual([
    [false, true],
    [true, false],
    [true, false],
  ]);
});

test('a logout forgets what was set for the user', async () => {
  answer({ hideflag: 0 });
  await manager.doGetCurrentUserConfig();
  manager.reset();
  expect(manager).toMatchObject({ userConfigModel: undefined, profitHidden: true, isTold: false });
});

const [x, y] = ['在吗', '你好'];

test.each<[QuickLiveRoomChatMsgType, stored: string[], server: string[], phrases: string[], then: string[]]>([
  ['male', [], ['1', '2', '3', '4', '5', '6'], ['1', '2', '3', '4', '5'], ['1', '2', '3', '4', '5']],
  ['male', [], ['1', '2'], ['1', '2'], ['1', '2']],
  ['female', [x, '2'], ['1', '2', '3'], [x, '2', '1', '3'], [x, '2']],
  ['host', ['1', '2', '3', '4', '5', '6'], [x], ['1', '2', '3', '4', '5'], ['1', '2', '3', '4', '5']],
])('Phrases of a %s who sent %j, while the server proposes %j', async (role, stored, server, phrases, then) => {
  const key = `7_quick${role[0]?.toUpperCase()}${role.slice(1)}Msg`;
  PrefX.setStringList(key, stored);
  answer({ msgconfig: { chat_msg: { live: { male: server, female: server, matcher: server } } } });
  await manager.doGetCurrentUserConfig();
  expect(manager.setUpLiveRoomQuickChatMsgList(role)).toEqual(phrases);
  expect(PrefX.getStringList(key)).toEqual(then);
});

test('without proposals the app has its own; what was sent last comes first, for each user', () => {
  const own = manager.setUpLiveRoomQuickChatMsgList('chatRoomMale');
  expect(own).toHaveLength(5);
  for (const phrase of [x, '', own[0] ?? '', y]) manager.saveLiveRoomCacheQuickChatMsg(phrase, 'chatRoomMale');
  const sent = [y, own[0], x, own[1], own[2]];
  expect(manager.setUpLiveRoomQuickChatMsgList('chatRoomMale')).toEqual(sent);

  Dadavav.instance.currentLogonUser = undefined;
  manager.saveLiveRoomCacheQuickChatMsg('谁', 'chatRoomMale');
  expect(manager.setUpLiveRoomQuickChatMsgList('chatRoomMale')).toEqual(own);
  login(7);
  expect(manager.setUpLiveRoomQuickChatMsgList('chatRoomMale')).toEqual(sent);
});

test('an iPhone asks once where to rate the app', async () => {
  const post = vi.spyOn(Fetcher.apiZt, 'doPost');
  post.mockResolvedValue(new ApiResponse(-1));
  await manager.loadScoreForIosConfig();
  post.mockResolvedValue(new ApiResponse(0, '', { configs: [{ key: 'ios_score_key' }] }));
  await manager.loadScoreForIosConfig();
  await manager.loadScoreForIosConfig();
  expect(manager.appleScoreModel).toMatchObject({ appStoreUrl: '', makeComplaints: undefined });
  expect(post).toHaveBeenCalledTimes(2);
});
