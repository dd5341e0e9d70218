/*
 * Builds the room lists of the dating hall, one for each tab. Each request picks rooms by kind
 * from world.rooms and may order them; hall() then cuts out the page and turns it into records.
 * The main list puts fitting rooms first but hides none. The list of related chat rooms has
 * entries of another shape and therefore does its own paging.
 */
import { hallBanners } from '../banners';
import { isAged } from '../world/person';
import { isIn } from '../world/places';
import { roomRecord } from '../world/records';
import { isPushed, type Room, type RoomKind } from '../world/rooms';
import type { World } from '../world/world';
import { type Answers, type Ask, page } from './answers';

const TAGS = ['推荐', '同城', '热聊'];
/**
 * The position of a row is both the tab's id and the "room_type" that clients send, so reordering
 * the rows changes what a request means. The first row is the fallback.
 */
const SEVENS: [label: string, ...kinds: RoomKind[]][] = [
  ['全部', 'SEVENROOM', 'SEVENFRIEND'],
  ['交友', 'SEVENFRIEND'],
  ['专属', 'SEVENROOM'],
];

/** The lists of the dating hall. Private rooms and chat rooms have tabs of their own. */
export const datingAnswers: Answers = {
  'POST /api/play/index': (ask) => {
    const rooms = ask.world.rooms.all('LIVE', 'ANGEL', 'VOICE', 'SEVENFRIEND', 'ROOMPLAY');
    const isWanted = hostedIn(ask.world, ask.params.text('screen_locations'));
    const isOfAge = someAged(ask.world, ask.params.text('screen_ages'));
    // The weights rank the three tests strictly: a pushed room has at least 4, while one that only
    // fits in age and place reaches 2 + 1 = 3. Age in turn outweighs place.
    const merit = (room: Room) => 4 * Number(isPushed(room)) + 2 * Number(isOfAge(room)) + Number(isWanted(room));
    // The copy keeps the array from rooms.all() in its order. The sort is stable, so rooms of
    // equal merit stay as they were.
    const wantedFirst = [...rooms].sort((a, b) => merit(b) - merit(a));
    return {
      ...hall(ask, wantedFirst),
      banner_data: hallBanners(Boolean(ask.user?.role)),
      dating_cofing: TAGS.map((title, index) => ({ index, title })),
    };
  },

  'GET /api/dating/privete_room': (ask) => ({
    ...hall(ask, ask.world.rooms.all('PRIVATE', 'PRIVATEVOICE')),
    banner_data: [],
  }),

  /** Where there is no room of the wanted kind, all are shown. */
  'POST /api/play/seven_room': (ask) => {
    // The pattern skips the label and passes on the row's remaining entries as kinds.
    const roomsOf = ([, ...kinds]: (typeof SEVENS)[number]) => ask.world.rooms.all(...kinds);
    const wanted = ask.params.int('room_type');
    // A number without a row falls back to 0, and so does a row without rooms. If 2 is asked for
    // and no SEVENROOM is open, the first tab's rooms are shown and "tab_current" says 0.
    const current = SEVENS[wanted] && roomsOf(SEVENS[wanted]).length ? wanted : 0;
    return {
      ...hall(ask, SEVENS[current] ? roomsOf(SEVENS[current]) : []),
      tab_list: SEVENS.map(([label], id) => ({ id, label })),
      tab_current: current,
    };
  },

  'GET /api/play/chat_room_index': (ask) => hall(ask, ask.world.rooms.all('ROOMCHAT')),

  'GET /api/play/relation_room': ({ me, params, world }) => {
    const others = world.rooms.all('ROOMCHAT').filter(({ owner }) => owner !== me.id);
    const met = others.flatMap((room) => {
      const host = world.people.get(room.owner);
      // Mutual follows are tested first, as they also satisfy the second test. 1 is mutual, 3
      // means that only the user follows, and 4 covers the rest, hosts who follow the user
      // one-sidedly included.
      const source = world.follows.mutual(me.id, room.owner) ? 1 : world.follows.has(me.id, room.owner) ? 3 : 4;
      const room_info = { room_id: room.id, live_id: room.liveId, room_type: room.kind, owner: room.owner };
      return host ? [{ portrait: host.portrait, nick: host.nick, source, game_type: room.game, room_info }] : [];
    });
    // Paging comes after rooms without a known host were dropped, so "start" counts only entries
    // that can be shown.
    const { items, hasMore } = page(met, params.int('start'), params.int('size', 20));
    return { follower_list: items, timestamp: Date.now(), has_more: hasMore };
  },
};

/**
 * "start" counts rooms in the order given, so the caller has to sort before calling. "user" is
 * passed on as it is and may be missing.
 */
function hall({ params, user, world }: Ask, rooms: Room[]) {
  const { items, hasMore } = page(rooms, params.int('start'), params.int('size', 20));
  return {
    room_list: items.map((room) => roomRecord(world, room, user)),
    timestamp: Date.now(),
    has_more: hasMore,
  };
}

/**
 * Takes the place first and the room later, so the filter is read once per request and the test
 * runs on each room. A host without a record is tested with an empty location. someAged() is built
 * the same way, but looks at the guests and leaves the owner out.
 */
const hostedIn = (world: World, place: string) => (room: Room) =>
  isIn(place, world.people.get(room.owner)?.location ?? '');

/** Whether one of the guests on the mic has a wanted age. */
const someAged = (world: World, ages: string) => (room: Room) =>
  [...room.seats.values()].some((uid) => uid !== room.owner && isAged(ages, world.people.get(uid)?.age ?? 0));
