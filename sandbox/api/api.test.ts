import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { bytesToHex, md5Hex, readPublicKey, rsaEncrypt } from '#/base/crypto';
import { settings } from '#/config/settings';
import { DatingTagModel } from '#/model/dating_hall';
import { GiftModel } from '#/model/gift';
import { Group } from '#/model/group';
import { FriendUserModel, LikedMeUser } from '#/model/listed_users';
import { LiveInfoModel } from '#/model/live_info';
import { WeChatLoginModel } from '#/model/login';
import { DynamicInfo } from '#/model/moment';
import { VisitorNumModel, VisitorRecordModel } from '#/model/relation';
import { RoomInfo } from '#/model/room';
import { TopicInfo } from '#/model/topic';
import { UserInfo } from '#/model/user';
import { CornerUser, GiftRankUser } from '#/model/user_base';
import { UserConfigModel } from '#/model/user_config';
import { Currency, Profit, ProfitBalanceModel } from '#/model/wallet';
import { startServices } from '../services';
import { gifts } from '../world/gifts';
import { World } from '../world/world';
import { loginOf } from './login_action';
import { signatureOf } from './signature';

type Body = Record<string, unknown>;

interface Type {
  fromJson(json: unknown): { toJson(): Body } | undefined;
}

let services: Awaited<ReturnType<typeof startServices>>;
let me: { session: string; uid: number };

beforeAll(async () => {
  services = await startServices({ port: 0 });
});
afterAll(() => services.server.close());
beforeEach(async () => {
  me = await (await fetch(`${services.address}sandbox/login`, { method: 'POST', body: '{"name":"陈默"}' })).json();
});

const post = async (path: string, body: Body = {}, signed: Body = { ...body, ss_s: signatureOf(body) }) => {
  const headers = { 'content-type': 'application/json' };
  const answer = await fetch(services.address + path, { method: 'POST', headers, body: JSON.stringify(signed) });
  return answer.json();
};
const get = async (path: string) => (await fetch(services.address + path)).json();
const lever = (path: string, body: Body) =>
  fetch(`${services.address}sandbox/${path}`, { method: 'POST', body: JSON.stringify(body) });

test('the signature covers the sorted parameters', () => {
  const expected = md5Hex(settings.http.signSalt + md5Hex('a1b2ids[1 2]m{"x":null}'));
  expect(signatureOf({ b: '2', a: 1, c: '', d: null, ids: [1, 2], m: { x: null }, ss_s: 'old' })).toBe(expected);
});

test('malformed addresses do no harm', async () => {
  for (const odd of ['/', '%', '/%00?%', 'sandbox/portrait/%E0%A4%A']) await fetch(services.address + odd);
  expect((await fetch(`${services.address}sandbox/`)).status).toBe(200);
});

test.each([
  ['a body that was changed on its way', () => post('api/user/profile/info', { uid: 1 }, { uid: 2, ss_s: 'x' }), 403],
  ['a body without a signature', () => post('api/user/profile/info', {}, { uid: 1 }), 403],
  ['a session that has ended', () => post('api/user/profile/info', { session: 'yesterday' }), 604],
  ['nobody', () => get('api/payment/query_user_bills'), 401],
  ['a request that nothing answers', () => get('api/no/such/thing'), 404],
  ['a text for a number', () => post('api/user/profile/other_info', { uid: 'me' }), 400],
  ['a room that is over', () => post('api/room/base_info', { room_id: '1' }), 1001],
])('refuses %s', async (_what, ask, code) => {
  expect(await ask()).toMatchObject({ dm_error: code, err_msg: expect.any(String) });
});

