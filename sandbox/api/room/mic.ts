import { refuse } from '../../refusal';
import { applicantsOf, queue } from '../../world/applicants';
import { canPay, cardFor, micPrice, payForMic, refundUnusedTurn, ticketsOf } from '../../world/mic';
import { Ctrl, tellRoom } from '../../world/room_messages';
import { guestSeats, type Room, seatOf, streamOf } from '../../world/rooms';
import type { Person } from '../../world/world';
import { type Answers, page } from '../answers';
import { personOf, usersOf } from '../people';
import { managedRoomOf, openRoomOf, roomOf } from './wanted_room';

const RENEWAL = 20;
const wasOnMic = new WeakSet<Person>();

/** The way to a room's mic and off it again. */
export const micAnswers: Answers = {
  'POST /api/room/live/link_apply': (ask) => {
    const { me, params, world } = ask;
    const room = openRoomOf(ask);
    if (isRefused(room, me)) throw refuse(1054, '红娘/月老不可上男女嘉宾麦位');
    if (!canPay(world, room, me, params.int('repub') === 1)) throw refuse(812, '钻石余额不足，请充值');
  },

  'POST /api/room/live/confirm_link': (ask) => {
    const { me, params, world } = ask;
    const room = openRoomOf(ask);
    if (seatOf(room, me.id) === undefined) {
      if (room.kind === 'ROOMCHAT') throw refuse(1010, '请先申请上麦');
      if (guestSeats(room, me.gender).every((seat) => room.seats.has(seat))) throw refuse(1006, '麦位已满，请稍后再试');
      payForMic(world, room, me, params.int('repub') === 1);
      world.rooms.sit(room, me);
    }
    const ticket = ticketsOf(room).get(me.id);
    return {
      stream_id: params.text('stream_id') || streamOf(room, me.id),
      position: seatOf(room, me.id),
      pay_type: ticket === undefined ? 1 : 2,
      link_money: micPrice(room, me),
      link_card: world.cards.linkCards(me.id, cardFor(room)),
      end_time: Math.floor((ticket ?? 0) / 1000),
      link_free: 0,
    };
  },

  /** Can be repeated. "first_link" 1: it was the user's first time on a mic. */
  'POST /api/room/live/end_link': ({ me, params, world }) => {
    const room = world.rooms.get(params.text('room_id'));
    if (!room) return;
    const isFirst = seatOf(room, me.id) !== undefined && !wasOnMic.has(me);
    if (isFirst) wasOnMic.add(me);
    refundUnusedTurn(room, me.id);
    world.rooms.stepDown(room, me.id);
    return { first_link: isFirst ? 1 : 2 };
  },

  /** A guest who came with a card pays to stay. */
  'POST /api/room/live/continue_link': (ask) => {
    const { me, world } = ask;
    const room = roomOf(ask);
    if (!ticketsOf(room).has(me.id)) throw refuse(1008, '本次上麦不限时，无需续费');
    world.money.spend(me.id, 'diamond', RENEWAL, '续麦');
    ticketsOf(room).delete(me.id);
    tellRoom(world, room, Ctrl.MicRenewed, {}, { target: room.owner });
  },

  'POST /api/play/live/player/apply': (ask) => ({ list: usersOf(ask, applicantsOf(roomOf(ask))) }),

  'POST /api/play/live/player/behavior': (ask) => {
    const { me, params, world } = ask;
    const other = params.int('other_uid');
    const uid = other || me.id;
    const isNew = params.text('op') === 'add';
    if (isNew) openRoomOf(ask, uid);
    const room = uid !== me.id ? managedRoomOf(ask) : roomOf(ask);
    queue(world, room, uid, isNew);
    if (isNew) world.manners.serve(room, uid);
  },

  'POST /api/room/invite/record_list': (ask) => {
    const { me, params, world } = ask;
    const start = params.int('timestamp');
    const size = params.int('size', 30);
    const { items, hasMore } = page(world.invitations.to(me.id), start, size);
    const list = items.flatMap(({ from, time }) =>
      usersOf(ask, [from]).map((user) => ({ user, invite_time: Math.floor(time / 1000) })),
    );
    return { list, has_more: hasMore, timestamp: start + size };
  },

  'GET /api/room/live/link_card/user_status': (ask) => {
    const { me, world } = ask;
    const { id } = personOf(ask.world, ask.params.int('user_id'));
    return { granted: world.cards.isGranted(me.id, id) ? 1 : 0, linked: world.rooms.turns.has(id, me.id) ? 1 : 0 };
  },

  'POST /api/room/link/mine/list': (ask) => {
    const { me, params, world } = ask;
    const start = params.int('timestamp');
    const size = params.int('size', 20);
    const guests = world.rooms.turns.of(me.id).filter((uid) => world.people.get(uid)?.gender === params.int('gender'));
    const { items, hasMore } = page(guests, start, size);
    const list = usersOf(ask, items, (uid) => ({
      labels: ['上过麦'],
      last_activity_time: world.people.get(uid)?.last_login_time,
      effect_live_people: 1,
    }));
    return { list, has_more: hasMore, timestamp: start + size };
  },
};

/** Matchmakers can't be guests in rooms for three. */
export const isRefused = (room: Room, { role }: Person) => room.kind === 'LIVE' && role === 1;
