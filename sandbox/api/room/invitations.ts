import { refuse } from '../../refusal';
import { tellUser } from '../../world/private_messages';
import { isShutOut } from '../../world/room_order';
import { perRoom, type Room, type RoomKind, seatOf } from '../../world/rooms';
import type { Person, World } from '../../world/world';
import { type Answers, type Ask, beside, page } from '../answers';
import { usersOf } from '../people';
import { isRefused } from './mic';
import { ownRoomOf } from './wanted_room';

/** Positions of the private control messages that invite, by the room's kind. */
const INVITES: Partial<Record<RoomKind, number>> = {
  LIVE: 0,
  PRIVATE: 1,
  SEVENROOM: 9,
  SEVENFRIEND: 9,
  VOICE: 14,
  ANGEL: 17,
  PRIVATEVOICE: 23,
};
/** After so many refusals in a row, men are offered a membership. */
const TIRED = 3;

/** By gender; 0 is on. */
const switchesOf = perRoom(() => ({ male_switch: 0, female_switch: 0 }));

export const invitationAnswers: Answers = {
  'POST /api/room/invite/submit': (ask) => {
    const { me, params, world } = ask;
    const room = ownRoomOf(ask);
    const wanted = params.ids('uids').flatMap((uid) => world.people.get(uid) ?? []);
    if (wanted.length && wanted.every((person) => isRefused(room, person)))
      throw refuse(1054, '红娘/月老不可上嘉宾麦位');
    if (wanted.length > world.invitations.left(me.id)) throw refuse(1055, '邀请额度已用完，请等待恢复后再发送邀请');
    const extra = { invite_source: params.text('source'), ...params.map('extra') };
    for (const person of wanted) if (!isRefused(room, person)) invite(world, room, person, extra);
    return { invite_cool: Object.fromEntries(wanted.map(({ id }) => [id, world.invitations.coolsUntil(id)])) };
  },

  /** Invites a random user who is in no room, one who has the app open if possible. */
  'POST /api/room/invite/auto': (ask) => {
    const { params, world } = ask;
    const room = ownRoomOf(ask);
    const free = world.guests.filter(
      ({ id, gender }) => gender === params.int('gender') && !world.rooms.with(id) && !world.invitations.coolsUntil(id),
    );
    const awake = free.filter(({ id }) => world.messages.isHere(id));
    const chosen = awake.length ? awake : free;
    const person = chosen[Math.floor(Math.random() * chosen.length)];
    if (person) invite(world, room, person, { source: 'auto', invite_source: 'auto', from_bot: 1 });
  },

  'POST /api/room/invite/switch/set': (ask) => {
    const { params } = ask;
    Object.assign(switchesOf(ownRoomOf(ask)), {
      male_switch: params.int('male_switch'),
      female_switch: params.int('female_switch'),
    });
  },
  'POST /api/room/invite/switch/query': (ask) => switchesOf(ownRoomOf(ask)),

  'POST /api/room/invite/pop_sync': ({ me, params, world }) => {
    const refusals = world.invitations.settle(params.int('inviter'), me.id, params.int('action'));
    return { buy_vip: me.gender === 2 && !me.vip_info.vip.status && refusals >= TIRED ? 1 : 0 };
  },

  'POST /api/room/invite/reject/report': ({ me, params, world }) => {
    world.invitations.silence(me.id, params.int('close_time'));
  },
  'POST /api/room/invite/reject/info': ({ me, world }) => {
    const { since, minutes } = world.invitations.silenceOf(me.id);
    return { reject_time: Math.floor(since / 1000), close_time: minutes, default_close: 0 };
  },

  'POST /api/room/invite/recommend_list': (ask) => {
    const { me, params, world } = ask;
    const gender = params.int('type');
    const strangers = world.guests.filter((person) => !gender || person.gender === gender).map(({ id }) => id);
    const { users, has_more } = candidates(ask, strangers, params.int('start'));
    const { limit } = world.invitations;
    return beside(
      { time: Date.now() },
      { users, has_more, surplus_amount: world.invitations.left(me.id), upper_limit: limit },
    );
  },

  'POST /api/room/invite/fans_list': (ask) => {
    const { me, params, world } = ask;
    const number = params.int('page');
    const fans = candidates(ask, world.follows.of(me.id), number * params.int('size', 100));
    return { ...fans, page: number + 1, key_level: params.int('key_level') };
  },

  'POST /api/room/invite/link_mine_list': (ask) => {
    const { me, params, world } = ask;
    const gender = params.int('gender');
    const start = params.int('timestamp');
    const guests = world.rooms.turns.of(me.id).filter((uid) => !gender || world.people.get(uid)?.gender === gender);
    const found = candidates(ask, guests, start);
    return { ...found, timestamp: start + params.int('size', 100), key_level: params.int('key_level') };
  },

  'POST /api/room/invite/friend_list': (ask) => {
    const { me, params, world } = ask;
    const start = params.int('start');
    const friends = world.follows.by(me.id).filter((uid) => world.follows.mutual(me.id, uid));
    const next = { start: start + params.int('size', 100), timestamp: Date.now(), key_level: params.int('key_level') };
    return { ...candidates(ask, friends, start), ...next };
  },

  /** Apprentices: former guests on the host's mic, who may become matchmakers. State 0 free, 1 on a mic. */
  'POST /api/user/matchmaker/free_link_list': (ask) => {
    const { me, params, world } = ask;
    const [state, number] = [params.int('state'), params.int('page')];
    const apprentices = world.rooms.turns.of(me.id).filter((uid) => state > 1 || isOnMic(world, uid) === (state === 1));
    return { ...candidates(ask, apprentices, number * params.int('size', 100)), page: number + 1 };
  },
};

const isOnMic = ({ rooms }: World, uid: number) => {
  const room = rooms.with(uid);
  return room !== undefined && seatOf(room, uid) !== undefined;
};

function candidates(ask: Ask, uids: number[], start: number) {
  const { me, params, world } = ask;
  const others = uids.filter((uid) => uid !== me.id);
  const { items, hasMore } = page(others, start, params.int('size', 100));
  const users = usersOf(ask, items, (uid) => ({ labels: [], invite_cool_deadline: world.invitations.coolsUntil(uid) }));
  return { users, has_more: hasMore };
}

/** Sends nothing to users who have paused invitations, are banned from the room, or have blocked the host. */
function invite(world: World, room: Room, to: Person, extra: object) {
  const ctrl = INVITES[room.kind];
  if (ctrl === undefined) throw refuse(1056, '该直播间不支持邀请');
  if (world.invitations.isSilent(to.id) || isShutOut(world, room, to.id) || world.blocks.has(to.id, room.owner)) return;
  world.invitations.send(room.owner, to.id, room);
  world.manners.invite(room, to.id);
  const about = {
    room_id: room.id,
    live_id: room.liveId,
    room_type: room.kind,
    room_name: room.name,
    request_time: Date.now(),
    ...guestOf(world, room, 1, 'female'),
    ...guestOf(world, room, 2, 'male'),
  };
  tellUser(world, to.id, ctrl, { ...about, ...extra }, room.owner);
}

/** A guest on the mic, as the invitation shows them. */
function guestOf(world: World, room: Room, seat: number, gender: string) {
  const guest = world.people.get(room.seats.get(seat) ?? 0);
  if (!guest || room.kind !== 'LIVE') return {};
  const { id, nick: name, age, portrait: avatar, location } = guest;
  const facts = Object.entries({ id, name, age, avatar, location });
  return Object.fromEntries(facts.map(([key, value]) => [`${gender}_guest_${key}`, value]));
}
