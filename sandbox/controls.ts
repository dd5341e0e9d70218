import type { ConversationType } from '#/platform/im/types';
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
import { requestSong } from './world/song_requests';
import type { Person, World } from './world/world';

/** What developers and tests can see and do at /sandbox/. Nothing of this is part of the app's servers. */
export function attachControls(server: Server, world: World) {
  server.handle('/sandbox/', ({ path }) =>
    path === '/sandbox/'
      ? new Answer(controlPage(world, levers), 'text/html; charset=utf-8')
      : new Answer('', undefined, 404),
  );
  for (const [name, { pull, canBeSeen }] of Object.entries(levers))
    server.handle(`/sandbox/${name}`, (call) => {
      // A link or picture on any web site can make a browser ask for an address. It changes nothing.
      if (call.method !== 'POST' && !canBeSeen) return new Answer('POST', undefined, 405);
      return pull(world, read(call), call);
    });
}

const read = ({ body, query }: Call) => new Params(body.length ? JSON.parse(String(body)) : Object.fromEntries(query));

const local = ({ headers }: Call, answer: object) =>
  new Answer(addressed(JSON.stringify(answer), headers.host), 'application/json');

interface Lever {
  /** What can be sent to it, and what comes of that: the page at /sandbox/ tells it. */
  uses: Record<string, string>;
  pull(world: World, params: Params, call: Call): unknown;
  /** Who only looks gets an answer, too. */
  canBeSeen?: boolean;
}

/** Does something about the person with this "name", and tells whether there is one. False: there was nothing to do. */
const to =
  (act: (world: World, person: Person, params: Params) => unknown): Lever['pull'] =>
  (world, params) => {
    const person = world.named(params.text('name'));
    return { found: !!person && act(world, person, params) !== false };
  };

const NEW_USER = 2;

