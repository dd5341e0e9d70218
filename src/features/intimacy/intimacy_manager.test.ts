import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { intimacyAction } from '#/api/intimacy_action';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { IntimacyLevelModel } from '#/model/level';
import { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { type IntimacyListener, IntimacyManager } from './intimacy_manager';
import { receiveIntimacyUpgrade } from './receive_intimacy';

const [anna, ben, bob] = [7, 8, 9];
const manager = IntimacyManager.instance;
const config = DorvZTConfigManager.instance;
const { intimacyLevelList } = config;
const now = () => Math.trunc(Date.now() / 1000);

/** The server's record of Anna and Ben; nothing while it doesn't answer. */
let record: Json | undefined;
const asked = vi.fn<() => void>();

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  record = { female_uid: anna, male_uid: ben, level: 1, score: 20 };
  asked.mockReset();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ben, gender: Gender.male });
  config.intimacyLevelList = ['初识', '相知'].map((title) => new IntimacyLevelModel({ title }));
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockImplementation(now);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(
    async (id) => new UserInfo({ id, gender: id === anna ? Gender.female : Gender.male }),
  );
  vi.spyOn(intimacyAction, 'doGetIntimacyInfo').mockImplementation(async () => {
    asked();
    return record ? new ApiResponse(0, '', { ...record }) : new ApiResponse(-1);
  });
});
afterEach(() => {
  manager.reset();
  config.intimacyLevelList = intimacyLevelList;
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

const hearing = (listener: IntimacyListener) => {
  const leave = manager.register(anna, listener);
  return { [Symbol.dispose]: leave };
};

test('a record does for an hour, and two of one gender have none', async () => {
  expect(await manager.queryIntimacyWithUser(bob)).toBeUndefined();
  expect(asked).not.toHaveBeenCalled();
  const known = await manager.queryIntimacyWithUser(anna);
  expect(known).toMatchObject({ level: 1, score: 20 });
  vi.setSystemTime(Date.now() + 3_600_999);
  expect(await manager.queryIntimacyWithUser(anna)).toBe(known);
  expect(asked).toHaveBeenCalledTimes(1);
  vi.setSystemTime(Date.now() + 1);
  record = undefined;
  expect(await manager.queryIntimacyWithUser(anna)).toBeUndefined();
  expect(manager.getCachedCurrentIntimacyInfoWithTargetUser(anna)).toBe(known);
});

test('two of whom the server has no record yet are not close, which is an answer', async () => {
  record = {};
  expect(await manager.queryIntimacyWithUser(anna)).toMatchObject({ level: 0, score: 0 });
});

test('a new level is shown once, at the latest when somebody looks', async () => {
  const reached = new IntimacyInfo({ level: 2, score: 120 });
  manager.handleIntimacyLevelUpgrade(anna, reached);
  expect(manager.resumeTriggerAllValidListener(anna)).toBe(false);
  const onIntimacyUpgradeAnimation = vi.fn();
  using _ = hearing({ onIntimacyUpgradeAnimation });
  expect(manager.resumeTriggerAllValidListener(anna)).toBe(true);
  await vi.advanceTimersByTimeAsync(0);
  expect(onIntimacyUpgradeAnimation.mock.calls).toEqual([[anna, expect.objectContaining({ title: '相知' })]]);
  const told = vi.spyOn(intimacyAction, 'doSetIntimacyLevelAnimationPlayedState').mockResolvedValue(null);
  await manager.handleIntimacyLevelUpgradeAnimationPlayed(anna);
  expect(told).toHaveBeenCalledTimes(1);
  record = { ...record, level: 2, is_play_animate: false }; // the server hasn't heard of it
  await manager.queryIntimacyWithUser(anna, { forceUpdate: true });
  expect(manager.resumeTriggerAllValidListener(anna)).toBe(false);
  manager.handleIntimacyLevelUpgrade(anna, new IntimacyInfo({ level: 1, isPlayAnimate: true }));
  manager.handleIntimacyLevelUpgrade(anna, new IntimacyInfo({ level: 2 }));
  expect(manager.resumeTriggerAllValidListener(anna)).toBe(true);
});

test('a new score reaches those who show it', async () => {
  const onIntimacyScoreChanged = vi.fn();
  using _ = hearing({ onIntimacyScoreChanged });
  await manager.handleIntimacyScoreChanged(anna, 2, 150); // nothing is known yet: the server's word counts
  await manager.handleIntimacyScoreChanged(anna, 2, 151);
  expect(onIntimacyScoreChanged.mock.calls).toEqual([
    [1, 20],
    [2, 151],
  ]);
});

test('a reward counts down to its end, and the next one again', async () => {
  const heard: number[] = [];
  record = { ...record, reward_expire_at: now() + 2 };
  const { [Symbol.dispose]: leave } = hearing({ onIntimacyRewardExpireTick: (_, seconds) => heard.push(seconds) });
  await vi.advanceTimersByTimeAsync(6000);
  expect(heard).toEqual([2, 1, 0, -1]);
  manager.handleIntimacyLevelUpgrade(anna, new IntimacyInfo({ level: 1, rewardExpireAt: now() + 60 }));
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard.splice(0).slice(4)).toEqual([60, 59]);
  for (const rewardExpireAt of [0, now() + 60, 0]) {
    manager.handleIntimacyLevelUpgrade(anna, new IntimacyInfo({ level: 1, rewardExpireAt }));
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(heard.map((seconds) => seconds >= 0)).toEqual([false, true, true, false]); // reached in time: none waits
  leave();
  expect(vi.getTimerCount()).toBe(0);
});

test('a server that does not answer is left alone for a while', async () => {
  record = undefined;
  using _ = hearing({ onIntimacyRewardExpireTick: () => {} });
  await vi.advanceTimersByTimeAsync(59_000);
  expect(asked).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(2000);
  expect(asked).toHaveBeenCalledTimes(2);
});

test('a new level counts at once', () => {
  receiveIntimacyUpgrade({ extra: JSON.stringify({ target_uid: anna, level: 6 }) } as PrivateMessageCtrl);
  expect(manager.getCachedCurrentIntimacyInfoWithTargetUser(anna)?.level).toBe(6);
});
