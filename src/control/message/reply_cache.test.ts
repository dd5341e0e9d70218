import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { ImTotalMsgLimit } from '#/model/im_limit_config';
import { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';
import { ReplyCache, UnlockWay } from './reply_cache';

const FILE = `${files.documents}/Reply/42_reply.txt`;
const NOON = new Date(2024, 2, 2, 12).getTime();
const DAY = 24 * 3_600_000;
const config = DorvZTConfigManager.instance;

function login(json: object = {}) {
  Dadavav.instance.currentLogonUser = UserInfo.fromJson({ id: 42, default_portrait: 0, ...json });
}
/** Sends `messages` to each of the first `partners` people. */
async function send(cache: ReplyCache, partners: number, messages = 1) {
  for (let uid = 1; uid <= partners; uid++) for (let i = 0; i < messages; i++) await cache.saveChatUidAfterSend(uid, 0);
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOON, toFake: ['Date'] });
  login();
  config.femaleTotalMsgLimit = new ImTotalMsgLimit();
  config.maleTotalMsgLimit = new ImTotalMsgLimit({ conSecondaryLimit: -1, itemPerConLimit: 20 });
});
afterEach(async () => {
  config.reset();
  await files.remove(FILE);
  Dadavav.instance.currentLogonUser = undefined;
});

const { none, portrait, face, realName } = UnlockWay;
const man = { gender: Gender.male };
const certified = { user_flag: 4 };

test.each<[string, object, number, number, number, UnlockWay]>([
  // the user, the number of partners, the messages to each, the next partner, and what is required before writing
  ['has no portrait, 2 partners', { default_portrait: 1 }, 2, 1, 99, none],
  ['has no portrait, 3 partners', { default_portrait: 1 }, 3, 1, 99, portrait],
  ['has a portrait in review', { default_portrait: 1, audit_profile: { audit_portrait: 'u' } }, 3, 1, 99, none],
  ['has written to 9', {}, 9, 1, 99, none],
  ['has written to 10', {}, 10, 1, 99, realName],
  ['is certified', certified, 10, 1, 99, none],
  ['writes on to one of 10', {}, 10, 1, 5, none],
  ['is a man, 10 partners', man, 10, 1, 99, none],
  ['is a man, 19 messages', man, 1, 19, 1, none],
  ['is a man, 20 messages', man, 1, 20, 1, realName],
  ['is a certified man', { ...man, ...certified }, 1, 20, 1, none],
  ['writes to nobody', {}, 10, 1, 0, none],
])('who %s', async (_who, user, partners, messages, target, way) => {
  login(user);
  const cache = new ReplyCache();
  await send(cache, partners, messages);
  expect(cache.shouldUnlockToChatWithTargetUser(target, 0)).toBe(way);
  expect(cache.shouldUnlockToChatWithTargetUser(target, 1)).toBe(none);
});

test.each([
  [3, {}, face],
  [3, { face_info: { reality: 1 } }, none],
  [8, {}, UnlockWay.vip],
  [8, { vip_info: { svip: { status: 1 } } }, none],
  [0, {}, none],
])('the ways %i for %j', async (unlockWay, user, way) => {
  login(user);
  const cache = new ReplyCache();
  config.femaleTotalMsgLimit = new ImTotalMsgLimit({ conSecondaryLimit: 1, unlockWay });
  await send(cache, 1);
  expect(cache.shouldUnlockToChatWithTargetUser(99, 0)).toBe(way);
});

test('neither a matchmaker’s messages count nor those to close friends', async () => {
  const cache = new ReplyCache();
  await cache.saveChatUidAfterSend(1, 1);
  login({ role: 1 });
  await cache.saveChatUidAfterSend(2, 0);
  expect(cache.todayChatMembers).toEqual([]);
});

test('partners are counted until midnight, messages for good, also after a restart', async () => {
  const cache = new ReplyCache();
  await send(cache, 10, 2);
  vi.setSystemTime(NOON + DAY);
  expect(cache.shouldUnlockToChatWithTargetUser(99, 0)).toBe(none);

  const restarted = new ReplyCache();
  await restarted.init();
  expect(restarted.todayChatMembers).toEqual([]);
  await restarted.saveChatUidAfterSend(1, 0);
  expect(JSON.parse(await files.readText(FILE))).toMatchObject({
    cacheChatMembers: { 1: 3, 2: 2 },
    todayChatMembers: ['1'],
  });
});

test('messages sent while the file is read are added to its counts', async () => {
  const stored = { cacheChatMembers: { 1: 5 }, todayChatMembers: ['1'], date: NOON, later: 'kept' };
  await files.write(FILE, JSON.stringify(stored));
  const cache = new ReplyCache();
  void cache.init();
  await Promise.all([cache.saveChatUidAfterSend(1, 0), cache.saveChatUidAfterSend(2, 0)]);
  expect(JSON.parse(await files.readText(FILE))).toEqual({
    cacheChatMembers: { 1: 6, 2: 1 },
    todayChatMembers: ['1', '2'],
    date: NOON,
    later: 'kept',
  });
});

test('counts that are read after a logout are not the next user’s', async () => {
  await files.write(FILE, JSON.stringify({ todayChatMembers: ['1'], date: NOON }));
  const cache = new ReplyCache();
  const loading = cache.init();
  cache.clear();
  login({ id: 43 });
  await cache.init();
  await loading;
  expect(cache.todayChatMembers).toEqual([]);
});

test('a message that cannot be noted is sent all the same', async () => {
  vi.spyOn(files, 'write').mockRejectedValue(new Error('full'));
  const cache = new ReplyCache();
  await cache.saveChatUidAfterSend(1, 0);
  expect(cache.todayChatMembers).toEqual(['1']);
});
