import { refuse } from '../../refusal';
import { tellChatRoom } from '../../world/chat_rooms';
import { Ctrl, tellRoom } from '../../world/room_messages';
import { adminsOf } from '../../world/room_order';
import { perRoom, type Room } from '../../world/rooms';
import type { World } from '../../world/world';
import type { Answers } from '../answers';
import { personOf, usersOf } from '../people';
import { overseenRoomOf, ownRoomOf, roomOf } from './wanted_room';

const MINUTE = 60_000;

/** Who manages a room, its place in the lists, and the angels' game. */
export const managementAnswers: Answers = {
  'POST /api/play/room/admin/add': (ask) => {
    const room = ownRoomOf(ask);
    adminsOf(room).add(personOf(ask.world, ask.params.int('user_id')).id);
    tellChatRoom(ask.world, room, 'hosts');
  },

  'POST /api/play/room/admin/cancel': (ask) => {
    const room = ownRoomOf(ask);
    adminsOf(room).delete(ask.params.int('user_id'));
    tellChatRoom(ask.world, room, 'hosts');
  },

  'POST /api/play/room/admin/detail': (ask) => {
    if (!adminsOf(roomOf(ask)).has(ask.params.int('user_id'))) throw refuse(1101, 'TA不是管理员');
  },

  'POST /api/play/room/admin/list': (ask) => {
    const room = roomOf(ask);
    return {
      admin_list: usersOf(ask, adminsOf(room), (user_id) => ({ user_id })),
      follow_num: ask.world.roomFollows.of(room.owner).length,
    };
  },

  'POST /api/room/top_room': (ask) => {
    overseenRoomOf(ask).topUntil = Date.now() + ask.params.int('minute') * MINUTE;
  },
  'POST /api/room/cancel_top_room': (ask) => {
    overseenRoomOf(ask).topUntil = 0;
  },
  'POST /api/room/is_top_room': (ask) => {
    const { hotUntil, topUntil } = roomOf(ask);
    const [is_hot_room, is_top] = [hotUntil, topUntil].map((time) => (time > Date.now() ? 1 : 0));
    return { is_top, is_hot_room };
  },

  'POST /api/room/angel/start': (ask) => {
    const room = ownRoomOf(ask);
    if (isPlaying(room)) throw refuse(1201, '天使玩法正在进行中');
    gameOf(room).start = Date.now();
    tellRoom(ask.world, room, Ctrl.AngelsBegin, clockOf(room));
  },

  'POST /api/room/angel/finish': (ask) => {
    const room = ownRoomOf(ask);
    if (!gameOf(room).start) throw refuse(1202, '天使玩法还没有开始');
    const angels = ranking(ask.world, room).filter(({ is_angel }) => is_angel);
    const angel_list = angels.map(({ uid, current_level }) => ({
      user_id: uid,
      user_angel_level: current_level,
      guard_info: { user_id: ask.world.presents.givers(uid, gameOf(room).start)[0]?.uid ?? 0 },
    }));
    gameOf(room).start = 0;
    tellRoom(ask.world, room, Ctrl.AngelsEnd, { angel_list });
  },

  'POST /api/room/angel/info': (ask) => {
    const room = roomOf(ask);
    const [owner, ...guests] = ranking(ask.world, room);
    return { ...clockOf(room), receive_rank_list: guests, owner };
  },
};

const ROUND = 600;
/** In diamonds, for angels of the first and second level. */
const LEVELS = [520, 1314];

const gameOf = perRoom(() => ({ start: 0 }));
const isPlaying = (room: Room) => gameOf(room).start + ROUND * 1000 > Date.now();
const clockOf = (room: Room) => ({ start_time: Math.floor(gameOf(room).start / 1000), count_down_number: ROUND });

/** What everybody on the mic has got since the game began: the host, then the guests by rank. */
function ranking(world: World, room: Room) {
  const entries = [...room.seats.values()].map((uid) => {
    const givers = gameOf(room).start ? world.presents.givers(uid, gameOf(room).start) : [];
    const received_diamond = givers.reduce((sum, { diamond }) => sum + diamond, 0);
    const current_level = LEVELS.filter((diamond) => received_diamond >= diamond).length;
    const { nick, portrait } = world.people.get(uid) ?? {};
    return {
      ...{ uid, nick, portrait, received_diamond, current_level },
      is_angel: current_level ? 1 : 0,
      next_level: Math.min(current_level + 1, LEVELS.length),
      next_level_score: Math.max(0, (LEVELS[current_level] ?? 0) - received_diamond),
    };
  });
  const host = entries.filter(({ uid }) => uid === room.owner);
  const guests = entries
    .filter(({ uid }) => uid !== room.owner)
    .sort((a, b) => b.received_diamond - a.received_diamond);
  return [...host, ...guests].map((entry, rank) => ({ ...entry, rank }));
}
