/*
 * Tests how follows, blocks and likes between two users change what each of them may see and do.
 * The app's own actions run against the sandbox's world, and `as` decides whose requests follow.
 * `me` and `other` are settled once and keep their relations from test to test, so a test that
 * needs a clean start lifts its block or settles new users.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { blackAction } from '#/api/black_action';
import { blindAction } from '#/api/blind_action';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { imAction } from '#/api/im_action';
import { intimacyAction } from '#/api/intimacy_action';
import { nearbyAction } from '#/api/nearby_action';
import { UserInfo } from '#/model/user';
import { as, world } from '../test_services';

let me: number;
let other: number;

beforeAll(() => {
  me = world.settle('我').id;
  other = world.settle('她', 1).id;
});
// Each test begins as `me`, whoever was acting at the end of the one before.
beforeEach(() => void as({ id: me }));

/**
 * Gives the codes in the order of the requests, which all start at the same time.
 */
const codes = async (...requests: Promise<{ errorCode: number } | null>[]) =>
  (await Promise.all(requests)).map((answer) => answer?.errorCode);
const countsOf = async () => (await friendAction.doGetAddressBookCount()).data;

test('follows make friends, and a block ends them', async () => {
  expect(await friendAction.doPostFollowWithUserId(other)).toBe(true);
  // A follow from one side isn't friendship yet; `other` has to follow back.
  expect(await friendAction.isFriend(other, false)).toBe(false);
  expect(await friendAction.isFollowedOthers()).toBe(true);
  as({ id: other });
  expect(await friendAction.doPostFollowWithUserId(me)).toBe(true);
  expect(await friendAction.isFriend(me, false)).toBe(true);
  expect(await countsOf()).toMatchObject({ friend: 1, follow: 1, fans: 1 });
  expect((await groupAction.getFollowsUserList(other, 1)).data).toMatchObject({ total_num: 1, users: [{ uid: me }] });
  // Asks on behalf of whoever is acting when it is called, not when it was defined.
  const call = (from: number) => imAction.getUserCanGoCompanyRoomStatus(from, 0);
  // Booked directly in the world, so it reaches `me` although `other` is acting.
  world.money.earn(me, 'diamond', 1000, '充值');
  as({ id: me });
  expect((await call(other)).data).toEqual({ checkres: 0 });

  await blackAction.doBlackOperation('add', other);
  expect((await blackAction.doGetBlackState(other)).data).toEqual({ state: { black: 1 } });
  expect((await blackAction.doGetBlackList(0)).data).toMatchObject({ list: [{ id: other }], has_more: 0 });
  expect(await countsOf()).toMatchObject({ friend: 0, follow: 0, fans: 0 });
  // The code depends on the side: 6 for the one who blocks, 7 for the one who is blocked.
  expect((await call(other)).data).toEqual({ checkres: 6 });
  as({ id: other });
  expect((await call(me)).data).toEqual({ checkres: 7 });
  expect(await codes(intimacyAction.doSaveWechatNumber(new UserInfo({ id: me, gender: 2 }), 'her-number'))).toEqual([
    910,
  ]);
  as({ id: me });
  await blackAction.doBlackOperation('del', other);
  expect((await blackAction.doGetBlackState(other)).data).toEqual({ state: { black: 0 } });
});

test('blocked users aren’t among the people nearby or the marriage cards', async () => {
  const nearby = () => nearbyAction.doGetNearbyRecommendList(0, '', 0, '', '');
  const cards = () => blindAction.getBlindDateCornerList(0, 0);
  // The guests that appear in both answers. The colon and the comma around the id keep 100001 from
  // being found inside 1000012.
  const offered = async () => {
    const answers = await Promise.all([nearby(), cards()]);
    return world.guests
      .map(({ id }) => id)
      .filter((id) => answers.every((one) => JSON.stringify(one).includes(`:${id},`)));
  };
  const [her = 0, ...others] = await offered();
  await blackAction.doBlackOperation('add', her);
  // Without this the next check would prove nothing, because an empty list is contained in any
  // other.
  expect(others.length).toBeGreaterThan(0);
  // The blocked user's place may be filled by somebody else, so more guests than before are
  // allowed.
  expect(await offered()).toEqual(expect.arrayContaining(others));
  expect(JSON.stringify([await nearby(), await cards()])).not.toContain(`:${her},`);
});

test('users who only like somebody are hidden from the conversations until that is lifted', async () => {
  as({ id: other });
  await friendAction.thumbUpUser(me);
  as({ id: me });
  const hidden = async () => (await imAction.getMgetHideUsers([other])).data;
  // Asking from -1 gives the counts without marking anything as read.
  const likes = async () => (await friendAction.doGetHideUserList(0, 20, -1)).data;
  expect([await hidden(), await likes()]).toMatchObject([{ hide_user: { [other]: 1 } }, { un_read_tot: 1, tot: 1 }]);
  // Asking from 0 opens the list: afterwards the like is still counted, but no longer unread.
  await friendAction.doGetHideUserList(0, 20, 0);
  expect(await likes()).toMatchObject({ un_read_tot: 0, tot: 1, list: [{ id: other }] });
  await imAction.removeHideUser(other);
  expect([await hidden(), await likes()]).toMatchObject([{ hide_user: { [other]: 0 } }, { tot: 0 }]);
});

test.each([
  ['a member', 1, 0],
  ['anybody else', 0, 1],
] as const)('words of %s with a like: member %i, among the greetings %i', async (_, status, tot) => {
  // New users for each row, so that the likes of one row don't count in the other.
  const [her, him] = [world.settle('收到招呼的人', 1), world.settle('打招呼的人', 2)];
  // Only the membership differs between the rows. With it the words aren't put among the
  // greetings, so the total is 0 instead of 1.
  him.vip_info.vip.status = status;
  as(him);
  await friendAction.thumbUpUser(her.id);
  world.letters.set(him.id, her.id);
  as(her);
  expect((await friendAction.doGetHideUserList(0, 20, -1)).data).toMatchObject({ tot });
});

test('a viewer whom the host blocks is removed from the room', async () => {
  // `me` owns the room, so blocking there is done as its host.
  const room = world.rooms.open(me, 'LIVE', { name: '家' });
  world.rooms.enter(room, other);
  await blackAction.doRoomBlackOperation(other, true, room.liveId, room.id);
  // Removal and block are checked together: the one acts on this visit, the other stays.
  expect([world.rooms.with(other), world.blocks.has(me, other)]).toEqual([undefined, true]);
});

test('users without a portrait can follow nobody and like only a few', async () => {
  as(world.register('新人'));
  expect(await friendAction.doPostFollowWithUserId(me)).toBe(false);
  const like = (uid: number) => friendAction.thumbUpUser(uid);
  // Three likes pass. The fourth is sent only after these are answered, so it is surely the one
  // that gets 1022.
  expect(await codes(like(100001), like(100002), like(100003))).toEqual([0, 0, 0]);
  expect(await codes(like(100004))).toEqual([1022]);
});
