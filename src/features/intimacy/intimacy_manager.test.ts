/*
 * Checks the store of intimacy records against a faked clock and a faked server. Ben is logged on,
 * and the tests query through the manager, report a changed score or pass in an upgrade message,
 * then look at what the store holds. The manager is a singleton, so it is emptied after each test.
 */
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
import { IntimacyManager } from './intimacy_manager';
import { receiveIntimacyUpgrade } from './receive_intimacy';

/**
 * The faked user cache makes 7 female and all other ids male, so Bob shares Ben's gender.
 */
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
  // Reads record at the time of the call, so a test can swap it or make requests fail midway.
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

test('a record does for an hour, and two of one gender have none', async () => {
  expect(await manager.queryIntimacyWithUser(bob)).toBeUndefined();
  expect(asked).not.toHaveBeenCalled();
  const known = await manager.queryIntimacyWithUser(anna);
  expect(known).toMatchObject({ level: 1, score: 20 });
  // 3,600,999 ms truncate to 3600 whole seconds, which still counts as fresh. One more millisecond
  // makes 3601 and leads to a request, whose failure leaves the old record in the store.
  vi.setSystemTime(Date.now() + 3_600_999);
  expect(await manager.queryIntimacyWithUser(anna)).toBe(known);
  expect(asked).toHaveBeenCalledTimes(1);
  vi.setSystemTime(Date.now() + 1);
  record = undefined;
  expect(await manager.queryIntimacyWithUser(anna)).toBeUndefined();
  expect(manager.getCachedCurrentIntimacyInfoWithTargetUser(anna)).toBe(known);
});

test('two of whom the server has no record yet are not close, which is an answer', async () => {
  // Both ids read as 0, and the store takes no such key, so the query falls back to a blank
  // record.
  record = {};
  expect(await manager.queryIntimacyWithUser(anna)).toMatchObject({ level: 0, score: 0 });
});

test('a new score counts at once, or is asked for', async () => {
  const known = () => manager.getCachedCurrentIntimacyInfoWithTargetUser(anna);
  // Nothing is stored yet, so the reported 2 and 150 give way to the server's 1 and 20. The next
  // call finds a record and writes its numbers straight into it.
  await manager.handleIntimacyScoreChanged(anna, 2, 150);
  expect(known()).toMatchObject({ level: 1, score: 20 });
  await manager.handleIntimacyScoreChanged(anna, 2, 151);
  expect(known()).toMatchObject({ level: 2, score: 151 });
});

test('a new level counts at once', () => {
  receiveIntimacyUpgrade({ extra: JSON.stringify({ target_uid: anna, level: 6 }) } as PrivateMessageCtrl);
  expect(manager.getCachedCurrentIntimacyInfoWithTargetUser(anna)?.level).toBe(6);
});