test('a code logs in once', async () => {
  const phone = '8613800001234';
  const encrypted = () => bytesToHex(rsaEncrypt(phone, readPublicKey(settings.serverKey)));
  const ask = () => post('api/user/account/phone_code', { phone: encrypted(), secret: md5Hex(phone) });
  const logIn = (request_id: string, code: string) =>
    post('api/user/account/phone_login', { request_id, secret: md5Hex(`${phone}#${code}`), phone: encrypted(), code });
  const sent = async () => {
    const { data } = await ask();
    const [{ code, phone: shown }] = await get('sandbox/codes');
    expect(shown).toBe('86138****1234');
    return { id: data.request_id, code };
  };

  const first = await sent();
  expect(await logIn(first.id, '0000')).toMatchObject({ dm_error: 2019 });
  expect(await logIn('77', first.code)).toMatchObject({ dm_error: 2001 });
  const { data } = await logIn(first.id, first.code);
  expect(data).toMatchObject({ first_login: true, gender: 0 });
  expect(await logIn(first.id, first.code)).toMatchObject({ dm_error: 2024 });

  const { session } = data;
  await post('api/user/profile/info/set', { session, nick: '小石头', gender: 2, birth: '1996-05-01' });
  const { user } = (await post('api/user/profile/info', { session })).data;
  expect(user).toMatchObject({ id: data.uid, nick: '小石头', gender: 2, session });
  const again = await sent();
  expect((await logIn(again.id, again.code)).data).toMatchObject({ first_login: false, uid: data.uid, gender: 2 });
});

test('a photo uploaded by a phone has an address that works in the browser, too', async () => {
  const phone = services.address.replace('localhost', '127.0.0.1');
  const photo = (address: string) => `${address}sandbox/file/a.png`;
  const body = { session: me.session, albums: [photo(phone)] };
  await fetch(`${phone}api/user/profile/info/set`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...body, ss_s: signatureOf(body) }),
  });
  const { user } = (await post('api/user/profile/info', { session: me.session })).data;
  expect(user.albums).toEqual([photo(services.address)]);
});

test('all sample people can be read as users of the app', async () => {
  for (const uid of services.world.people.keys()) {
    const { data } = await post('api/user/profile/other_info', { uid, session: me.session });
    expect(UserInfo.fromJson(data.user)).toMatchObject({ id: uid, nick: services.world.people.get(uid)?.nick });
  }
});

/** Keys that rows of lists don't read, and keys around the records. */
const passedOver = new Set(['in_room_info', 'feed_count', 'is_follow', 'dm_error', 'err_msg']);

test('the app can read the answers, and knows all their keys', async () => {
  const { world } = services;
  const { session } = me;
  const [gift] = gifts.all;
  if (gift) world.presents.give(me.uid, [100001], gift);
  for (const bonds of [world.likes, world.visits, world.follows]) bonds.set(100001, me.uid);

  const hall = await post('api/play/index', { size: 50 });
  const privateRooms = await get('api/dating/privete_room?size=50');
  const chatRooms = await get('api/play/chat_room_index?size=50');
  const { quick, gift_list, vip_gift, noble_gift } = (await post('api/gift/list/v2')).data;
  const clubs = (await post('api/corner/my_recommend')).data.list;
  const feed: Body[] = (await post('api/user/feed/recommend')).data;
  const served: [Type, Body[]][] = [
    [RoomInfo, [...hall.data.room_list, ...privateRooms.data.room_list, ...chatRooms.data.room_list]],
    [LiveInfoModel, Object.values((await post('api/room/live/user_state', { uid: 100001 })).data)],
    [DatingTagModel, hall.data.dating_cofing],
    [GiftModel, [quick, ...gift_list, ...vip_gift, ...noble_gift]],
    [GiftRankUser, (await post('api/gift/user/guard/list', { user_id: 100001 })).data.guard],
    [Group, clubs],
    [CornerUser, (await post('api/group/groupmemer', { gid: clubs[0].gid })).data],
    [DynamicInfo, feed.map((entry) => entry.feed_info as Body)],
    [TopicInfo, (await get('api/user/feed/topics')).data.list],
    [VisitorNumModel, [(await post('api/user/relation/new/num', { session })).data]],
    [VisitorRecordModel, [(await post('api/user/relation/get/visitor/record', { session })).data]],
    [LikedMeUser, (await post('api/user/message/hide_list', { session })).data.list],
    [FriendUserModel, (await post('api/user/relation/get_follow_list', { session, relation_type: 2 })).data.list],
    [Currency, (await get(`api/payment/query_user_bills?sid=${session}`)).data],
    [ProfitBalanceModel, [await get(`api/payment/query_packet?sid=${session}`)]],
    [Profit, (await get(`api/user/account/profits?sid=${session}&optype=1`)).data.profits],
    [UserConfigModel, [(await get('api/user/profile/getconfig')).data]],
    [WeChatLoginModel, [loginOf(world, world.settle('远方来客'))]],
  ];
  for (const [type, items] of served) {
    expect(items.length).toBeGreaterThan(0);
    for (const json of items) {
      const known = type.fromJson(json)?.toJson() ?? {};
      expect(Object.keys(json).filter((key) => !(key in known || passedOver.has(key)))).toEqual([]);
    }
  }
  expect(served[0]?.[1]).toHaveLength(world.rooms.all().length);
});

