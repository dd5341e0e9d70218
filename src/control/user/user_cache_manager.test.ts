import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { settings } from '#/config/settings';
import { DbUtil } from '#/db/morva_database';
import { ActivityResource } from '#/model/activity_resource';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { UserCacheManager } from './user_cache_manager';

const MINUTE = 60_000;
const NOON = 1_700_000_000_000;
const me = new UserInfo({ id: 1, session: 's', rcToken: 't' });
const frame = { scene: 'live', resource_set: { frame: [{ type: 0, url: 'http://a/frame.png' }] } };

let asked: MockInstance<typeof userAction.doGetOtherUserInfo>;
let users: UserCacheManager;
/** Each test uses another id, since they share the database. */
let uid = 100;

const person = (nick: string, version = -1, id = uid) => {
  const user = UserInfo.fromJson({ id, nick });
  user.setLocalUserVersion(version);
  return user;
};
const later = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE);
/** Until what was started has run. */
const quiet = async () => {
  for (let turns = 0; turns < 5; turns++) await new Promise(setImmediate);
};

beforeEach(() => {
  uid++;
  users = new UserCacheManager();
  vi.useFakeTimers({ now: NOON, toFake: ['Date'] });
  asked = vi
    .spyOn(userAction, 'doGetOtherUserInfo')
    .mockImplementation(async (id) => person('from the server', -1, id));
  vi.spyOn(userAction, 'doGetOtherUserActivityResource').mockResolvedValue(ActivityResource.fromJson(frame));
  Dadavav.instance.currentLogonUser = me;
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a known user is returned at once, and refreshed in the background after half an hour', async () => {
  const first = await users.loadUserInfo(uid);
  expect(first?.nick).toBe('from the server');
  later(30);
  await users.loadUserInfo(uid);
  expect(asked).toHaveBeenCalledTimes(1);

  later(1);
  asked.mockImplementation(async () => person('newer'));
  expect(await users.loadUserInfo(uid)).toBe(first);
  await users.loadUserInfo(uid);
  await quiet();
  expect(asked).toHaveBeenCalledTimes(2);
  expect([first?.nick, (await users.loadUserInfo(uid))?.nick]).toEqual(['newer', 'newer']);
});

test('simultaneous loads of an unknown user share one request', async () => {
  const asking = Array.from({ length: 20 }, () => users.loadUserInfo(uid, { source: 'im_history' }));
  expect(new Set(await Promise.all(asking)).size).toBe(1);
  expect(asked).toHaveBeenCalledOnce();
});

test.each([
  ['nobody', undefined, undefined],
  ['no id', 0, undefined],
  ['a wrong id', -7, undefined],
  ['the logged-in user', 1, me],
])('no request for %s', async (_who, id, answer) => {
  expect(await users.loadUserInfo(id, { forceUpdate: true })).toBe(answer);
  expect(asked).not.toHaveBeenCalled();
});

test.each([
  [{}, { guardFlag: 1, weeklyGiftRankFlag: 1, loadLiveInfo: 0, isOnline: 0 }],
  [
    { forceUpdate: true, guardFlag: 0, source: 'x' },
    { guardFlag: 0, loadLiveInfo: 1, isOnline: 1, source: 'x' },
  ],
])('asked with %j', async (options, expected) => {
  await users.loadUserInfo(uid, options);
  expect(asked).toHaveBeenCalledExactlyOnceWith(uid, expect.objectContaining(expected));
});

test('a forced load that fails gives nothing and leaves what is known', async () => {
  await users.loadUserInfo(uid);
  asked.mockResolvedValue(undefined);
  expect(await users.loadUserInfo(uid, { forceUpdate: true })).toBeUndefined();
  expect((await users.findUserInCache(uid))?.nick).toBe('from the server');
});

test('the official account is refreshed only by force', async () => {
  uid = settings.officialAccount;
  await users.loadUserInfo(uid);
  later(600);
  await users.loadUserInfo(uid);
  expect(asked).toHaveBeenCalledTimes(1);
  uid = 200;
});

test('users are still known after a restart, and old records are refreshed', async () => {
  await users.loadUserInfo(uid);
  await quiet();
  later(120);
  const restarted = new UserCacheManager();
  expect(await restarted.findUserInCache(uid)).toMatchObject({ nick: 'from the server', localUserVer: 0 });
  await restarted.loadUserInfo(uid);
  expect(asked).toHaveBeenCalledTimes(2);
});

test('a row from the database doesn’t replace a newer record', async () => {
  users.putUserInCache(person('old'));
  await quiet();
  const restarted = new UserCacheManager();
  const reading = restarted.findUserInCache(uid);
  restarted.putUserInCache(person('new'));
  expect((await reading)?.nick).toBe('new');
});

test('a page of a list is stored in one statement', async () => {
  const { userDao } = await DbUtil.database;
  const writing = vi.spyOn(userDao, 'insertUser');
  for (const id of [301, 302, 303]) users.putUserInCache(person('guest', -1, id));
  await quiet();
  expect(writing).toHaveBeenCalledOnce();
  expect((await userDao.findUserById(303))?.nick).toBe('guest');
});

test('users load although the database fails', async () => {
  const { userDao } = await DbUtil.database;
  vi.spyOn(userDao, 'insertUser').mockRejectedValue(new Error('disk full'));
  vi.spyOn(userDao, 'findUserById').mockRejectedValue(new Error('disk full'));
  expect((await users.loadUserInfo(uid))?.nick).toBe('from the server');
});

test('decorations come with a room, and outlast a record without them', async () => {
  const guest = await users.loadUserInfo(uid, { source: 'join_room' });
  expect(guest?.activityResource?.isValid).toBe(true);
  const newer = person('newer');
  users.putUserInCache(newer);
  expect(newer.activityResource?.isValid).toBe(true);

  await users.putUserInCacheWithRCMsgCarriedUser(person('bare', 4), NOON);
  expect([newer.nick, newer.activityResource]).toEqual(['bare', undefined]);
});

test.each<[string, known: number | undefined, carried: number, sent: number, history: boolean, isTaken: boolean]>([
  ['of somebody unknown', undefined, 4, 0, true, true],
  ['of an old app', undefined, 3, 1, false, false],
  ['after what the server told', -1, 4, 1, false, true],
  ['before it', -1, 4, -1, false, false],
  ['from the history', -1, 4, 1, true, false],
  ['from the history, which tells more than the database', 0, 4, -1, true, true],
])('what a message %s tells of its sender', async (_which, known, carried, sent, carriedByHistoryMsg, isTaken) => {
  if (known !== undefined) users.putUserInCache(Object.assign(person('known', known), { distance: '3km' }));
  await users.putUserInCacheWithRCMsgCarriedUser(person('carried', carried), NOON + sent, { carriedByHistoryMsg });
  const user = await users.findUserInCache(uid);
  expect(user?.nick).toBe(isTaken ? 'carried' : known && 'known');
  if (known !== undefined) expect(user?.distance).toBe('3km');
});
