import { refuse } from '../../refusal';
import { angelInfo, beginAngels, endAngels, isPlaying } from '../../world/angel_games';
import { tellChatRoom } from '../../world/karaoke_rooms';
import { adminsOf } from '../../world/room_order';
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
    beginAngels(ask.world, room);
  },
  'POST /api/room/angel/finish': (ask) => {
    const room = ownRoomOf(ask);
    if (!isPlaying(room)) throw refuse(1202, '天使玩法还没有开始');
    endAngels(ask.world, room);
  },
  'POST /api/room/angel/info': (ask) => angelInfo(ask.world, roomOf(ask)),
};