test('lists come page by page', async () => {
  const rooms: string[] = [];
  for (let start = 0, more = 1; more; start += 6) {
    const { data } = await post('api/play/index', { start, size: 6 });
    rooms.push(...data.room_list.map((room: Body) => room.room_id));
    more = data.has_more;
  }
  expect(new Set(rooms).size).toBe(15);
  expect(rooms).toHaveLength(15);
});

test('a gift is paid and reaches all receivers, or nothing happens', async () => {
  const { world } = services;
  const diamonds = () => world.money.of(me.uid, 'diamond').num;
  const send = (gift_id: number, ...to: number[]) => {
    const [to_user_ids, time_check] = [to.join(','), 1_700_000_000];
    const md5_str = md5Hex(`${me.session}${to_user_ids}0${time_check}${settings.http.giftSalt}`);
    return post('api/gift/send/tousers', { session: me.session, gift_id, to_user_ids, time_check, md5_str });
  };
  const before = diamonds();
  expect(await send(13, 100021, 100022)).toMatchObject({ dm_error: 0, stat: 0 });
  expect(diamonds()).toBe(before - 2 * 188);
  expect(world.presents.received(100022)).toMatchObject([{ gift: { name: '抱抱熊' }, num: 1 }]);

  expect(await send(22, 100021)).toMatchObject({ dm_error: 303, err_msg: '钻石余额不足，请充值' });
  expect(diamonds()).toBe(before - 2 * 188);
  expect(() => world.money.spend(me.uid, 'diamond', -1, '')).toThrow('金额错误');
});

test('an upload is stored unchanged, whatever its header says', async () => {
  const bytes = Buffer.from([1, 2, 3]);
  const headers = { 'content-type': 'application/json' };
  const { url, etag } = await (
    await fetch(`${services.address}upload/voice?sufix=m4a`, { method: 'POST', headers, body: bytes })
  ).json();
  expect(etag).toBe(md5Hex(bytes));
  expect(Buffer.from(await (await fetch(url)).arrayBuffer())).toEqual(bytes);
});

test('ordered failures happen as often as ordered', async () => {
  const ask = () => get('api/user/feed/topics');
  await lever('fail', { path: '/api/user/feed/', code: 500, message: '忙', times: 2 });
  expect([await ask(), await ask(), await ask()].map((answer) => answer.dm_error)).toEqual([500, 500, 0]);

  await lever('fail', { path: '/api/user/feed/topics', body: '<html>' });
  await expect(ask()).rejects.toThrow();

  await lever('fail', { path: '/api/user/feed/topics', delay: 80 });
  const start = performance.now();
  expect(await ask()).toMatchObject({ dm_error: 0 });
  expect(performance.now() - start).toBeGreaterThan(75);
});

test('logins last over a restart', () => {
  const person = services.world.settle('远方来客');
  const session = services.world.logIn(person.id);
  const next = new World();
  next.recall(JSON.parse(JSON.stringify(services.world.remember())));
  expect(next.personOfSession(session)).toMatchObject({ nick: '远方来客' });
  expect(next.personOfSession(me.session)).toMatchObject({ nick: '陈默' });
});
