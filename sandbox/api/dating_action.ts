import { roomRecord } from '../world/records';
import type { Room } from '../world/rooms';
import { type Answers, type Ask, page } from './answers';

/** The lists of the dating hall. Private rooms and chat rooms have tabs of their own. */
export const datingAnswers: Answers = {
  'POST /api/play/index': (ask) => ({
    ...hall(ask, ask.world.rooms.all('LIVE', 'ANGEL', 'VOICE', 'SEVENFRIEND', 'ROOMPLAY').filter(near(ask))),
    banner_data: [],
    dating_cofing: [{ index: 0, title: '推荐' }],
  }),

  'POST /api/dating/tabindex': (ask) => ({ ...hall(ask, ask.world.rooms.all('LIVE')), banner_data: [] }),

  'GET /api/dating/privete_room': (ask) => ({
    ...hall(ask, ask.world.rooms.all('PRIVATE', 'PRIVATEVOICE')),
    banner_data: [],
  }),

  'POST /api/play/seven_room': (ask) => ({
    ...hall(ask, ask.world.rooms.all('SEVENROOM', 'SEVENFRIEND')),
    tab_list: [],
    tab_current: 0,
  }),

  'GET /api/play/chat_room_index': (ask) => hall(ask, ask.world.rooms.all('ROOMCHAT')),

  'GET /api/play/relation_room': ({ me, params, world }) => {
    const met = world.rooms.all('ROOMCHAT').flatMap((room) => {
      const host = world.people.get(room.owner);
      const source = world.follows.mutual(me.id, room.owner) ? 1 : world.follows.has(me.id, room.owner) ? 3 : 4;
      const room_info = { room_id: room.id, live_id: room.liveId, room_type: room.kind, owner: room.owner };
      return host ? [{ portrait: host.portrait, nick: host.nick, source, game_type: room.game, room_info }] : [];
    });
    const { items, hasMore } = page(met, params.int('start'), params.int('size', 20));
    return { follower_list: items, timestamp: Date.now(), has_more: hasMore };
  },
};

function hall({ guest, params, world }: Ask, rooms: Room[]) {
  const { items, hasMore } = page(rooms, params.int('start'), params.int('size', 20));
  return {
    room_list: items.map((room) => roomRecord(world, room, guest)),
    timestamp: Date.now(),
    has_more: hasMore,
  };
}

/** Keeps the rooms whose host lives in the chosen province. */
function near({ params, world }: Ask) {
  const place = params.text('screen_locations');
  const all = !place || place === '不限' || place === '全部';
  return (room: Room) => all || (world.people.get(room.owner)?.location.startsWith(place) ?? false);
}
