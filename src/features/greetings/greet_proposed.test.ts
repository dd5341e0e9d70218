import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { registry } from '#/base/controller';
import { matchmakerGreetings as builtIn } from '#/config/greetings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import type { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { batchSayHi, getBatchWords } from './greet_proposed';
import { greetForPay, ProposedPeople } from './proposed_people';

const config = DorvZTConfigManager.instance;
const sent: [uid: number, words: string][] = [];

beforeEach(() => {
  // Requests go over the network, for which Node needs its own setImmediate.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  sent.length = 0;
  vi.spyOn(config, 'refresh').mockResolvedValue(true);
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockImplementation(async (uid, words) => {
    return !!sent.push([uid ?? 0, words]);
  });
});
afterEach(() => {
  registry.clear();
  config.reset();
  vi.useRealTimers();
});

test('a gender for which the server has no words gets those of the app', async () => {
  config.sayHiMaleWordList = ['你好'];
  expect([await getBatchWords('male'), await getBatchWords('female')]).toEqual([['你好'], builtIn.female]);
  expect(config.refresh).not.toHaveBeenCalled();
});

test('a whole page is greeted at once, and nobody twice', async () => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const me = as({ id: 100001 });
  const people = new ProposedPeople().begin();
  await vi.waitFor(() => expect(people.rows).toHaveLength(6));
  await greetForPay(people.rows[0] as UserInfo);
  await people.greetingAll.run();
  await vi.advanceTimersByTimeAsync(1000);
  expect(sent.map(([uid]) => uid).sort()).toEqual(people.rows.map(({ id }) => id).sort());
  expect([people.rows.every(({ isSayHi }) => isSayHi), people.left]).toEqual([
    true,
    world.paidGreetings.greetingsLeft(me.id),
  ]);
  people.end();
});

test('whoever may greet nobody today hears why, and isn’t asked to try again', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(chatMakeFriendsAction, 'getRecommendInfo').mockResolvedValue(new ApiResponse(3009, '明天再来'));
  const people = new ProposedPeople().begin();
  await vi.waitFor(() => expect(people.isLoading).toBe(false));
  expect(people).toMatchObject({ isKnown: true, hasFailed: false, left: 0 });
  await people.greetingAll.run();
  expect(toast.mock.calls.map(([words]) => words)).toEqual(['明天再来', '今日的搭讪次数已用完']);
  people.end();
});

test('three go out a second, each with words for his or her gender, and none after the logout', async () => {
  await batchSayHi([1, 2], [3, 4, 5, 6, 7]);
  const uids = () => sent.map(([uid]) => uid);
  await vi.advanceTimersByTimeAsync(0);
  expect(uids()).toEqual([1, 2, 3]);
  for (const [uid, words] of sent) expect(builtIn[uid < 3 ? 'male' : 'female']).toContain(words);
  await vi.advanceTimersByTimeAsync(1000);
  expect(uids()).toEqual([1, 2, 3, 4, 5, 6]);
  registry.clear();
  await vi.advanceTimersByTimeAsync(5000);
  expect(uids()).toHaveLength(6);
});
