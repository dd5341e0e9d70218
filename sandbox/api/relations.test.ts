import { afterAll, beforeAll, expect, test } from 'vitest';
import { blackAction } from '#/api/black_action';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { imAction } from '#/api/im_action';
import { settings } from '#/config/settings';
import { UserInfo } from '#/model/user';
import '#/platform/channels/network';
import { Dadavav } from '#/utils/dadavav';
import { startServices } from '../services';

let services: Awaited<ReturnType<typeof startServices>>;
const { server } = settings;
let me: number;
let other: number;

/** The app is this person's now. */
function become(id: number) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id, session: services.world.logIn(id) });
}

beforeAll(async () => {
  services = await startServices({ port: 0 });
  settings.server = services.address.slice(0, -1);
  me = services.world.settle('我').id;
  other = services.world.settle('她', 1).id;
  become(me);
});
afterAll(async () => {
  settings.server = server;
  Dadavav.instance.currentLogonUser = undefined;
  await services.server.close();
});

const codes = async (...requests: Promise<{ errorCode: number } | null>[]) =>
  (await Promise.all(requests)).map((answer) => answer?.errorCode);
const countsOf = async () => (await friendAction.doGetAddressBookCount()).data;

test('follows make friends, and a block ends them', async () => {
  expect(await friendAction.doPostFollowWithUserId(other)).toBe(true);
  expect(await friendAction.isFriend(other, false)).toBe(false);
  expect(await friendAction.isFollowedOthers()).toBe(true);
  become(other);
  expect(await friendAction.doPostFollowWithUserId(me)).toBe(true);
  expect(await friendAction.isFriend(me, false)).toBe(true);
  expect(await countsOf()).toMatchObject({ friend: 1, follow: 1, fans: 1 });
  expect((await groupAction.getFollowsUserList(other, 1)).data).toMatchObject({ total_num: 1, users: [{ uid: me }] });
  const call = (from: number) => imAction.getUserCanGoCompanyRoomStatus(from, 0);
  services.world.money.earn(me, 'diamond', 1000, '充值');
  become(me);
  expect((await call(other)).data).toEqual({ checkres: 0 });

  await blackAction.doBlackOperation('add', other);
  expect((await blackAction.doGetBlackState(other)).data).toEqual({ state: { black: 1 } });
  expect((await blackAction.doGetBlackList(0)).data).toMatchObject({ list: [{ id: other }], has_more: 0 });
  expect(await countsOf()).toMatchObject({ friend: 0, follow: 0, fans: 0 });
  expect((await call(other)).data).toEqual({ checkres: 6 });
  become(other);
  expect((await call(me)).data).toEqual({ checkres: 7 });
  become(me);
  await blackAction.doBlackOperation('del', other);
  expect((await blackAction.doGetBlackState(other)).data).toEqual({ state: { black: 0 } });
});

test('who merely likes somebody is hidden until that is lifted', async () => {
  become(other);
  await friendAction.thumbUpUser(me);
  become(me);
  const hidden = async () => (await imAction.getMgetHideUsers([other])).data;
  const likes = async () => (await friendAction.doGetHideUserList(0, 20, -1)).data;
  expect([await hidden(), await likes()]).toMatchObject([{ hide_user: { [other]: 1 } }, { un_read_tot: 1, tot: 1 }]);
  await friendAction.doGetHideUserList(0, 20, 0);
  expect(await likes()).toMatchObject({ un_read_tot: 0, tot: 1, list: [{ id: other }] });
  await imAction.removeHideUser(other);
  expect([await hidden(), await likes()]).toMatchObject([{ hide_user: { [other]: 0 } }, { tot: 0 }]);
});

test('a host puts out whom he blocks', async () => {
  const { world } = services;
  const room = world.rooms.open(me, 'LIVE', { name: '家' });
  world.rooms.enter(room, other);
  await blackAction.doRoomBlackOperation(other, true, room.liveId, room.id);
  expect([world.rooms.with(other), world.blocks.has(me, other)]).toEqual([undefined, true]);
});

test('somebody without a portrait follows nobody and likes only a few', async () => {
  const { id } = services.world.register('新人');
  become(id);
  expect(await friendAction.doPostFollowWithUserId(me)).toBe(false);
  const like = (uid: number) => friendAction.thumbUpUser(uid);
  expect(await codes(like(100001), like(100002), like(100003))).toEqual([0, 0, 0]);
  expect(await codes(like(100004))).toEqual([1022]);
});
