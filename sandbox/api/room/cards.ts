import { after } from '../../world/after';
import { Ctrl, tellRoom } from '../../world/room_messages';
import type { RoomKind } from '../../world/rooms';
import type { Answers } from '../answers';
import { payRequest } from '../pay_request';
import { personOf } from '../people';
import { ownRoomOf } from './wanted_room';

const CARD_PRICE = 10;
const KINDS: Partial<Record<RoomKind, string>> = { LIVE: '相亲页', PRIVATE: '专属页' };

/** Cards that open a mic, and those that push a room. */
export const cardAnswers: Answers = {
  'POST /api/room/live/buy_link_card': (ask) =>
    payRequest(ask, '上麦卡', CARD_PRICE, () => ask.world.cards.addLinkCards(ask.me.id, 0)),

  'POST /api/room/live/link_card/grant': (ask) =>
    ask.world.cards.grant(ask.me.id, personOf(ask.world, ask.params.int('grant_uid')).id),
  'GET /api/room/live/link_card/num': ({ me, world }) => ({ grant_num: world.cards.grantsLeft(me.id) }),

  'POST /api/room/live/get_link_card': ({ me, world }) => ({
    card_list: ([0, 1] as const).map((link_type) => ({ link_type, num: world.cards.linkCards(me.id, link_type) })),
  }),

  'GET /api/room/hot/card/list': (ask) => {
    const room = ownRoomOf(ask);
    return {
      list: ask.world.cards.hotCards(ask.me.id).map(({ id, kind, duration, expires }) => ({
        id,
        room_type: kind,
        room_type_desc: KINDS[kind],
        duration: duration / 1000,
        receive_show_time: Math.floor(room.startedAt / 1000),
        expire_show_time: Math.floor(expires / 1000),
        source: '平台赠送',
      })),
    };
  },

  'POST /api/room/hot/card/use': (ask) => {
    const { params, world } = ask;
    const room = ownRoomOf(ask);
    world.cards.spendHotCard(room, params.int('hot_card_id'));
    after(room.hotUntil - Date.now(), () => tellRoom(world, room, Ctrl.HotCardEnds, { type: 1 }));
    return { end_time: room.hotUntil };
  },
};
