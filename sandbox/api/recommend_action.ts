import { type Answers, type Ask, page } from './answers';
import { usersOf } from './people';

export const recommendAnswers: Answers = {
  /** Rooms to go to next, those with most people on the mic first. */
  'POST /api/room/user/recommend': (ask) => {
    const { params, world } = ask;
    const rooms = world.rooms
      .all('LIVE', 'SEVENFRIEND', 'VOICE', 'ANGEL')
      .filter(({ id }) => id !== params.text('room_id'));
    rooms.sort((a, b) => b.seats.size - a.seats.size);
    const list = rooms
      .slice(0, 12)
      .flatMap(({ id, owner, seats }) =>
        usersOf(ask, [owner]).map((user) => ({ owner, tag: seats.size > 1 ? '相亲中' : '等你来', user, token: id })),
      );
    return { list, stranger_list: params.int('source') ? [] : strangersTo(ask), banner_data: [], show_min_size: 3 };
  },

  /** People to talk to who are there right now. "total_recommend" are known already. */
  'POST /api/user/recommend/company': (ask) => {
    const { me, params, world } = ask;
    const others = world.guests.filter(
      ({ id, gender, alinestatus }) => gender !== me.gender && alinestatus === 0 && !world.blocks.has(me.id, id),
    );
    const { items, hasMore } = page(others, params.int('total_recommend'), params.int('size', 10));
    const ids = items.map(({ id }) => id);
    return { list: usersOf(ask, ids), hasmore: hasMore === 1 };
  },
};

/** Guests on the mics of others whom the user doesn't follow yet. */
function strangersTo(ask: Ask) {
  const { me, world } = ask;
  const guests = world.rooms
    .all('LIVE', 'SEVENFRIEND')
    .flatMap(({ owner, seats }) => [...seats.values()].filter((uid) => uid !== owner));
  const strangers = guests.filter(
    (uid) => world.people.get(uid)?.gender !== me.gender && !world.follows.has(me.id, uid),
  );
  return usersOf(ask, strangers.slice(0, 8)).map((user) => ({ owner: 0, tag: '', user, token: '' }));
}
