import { refuse } from '../refusal';
import { roomRecord, userRecord } from '../world/records';
import { type Room, type RoomKind, seatOf, streamOf } from '../world/rooms';
import type { Person, World } from '../world/world';
import { type Answers, page } from './answers';
import type { Params } from './params';

export const roomAnswers: Answers = {
  'POST /api/room/create_room': ({ me, params, world }) => {
    const kind = params.text('room_type') as RoomKind;
    const name = params.text('room_name') || `${me.nick}的房间`;
    const room = world.rooms.open(me.id, kind, { name, game: params.text('game_type') });
    return { room: entered(world, room, me) };
  },

  'POST /api/room/join_room': ({ me, params, world }) => {
    const room = roomOf(params, world);
    world.rooms.enter(room, me.id);
    return entered(world, room, me);
  },

  'POST /api/room/leave_room': ({ me, world }) => {
    if (world.rooms.with(me.id)?.owner !== me.id) world.rooms.leave(me.id);
  },

  'POST /api/room/close_room': ({ me, params, world }) => {
    const room = roomOf(params, world);
    if (room.owner !== me.id) throw refuse(403, '只有房主可以关闭房间');
    world.rooms.close(room.id);
  },

  'POST /api/room/liveinfo': ({ guest, params, world }) => roomRecord(world, roomOf(params, world), guest),
  'POST /api/room/base_info': ({ guest, params, world }) => roomRecord(world, roomOf(params, world), guest),

  'POST /api/room/edit_room': ({ me, params, world }) => {
    const room = roomOf(params, world);
    if (room.owner !== me.id) throw refuse(403, '只有房主可以修改房间');
    room.name = params.text('room_name', room.name);
    room.notice = params.text('notice', room.notice);
  },

  'POST /api/room/audience_list': ({ guest, params, world }) => {
    const listeners = people(world, roomOf(params, world).audience);
    const { items } = page(listeners, params.int('start'), params.int('size', 30));
    return { users: items.map((person) => userRecord(world, person, guest)) };
  },

  'POST /api/room/live/user_state': ({ params, world }) =>
    Object.fromEntries(
      people(world, params.ids('uid')).flatMap((person) => {
        const live = userRecord(world, person).liveinfo;
        return live ? [[person.id, live]] : [];
      }),
    ),

  'POST /api/room/live/confirm_link': ({ me, params, world }) => {
    const room = roomOf(params, world);
    const seat = seatOf(room, me.id) ?? world.rooms.sit(room, me);
    if (seat === undefined) throw refuse(1006, '麦位已满，请稍后再试');
    return { stream_id: params.text('stream_id') || streamOf(room, me.id), position: seat, pay_type: 1 };
  },

  'POST /api/room/live/end_link': ({ me, params, world }) => {
    const room = roomOf(params, world);
    if (room.owner !== me.id) world.rooms.enter(room, me.id);
  },

  'GET /api/room/live/agreement_status': () => ({ status: 1 }),

  'GET /api/room/room_exist': ({ me, params, world }) => {
    const room = world.rooms.all(params.text('room_type') as RoomKind).find(({ owner }) => owner === me.id);
    return room
      ? { exist: true, room_id: room.id, live_id: room.liveId, room_type: room.kind, owner: room.owner }
      : { exist: false };
  },

  'GET /api/room/free_private_time': () => ({ num: 1 }),
};

function roomOf(params: Params, world: World): Room {
  const room = world.rooms.get(params.text('room_id'));
  if (!room) throw refuse(1001, '直播已结束，去看看别的房间吧');
  return room;
}

/** The room as somebody gets it who has just come in. */
function entered(world: World, room: Room, me: Person) {
  return {
    ...roomRecord(world, room, me),
    audience: {
      num: room.audience.size,
      users: people(world, room.audience).map((person) => userRecord(world, person, me)),
    },
    is_follow: world.follows.has(me.id, room.owner),
    is_send_invitation: 0,
    action_token: `${room.id}.${me.id}`,
  };
}

const people = (world: World, ids: Iterable<number>) => [...ids].flatMap((id) => world.people.get(id) ?? []);