/** By the names under which they lie below /sandbox/. */
const levers: Record<string, Lever> = {
  login: {
    uses: {
      '{"name": "苏念"}':
        'a login (user, session, rc_token); a new name makes a new person, with "gender" and "role" if given, or with "new": 1 one who still has to say who they are; with "today": 1 they have registered today',
    },
    pull(world, params, call) {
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
      const user = { ...userRecord(world, person, person), session, token: session, rc_token };
      return local(call, { ...login, user });
    },
  },
  logout: {
    uses: { '{"name": "苏念"}': 'ends the sessions of this person: the next request is answered with 604' },
    pull: to((world, { id }) => world.logOut(id)),
  },
  account: {
    uses: {
      '{"name": "苏念", "state": "closed"}':
        'closes somebody\'s account, or locks it with "banned"; with "restricted" they can\'t open rooms; without a state it is as good as new. "certified": their papers were seen. With "days": 1 they registered a day ago',
    },
    pull: to((world, person, params) => {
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
    }),
  },
  config: {
    uses: {
      '{"key": "login_index_ab", "onoff": 0}':
        'an entry of the remote configuration, from the next time it is asked for',
      '{"key": "pop_window", "jump_url": "quelvar://…"}': 'what the home page announces from now on',
      '{"key": "promoter"}': 'everybody is a promoter',
    },
    canBeSeen: true,
    pull(world, { all: entry }, { method }) {
      if (method === 'POST') world.config.set(String(entry.key), entry);
      return [...world.config.values()];
    },
  },
  fail: {
    uses: {
      '{"path": "/api/gift/send", "code": 303, "delay": 2000, "times": 1}':
        'a request fails; with "isDone" it is done all the same, "data" comes with the code, "body" answers a text as it stands, a path that ends in "/" means all below it',
      '{"service": "im", "action": "cut"}':
        'a service fails: "im", "conn" or "stream"; "stream" also knows "cutPeers" and a "user". DELETE: no further failures',
    },
    canBeSeen: true,
    pull({ faults }, { all: { path, service, ...fault } }, { method }) {
      if (method === 'DELETE') faults.clear();
      if (method === 'POST') faults.order({ ...fault, at: String(path ?? service) });
      return faults.list();
    },
  },
  message: {
    uses: {
      '{"type": 4, "target": "880001", "from": 100021, "objectName": "RC:TxtMsg", "content": {"content": "你好"}}':
        'any message of any kind: type 1 private, 3 group, 4 room, 6 system',
    },
    pull({ messages }, { all }) {
      const { type = 1, target, from = 0, objectName, content = {} } = all;
      messages.say(type as ConversationType, String(target), Number(from), String(objectName), content as object);
      return { code: 0 };
    },
  },
  broadcast: {
    uses: { '{"scene": "global", "content": "…"}': 'any text for any scene of the long connection' },
    pull({ scenes }, { all: { scene, content } }) {
      scenes.broadcast(String(scene), content as string);
      return { code: 0 };
    },
  },
  angels: {
    uses: {
      '{"name": "红娘云姐", "seconds": 65}':
        'the game in the angel room of a host ends in so many seconds; it begins where there is none',
    },
    pull: to((world, { id }, params) => {
      const room = world.rooms.all('ANGEL').find(({ owner }) => owner === id);
      if (!room) return false;
      (isPlaying(room) ? moveAngels : beginAngels)(world, room, params.int('seconds') * 1000);
    }),
  },
  earn: {
    uses: {
      '{"name": "陈默", "diamonds": 9999, "cards": 1, "minutes": 1}':
        'somebody has more diamonds, or less, down to none, cards for the mic, and some for a free minute on that of private rooms',
    },
    pull: to(({ money, cards }, { id }, params) => {
      const diamonds = params.int('diamonds');
      if (diamonds >= 0) money.earn(id, 'diamond', diamonds, '充值');
      else money.spend(id, 'diamond', Math.min(-diamonds, money.of(id, 'diamond').num), '沙盒');
      cards.addLinkCards(id, 0, params.int('cards'));
      cards.addLinkCards(id, 1, params.int('minutes'));
    }),
  },
  signed: {
    uses: { '{"name": "陈默"}': 'somebody has signed in on seven days in a row' },
    pull: to(({ signIns }, { id }) => signIns.complete(id)),
  },
  prompt: {
    uses: {
      '{"name": "陈默", "kind": "sign"}':
        'the house tells somebody by itself that they can sign in, or with "task" that one is done; a matchmaker of her most important one with "key", or of the "rain" of red envelopes',
    },
    pull: to((world, person, params) => prompt(world, person, params.text('kind'))),
  },
  payout: {
    uses: {
      '{"name": "红娘晓月"}':
        'the withdrawals under way are paid out; with "supervised": 0 nothing is until somebody knows a supervisor, with 1 she does',
    },
    pull: to(({ withdrawals }, { id }, params) => {
      if (!params.has('supervised')) withdrawals.payOut(id);
      else if (params.int('supervised')) withdrawals.unsupervised.delete(id);
      else withdrawals.unsupervised.add(id);
    }),
  },
  card: {
    uses: {
      '{"name": "陈默", "fine": 0}':
        "the staff refuses somebody's marriage card, or publishes it with 1; left alone they publish it after 20 seconds",
    },
    pull: to(({ marriageCards }, { id }, params) => void marriageCards.judge(id, params.int('fine') === 1)),
  },
  club: {
    uses: {
      '{"gid": 3001, "name": "苏念", "state": "out", "members": 5000, "applicants": 20, "talk": 200}':
        'somebody is thrown out of a club, or with "in" joins it; it has as many members, so many want to join it, and so much is said within a minute; "present": flowers, a ready chest or an invitation for somebody',
    },
    pull(world, params) {
      const club = world.clubs.find(({ gid }) => gid === params.int('gid', 3001));
      if (!club) return { found: false };
      if (params.int('members')) crowdClub(world, club, params.int('members'));
      if (params.int('applicants')) askToJoin(world, club, params.int('applicants'));
      if (params.int('talk')) talkInClub(world, club, params.int('talk'));
      const uid = world.named(params.text('name'))?.id;
      const state = params.text('state');
      if (uid && state === 'in') join(world, club, uid);
      if (uid && state === 'out') throwOut(world, club, uid);
      if (uid) presents[params.text('present')]?.(world, club, uid);
      return { found: true, members: club.members.size };
    },
  },
  gifts: {
    uses: {
      '{"count": 300, "offer": 1, "new": 1}':
        'so many gifts are on sale in rooms, with something at a reduced price, and new ones since everybody looked',
    },
    pull({ giftShop }, params) {
      giftShop.count = params.int('count', giftShop.count);
      giftShop.hasOffer = params.int('offer', Number(giftShop.hasOffer)) === 1;
      if (params.int('new')) giftShop.renewed = Math.floor(Date.now() / 1000);
      return giftShop;
    },
  },
  song: {
    uses: {
      '{"name": "红娘桃子", "singer": "唐果", "from": "陈默", "song": "茉莉花", "price": 20}':
        'somebody pays a singer for a song in the room where a host is; the singer comes to the mic',
    },
    pull: to((world, { id }, params) => {
      const room = world.rooms.with(id);
      const [singer, from] = ['singer', 'from'].map((who) => world.named(params.text(who)));
      if (!room || !singer) return false;
      if (seatOf(room, singer.id) === undefined) world.rooms.act(room, singer);
      requestSong(
        world,
        room,
        from?.id ?? singer.id,
        singer.id,
        params.text('song', '随便唱'),
        params.int('price', 10),
      );
    }),
  },
  push: {
    uses: {
      '{"name": "红娘晓月", "seconds": 10}':
        'the room in which somebody is stands before all others for so long; without seconds a supervisor ends that',
    },
    pull: to((world, { id }, params) => {
      const room = world.rooms.with(id);
      if (!room) return false;
      const seconds = params.int('seconds');
      room.hotUntil = seconds && Date.now() + seconds * 1000;
      if (!seconds) tellRoom(world, room, Ctrl.HotCardEnds, { type: 0 });
    }),
  },
  codes: {
    uses: { '': 'the codes of text messages, the newest first' },
    canBeSeen: true,
    pull: ({ texts }) => texts.map(({ phone, code }) => ({ phone: masked(phone), code })).reverse(),
  },
  events: {
    uses: { '': 'the last analytics events, the newest first' },
    canBeSeen: true,
    pull: ({ events }) => events.toReversed(),
  },
  users: {
    uses: { '{"count": 10000}': 'a large answer with people' },
    canBeSeen: true,
    pull(_world, params, call) {
      const list = crowd(Math.min(100_000, params.int('count', 100)));
      return local(call, { dm_error: 0, err_msg: '操作成功', data: { list } });
    },
  },
};
