/*
 * Answers the requests that list, check and change whom a user has blocked. Blocking by name, from
 * the host's own room or as a room's moderator goes through block(), so the follows end whichever
 * way was taken. The two room requests look up their room first, then block, then remove the
 * person, so a failed lookup leaves blocks and follows untouched.
 */
import { removeFromRoom } from '../world/remove_from_room';
import { ban } from '../world/room_order';
import type { Person } from '../world/world';
import { type Answers, type Ask, page } from './answers';
import { personOf } from './people';
import { personToModerate } from './room/moderation';
import { managedRoomOf, ownRoomOf } from './room/wanted_room';

const DAY = 86_400_000;

export const blackAnswers: Answers = {
  /** "last_id" is the time of the page's last entry, so that unblocking a user shifts no page. */
  'POST /api/user/relation/black_list': ({ me, params, world }) => {
    const timeOf = (uid: number) => world.blocks.time(me.id, uid);
    // A "last_id" of 0 sets no limit and so gives the first page. After a page that ended at time
    // 500, only blocks older than 500 remain, which is why page() starts at 0 each time. This
    // relies on by() listing the newest block first.
    const before = params.int('last_id') || Number.POSITIVE_INFINITY;
    const older = world.blocks.by(me.id).filter((uid) => timeOf(uid) < before);
    const { items, hasMore } = page(older, 0, params.int('page_size', 20));
    // Users without a record are dropped, so a page may hold fewer entries than asked for. The
    // cursor below is taken from "items", not "list", and so still moves past them.
    const list = items.flatMap((uid) => {
      const { id, nick, portrait } = world.people.get(uid) ?? {};
      return id ? [{ id, nick, portrait }] : [];
    });
    return { list, has_more: hasMore, last_id: timeOf(items.at(-1) ?? 0) };
  },

  'POST /api/user/relation/black_state': ({ me, params, world }) => ({
    state: { black: world.blocks.has(me.id, params.int('to_uid')) ? 1 : 0 },
  }),

  'POST /api/user/relation/black_operation': (ask) => {
    const { me, params, world } = ask;
    // Any "op" other than "add" unblocks. "source" matters only then: non-zero clears the entry in
    // oldBlocks instead of the one in blocks.
    if (params.text('op') === 'add') block(ask);
    else (params.int('source') ? world.oldBlocks : world.blocks).set(me.id, params.int('to_uid'), false);
  },

  /** "is_send" 1: the person is in the host's room, and is removed from it. */
  'POST /api/room/live/black': (ask) => {
    const room = ask.params.int('is_send') ? ownRoomOf(ask) : undefined;
    const person = block(ask);
    if (room) removeFromRoom(ask.world, room, person, Date.now() + DAY);
  },

  'POST /api/play/room/harassment/operation': (ask) => {
    const room = managedRoomOf(ask);
    // The result is not used: the call counts for what it throws, which has to come before block()
    // changes anything.
    personToModerate(ask, room, ask.params.int('to_uid'));
    const person = block(ask);
    // The argument is evaluated first, so the ban is already in place, and its end known, when the
    // person is removed.
    removeFromRoom(ask.world, room, person, ban(room, 'kick', person.id, DAY).end);
  },
};

/** Blocking ends the follows in both directions. */
function block({ me, params, world }: Ask): Person {
  const person = personOf(world, params.int('to_uid'));
  world.blocks.set(me.id, person.id);
  world.follows.set(me.id, person.id, false);
  world.follows.set(person.id, me.id, false);
  return person;
}
