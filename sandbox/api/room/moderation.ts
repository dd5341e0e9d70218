/*
 * Lets those who keep order in a room kick, mute and pardon people, and tells what terms people
 * are under. All but one of the requests resolve their room through managedRoomOf first, so
 * anybody else is refused before something changes; the exception lets users ask about themselves.
 * The terms are kept with the room and used in milliseconds here, and go out in seconds. A mute is
 * also handed to the message service, so setting or lifting one takes both calls.
 */
import { Kind } from '../../im/messages';
import { refuse } from '../../refusal';
import { removeFromRoom } from '../../world/remove_from_room';
import { type Ban, ban, banned, isManager, pardon, type Term, termOf } from '../../world/room_order';
import type { Room } from '../../world/rooms';
import type { Person } from '../../world/world';
import { type Answers, type Ask, page } from '../answers';
import { personOf } from '../people';
import { managedRoomOf, roomOf } from './wanted_room';

const MINUTE = 60_000;

/** Keeping order in a room. */
export const moderationAnswers: Answers = {
  'POST /api/room/kick_user': kickOut,
  'POST /api/play/room/kick_user': kickOut,

  'POST /api/room/chat_forbid': (ask) => {
    const room = managedRoomOf(ask);
    const { id } = personToModerate(ask, room);
    // The room's record and the silence get the same length: 10 minutes are 600000 ms in both.
    const ms = ask.params.int('minute') * MINUTE;
    ban(room, 'mute', id, ms);
    ask.world.messages.silence(Kind.Room, room.id, id, ms);
  },

  'POST /api/room/chat_rollback': (ask) => {
    const room = managedRoomOf(ask);
    const { id } = personOf(ask.world, ask.params.int('touid'));
    pardon(room, 'mute', id);
    // A length of 0 ends the silence; pardon alone changes only what the room has on record.
    ask.world.messages.silence(Kind.Room, room.id, id, 0);
  },

  'POST /api/room/harassment/state': (ask) => ({
    state: stateOf(ask, managedRoomOf(ask), personOf(ask.world, ask.params.int('to_uid')).id),
  }),
  'POST /api/room/harassment/user_limit/state': (ask) => ({ state: stateOf(ask, roomOf(ask), ask.me.id) }),

  'POST /api/room/harassment/list': (ask) => {
    const { params, world } = ask;
    const start = params.int('last_id');
    const size = params.int('page_size', 20);
    const { items, hasMore } = page(banned(managedRoomOf(ask), kindOf(params.text('type'))), start, size);
    const list = items.map(([id, term]) => {
      const { nick, portrait } = world.people.get(id) ?? {};
      return { id, nick, portrait, ...inSeconds(term) };
    });
    // "last_id" is a position in the list and not a user's id: start 20 with 20 items gives 40,
    // where the next request goes on.
    return { list, has_more: hasMore, last_id: start + items.length };
  },

  /** Only kick-outs are lifted this way. */
  'POST /api/room/harassment/operation': (ask) => {
    pardon(managedRoomOf(ask), 'kick', personOf(ask.world, ask.params.int('to_uid')).id);
  },
};

function kickOut(ask: Ask) {
  const room = managedRoomOf(ask);
  const person = personToModerate(ask, room);
  // "duration" counts hours, so 1 becomes 3600000 ms.
  const { end } = ban(room, 'kick', person.id, ask.params.int('duration') * 60 * MINUTE);
  removeFromRoom(ask.world, room, person, end);
}

/** Refuses for the host, and for managers unless the host asks. */
export function personToModerate({ me, params, world }: Ask, room: Room, uid = params.int('touid')): Person {
  const person = personOf(world, uid);
  if (person.id === room.owner) throw refuse(403, '不能对房主这样做');
  if (me.id !== room.owner && isManager(room, person.id)) throw refuse(403, '不能对管理员这样做');
  return person;
}

/**
 * Anything but "kick", an empty text included, counts as a mute.
 */
const kindOf = (text: string): Ban => (text === 'kick' ? 'kick' : 'mute');

/**
 * Answers for several types at once, under the names that were asked for: "mute,kick" gives an
 * object with both keys.
 */
const stateOf = ({ params }: Ask, room: Room, uid: number) =>
  Object.fromEntries(
    params
      .text('type')
      .split(',')
      .map((type) => [type, inSeconds(termOf(room, kindOf(type), uid))]),
  );

/**
 * Without a term all three values are 0. Each is rounded down by itself: 1900 to 3000 ms gives
 * start 1, end 3 and duration 1.
 */
function inSeconds({ start, end }: Term = { start: 0, end: 0 }) {
  const [start_time, end_time] = [start, end].map((time) => Math.floor(time / 1000));
  return { duration: Math.floor((end - start) / 1000), start_time, end_time };
}
