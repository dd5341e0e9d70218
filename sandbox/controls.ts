import type { ConversationType } from '#/platform/im/types';
import { addressed } from './address';
import { loginOf, masked } from './api/login_action';
import { Params } from './api/params';
import { controlPage } from './control_page';
import { Answer, type Call, type Server } from './server';
import { beginAngels, isPlaying, moveAngels } from './world/angel_games';
import { askToJoin, crowdClub, presents, talkInClub, throwOut } from './world/club_rooms';
import { join } from './world/clubs';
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
      // GET changes nothing: any web site can make a browser send one.
      if (call.method !== 'POST' && !canBeSeen) return new Answer('POST', undefined, 405);
      return pull(world, read(call), call);
    });
}

const read = ({ body, query }: Call) => new Params(body.length ? JSON.parse(String(body)) : Object.fromEntries(query));

const local = ({ headers }: Call, answer: object) =>
  new Answer(addressed(JSON.stringify(answer), headers.host), 'application/json');

interface Lever {
  /** Examples of what can be sent, with their effects, for the page at /sandbox/. */
  uses: Record<string, string>;
  pull(world: World, params: Params, call: Call): unknown;
  /** Whether GET is answered, too. */
  canBeSeen?: boolean;
}

/** Acts on the person with this "name". The answer tells whether there is one, and something to do. */
const onPerson =
  (act: (world: World, person: Person, params: Params) => unknown): Lever['pull'] =>
  (world, params) => {
    const person = world.named(params.text('name'));
    return { found: !!person && act(world, person, params) !== false };
  };

const NEW_USER = 2;

/** By their names below /sandbox/. */
const levers: Record<string, Lever> = {
  login: {
    uses: {
      '{"name": "苏念"}':
        'a login (user, session, rc_token). A new name makes a new user, with "gender" and "role" if given. "new": 1: without a profile. "today": 1: registered today',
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
    uses: { '{"name": "苏念"}': 'ends the sessions of this user: the next request is answered with 604' },
    pull: onPerson((world, { id }) => world.logOut(id)),
  },
  account: {
    uses: {
      '{"name": "苏念", "state": "closed"}':
        '"closed" closes an account, "banned" locks it, "restricted" forbids opening rooms, "certified" certifies the name; without a state all is lifted. "days": 1: registered a day ago',
    },
    pull: onPerson((world, person, params) => {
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
        'an entry of the remote configuration, which apps get with their next request',
      '{"key": "pop_window", "jump_url": "quelvar://…"}': 'the announcement of the home page',
      '{"key": "promoter"}': 'makes all users promoters',
    },
    canBeSeen: true,
    pull(world, { all: entry }, { method }) {
      if (method === 'POST') world.config.set(String(entry.key), entry);
      return [...world.config.values()];
    },
  },
  fail: {
    uses: {
      '{"path": "/api/gift/send/tousers", "code": 303, "delay": 2000, "times": 1}':
        'a request fails. "isDone": it is done all the same. "data" comes with the code, "body" replaces the answer. A path that ends in "/" means all below it',
      '{"service": "im", "action": "cut"}':
        'cuts the connections of "im", "conn" or "stream", for "stream" also "cutPeers", of all users or one "user". DELETE ends all failures',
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
        'sends any message: type 1 private, 3 group, 4 room, 6 system',
    },
    pull({ messages }, { all }) {
      const { type = 1, target, from = 0, objectName, content = {} } = all;
      messages.say(type as ConversationType, String(target), Number(from), String(objectName), content as object);
      return { code: 0 };
    },
  },
  broadcast: {
    uses: { '{"scene": "global", "content": "…"}': 'sends any text to a scene of the long connection' },
    pull({ scenes }, { all: { scene, content } }) {
      scenes.broadcast(String(scene), content as string);
      return { code: 0 };
    },
  },
  angels: {
    uses: {
      '{"name": "红娘云姐", "seconds": 65}':
        "the game in a host's angel room ends in so many seconds. If there is none, it begins",
    },
    pull: onPerson((world, { id }, params) => {
      const room = world.rooms.all('ANGEL').find(({ owner }) => owner === id);
      if (!room) return false;
      (isPlaying(room) ? moveAngels : beginAngels)(world, room, params.int('seconds') * 1000);
    }),
  },
  earn: {
    uses: {
      '{"name": "陈默", "diamonds": 9999, "cards": 1, "minutes": 1}':
        'gives a user diamonds, or takes them if negative, cards for the mic, and cards for a free minute on the mic of private rooms',
    },
    pull: onPerson(({ money, cards }, { id }, params) => {
      const diamonds = params.int('diamonds');
      if (diamonds >= 0) money.earn(id, 'diamond', diamonds, '充值');
      else money.spend(id, 'diamond', Math.min(-diamonds, money.of(id, 'diamond').num), '沙盒');
      cards.addLinkCards(id, 0, params.int('cards'));
      cards.addLinkCards(id, 1, params.int('minutes'));
    }),
  },
  signed: {
    uses: { '{"name": "陈默"}': 'as if the user had signed in on seven days in a row' },
    pull: onPerson(({ signIns }, { id }) => signIns.complete(id)),
  },
  prompt: {
    uses: {
      '{"name": "陈默", "kind": "sign"}':
        'sends a prompt: "sign" to sign in, "task" for a finished task, and for matchmakers "key" for the main task or "rain" for the rain of red envelopes',
    },
    pull: onPerson((world, person, params) => prompt(world, person, params.text('kind'))),
  },
  payout: {
    uses: {
      '{"name": "红娘晓月"}':
        'pays out the withdrawals under way. "supervised": 0: the user needs a supervisor to withdraw, 1: she has one',
    },
    pull: onPerson(({ withdrawals }, { id }, params) => {
      if (!params.has('supervised')) withdrawals.payOut(id);
      else if (params.int('supervised')) withdrawals.unsupervised.delete(id);
      else withdrawals.unsupervised.add(id);
    }),
  },
  card: {
    uses: {
      '{"name": "陈默", "fine": 0}':
        'refuses a marriage card in review, or publishes it with 1. Without this it is published after 20 seconds',
    },
    pull: onPerson(({ marriageCards }, { id }, params) => void marriageCards.judge(id, params.int('fine') === 1)),
  },
  club: {
    uses: {
      '{"gid": 3001, "name": "苏念", "state": "out", "members": 5000, "applicants": 20, "talk": 200}':
        'removes a user from a club, or with "in" adds one. "members", "applicants": so many; "talk": messages within a minute; "present": "flowers", "chest" or "invitation" for the user',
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
        'the number of gifts on sale in rooms. "offer": one is reduced, "new": new ones have come',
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
        'a user pays a singer for a song in the room of a host. The singer comes to the mic',
    },
    pull: onPerson((world, { id }, params) => {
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
        'the room of a user leads the lists for so long. Without seconds that ends',
    },
    pull: onPerson((world, { id }, params) => {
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
};
