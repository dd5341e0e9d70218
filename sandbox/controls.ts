import { addressed } from './address';
import { loginOf, masked } from './api/login_action';
import { Params } from './api/params';
import { controlPage } from './control_page';
import { Answer, type Call, type Server } from './server';
import { beginAngels, isPlaying, moveAngels } from './world/angel_games';
import { askToJoin, crowdClub, presents, talkInClub, throwOut } from './world/club_rooms';
import { join } from './world/clubs';
import { crowd } from './world/crowd';
import { certify, dateTime } from './world/person';
import { prompt } from './world/prompts';
import { userRecord } from './world/records';
import { Ctrl, tellRoom } from './world/room_messages';
import { seatOf } from './world/rooms';
import { wishFor } from './world/song_requests';
import type { World } from './world/world';

const NEW_USER = 2;

/** Levers for developers and tests; /sandbox/ explains them. Nothing of this is part of the app's servers. */
export function attachControls(server: Server, world: World) {
  server.handle('/sandbox/', ({ path }) =>
    path === '/sandbox/' ? new Answer(controlPage(world), 'text/html; charset=utf-8') : new Answer('', undefined, 404),
  );

  // A link or picture on any web site can make a browser ask for an address. It changes nothing.
  const change = (path: string, handler: (call: Call) => unknown) =>
    server.handle(path, (call) => (call.method === 'POST' ? handler(call) : new Answer('POST', undefined, 405)));

  change('/sandbox/login', (call) => {
    const params = read(call);
    const name = params.text('name');
    if (!name) return new Answer('Who? {"name": "苏念"}', undefined, 400);
    const make = () =>
      params.int('new')
        ? world.register(name)
        : world.settle(name, params.int('gender') === 1 ? 1 : 2, params.int('role') ? 1 : 0);
    const person = world.named(name) ?? make();
    if (params.int('today'))
      Object.assign(person, { register_time: dateTime(Date.now()), user_flag: Number(person.user_flag) | NEW_USER });
    const login = loginOf(world, person);
    const { session, rc_token } = login;
    return local(call, { ...login, user: { ...userRecord(world, person, person), session, token: session, rc_token } });
  });

  change('/sandbox/logout', (call) => {
    const person = world.named(read(call).text('name'));
    if (person) world.logOut(person.id);
    return { found: Boolean(person) };
  });

  server.handle('/sandbox/fail', (call) => {
    if (call.method === 'DELETE') world.faults.clear();
    if (call.method === 'POST') {
      const { path, service, ...fault } = read(call).all;
      world.faults.order({ ...fault, at: String(path ?? service) });
    }
    return world.faults.list();
  });

  change('/sandbox/account', (call) => {
    const params = read(call);
    const person = world.named(params.text('name'));
    if (!person) return { found: false };
    const { closed, bans, locks } = world.accounts;
    closed.delete(person.id);
    bans.delete(person.id);
    locks.delete(person.id);
    if (params.has('days')) person.register_time = dateTime(Date.now() - params.int('days') * 86_400_000);
    const state = params.text('state');
    if (state === 'closed') closed.add(person.id);
    if (state === 'banned') bans.set(person.id, { duration: '7天', reason: '发布广告', deduct_diamond: 500 });
    const lock = { lock_long_time: '3天', lock_stop_time: dateTime(Date.now() + 3 * 86_400_000) };
    if (state === 'restricted') locks.set(person.id, { ...lock, reason: '直播违规', deduct_diamond: 200 });
    else if (state === 'certified') certify(person);
    else if (state) world.logOut(person.id);
    return { found: true };
  });

  server.handle('/sandbox/config', (call) => {
    const entry = read(call).all;
    if (call.method === 'POST') world.config.set(String(entry.key), entry);
    return [...world.config.values()];
  });

  change('/sandbox/earn', (call) => {
    const params = read(call);
    const person = world.named(params.text('name'));
    const diamonds = params.int('diamonds');
    if (person && diamonds >= 0) world.money.earn(person.id, 'diamond', diamonds, '充值');
    else if (person)
      world.money.spend(person.id, 'diamond', Math.min(-diamonds, world.money.of(person.id, 'diamond').num), '沙盒');
    if (person) world.cards.addLinkCards(person.id, 0, params.int('cards'));
    if (person) world.cards.addLinkCards(person.id, 1, params.int('minutes'));
    return { found: Boolean(person) };
  });

  change('/sandbox/angels', (call) => {
    const params = read(call);
    const room = world.rooms.all('ANGEL').find(({ owner }) => owner === world.named(params.text('name'))?.id);
    if (room) (isPlaying(room) ? moveAngels : beginAngels)(world, room, params.int('seconds') * 1000);
    return { found: Boolean(room) };
  });

  change('/sandbox/signed', (call) => {
    const person = world.named(read(call).text('name'));
    if (person) world.signIns.complete(person.id);
    return { found: Boolean(person) };
  });

  change('/sandbox/prompt', (call) => {
    const params = read(call);
    const person = world.named(params.text('name'));
    return { found: Boolean(person && prompt(world, person, params.text('kind'))) };
  });

  change('/sandbox/payout', (call) => {
    const params = read(call);
    const person = world.named(params.text('name'));
    const { unsupervised } = world.withdrawals;
    if (person && !params.has('supervised')) world.withdrawals.payOut(person.id);
    else if (person && params.int('supervised')) unsupervised.delete(person.id);
    else if (person) unsupervised.add(person.id);
    return { found: Boolean(person) };
  });

  change('/sandbox/card', (call) => {
    const params = read(call);
    const person = world.named(params.text('name'));
    if (person) world.marriageCards.judge(person.id, params.int('fine') === 1);
    return { found: Boolean(person) };
  });

  change('/sandbox/club', (call) => {
    const params = read(call);
    const club = world.clubs.find(({ gid }) => gid === params.int('gid', 3001));
    const uid = world.named(params.text('name'))?.id;
    const state = params.text('state');
    if (club && params.int('members')) crowdClub(world, club, params.int('members'));
    if (club && params.int('applicants')) askToJoin(world, club, params.int('applicants'));
    if (club && params.int('talk')) talkInClub(world, club, params.int('talk'));
    if (club && uid && state === 'in') join(world, club, uid);
    if (club && uid && state === 'out') throwOut(world, club, uid);
    if (club && uid) presents[params.text('present')]?.(world, club, uid);
    return { found: Boolean(club), members: club?.members.size };
  });

  change('/sandbox/gifts', (call) => {
    const params = read(call);
    const { giftShop } = world;
    giftShop.count = params.int('count', giftShop.count);
    giftShop.hasOffer = params.int('offer', Number(giftShop.hasOffer)) === 1;
    if (params.int('new')) giftShop.renewed = Math.floor(Date.now() / 1000);
    return giftShop;
  });

  change('/sandbox/push', (call) => {
    const params = read(call);
    const room = world.rooms.with(world.named(params.text('name'))?.id ?? 0);
    const seconds = params.int('seconds');
    if (room) room.hotUntil = seconds && Date.now() + seconds * 1000;
    if (room && !seconds) tellRoom(world, room, Ctrl.HotCardEnds, { type: 0 });
    return { found: Boolean(room) };
  });

  change('/sandbox/song', (call) => {
    const params = read(call);
    const room = world.rooms.with(world.named(params.text('name'))?.id ?? 0);
    const [singer, from] = ['singer', 'from'].map((who) => world.named(params.text(who)));
    if (!room || !singer) return { found: false };
    if (seatOf(room, singer.id) === undefined) world.rooms.act(room, singer);
    wishFor(world, room, from?.id ?? singer.id, singer.id, params.text('song', '随便唱'), params.int('price', 10));
    return { found: true };
  });

  server.handle('/sandbox/codes', () =>
    world.texts.map(({ phone, code }) => ({ phone: masked(phone), code })).reverse(),
  );

  server.handle('/sandbox/events', () => world.events.toReversed());

  server.handle('/sandbox/users', (call) => {
    const list = crowd(Math.min(100_000, read(call).int('count', 100)));
    return local(call, { dm_error: 0, err_msg: '操作成功', data: { list } });
  });
}

const read = ({ body, query }: Call) => new Params(body.length ? JSON.parse(String(body)) : Object.fromEntries(query));

const local = ({ headers }: Call, answer: object) =>
  new Answer(addressed(JSON.stringify(answer), headers.host), 'application/json');
