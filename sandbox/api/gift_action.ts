/*
 * Lists gifts, sends them and ranks people by them. The ways of sending share their steps: checks
 * come first, then diamonds or backpack items are turned into presents through `world.presents`,
 * and ties between giver and receivers are updated by `befriend`. For song requests `songPayment`
 * is called before the gifts are given, and the function it returns is called afterwards with the
 * price. Rankings are computed anew on each request from what `world.presents` has recorded, then
 * `ranked` turns ids and diamonds into user records. Times of rankings are in seconds.
 */
import { settings } from '#/config/settings';
import { saleBubble } from '../gift_pictures';
import { Kind } from '../im/messages';
import { refuse } from '../refusal';
import { befriend } from '../world/close_friends';
import { type Gift, giftOf, gifts } from '../world/gifts';
import { liveRankOf } from '../world/live_ranks';
import { baseRecord } from '../world/records';
import { Ctrl, tellRoom } from '../world/room_messages';
import { stopOfWheel, TURN, WHEEL } from '../world/wheel';
import { wishesOf } from '../world/wishes';
import type { Person, World } from '../world/world';
import { type Answers, type Ask, beside, page } from './answers';
import { songPayment } from './live_room_request_music_action';
import { md5 } from './signature';
import { checkHeard } from './user/messages';

/** The gift wall for song requests: its gifts cost at least the singer's price. */
const FOR_SONGS = 18;
const [IN_CLUB, BETWEEN_TWO] = [3, 4];
/** Gifts out of the backpack have this "gift_type", or in auctions this "gift_source". */
const BACKPACK = { type: 5, source: 1 };

export const giftAnswers: Answers = {
  'POST /api/gift/list/v2': async ({ params, world: { giftShop } }) => ({
    quick: gifts.all.find(({ name }) => name === '玫瑰'),
    gift_list: giftShop.list(params.int('birth_gift') === 1),
    vip_gift: gifts.vip,
    scrawl_gift: gifts.drawn,
    noble_gift: gifts.noble,
    red_dot_status: params.int('last_request_time') < giftShop.renewed ? 1 : 0,
    bubble_msg: giftShop.hasOffer ? await saleBubble() : {},
  }),

  'POST /api/gift/get_gift_wall': ({ params }) => {
    // The price works in opposite directions: with 100, the wall for songs shows gifts from 100
    // up, the other walls those up to 100. With 0 the other walls show all prices. Boxes appear
    // only if need_treasure is exactly true.
    const bound = params.int('gift_price');
    const hasBoxes = params.all.need_treasure === true;
    const fitting = (wall: number) =>
      gifts.all.filter(
        ({ price, lucky_gift }) =>
          (hasBoxes || !lucky_gift) && (wall === FOR_SONGS ? price >= bound : !bound || price <= bound),
      );
    return { wall_map: Object.fromEntries(params.ids('wall_ids').map((id) => [id, fitting(id)])) };
  },
  'POST /api/gift/active_gift_list': () => ({ gift_list: gifts.birthday }),
  'POST /api/gift/get/gifts': ({ params }) => ({ gifts: params.ids('gift_ids').flatMap((id) => giftOf(id) ?? []) }),

  'POST /api/user/active/pack/list': ({ me, world: { backpacks } }) => ({
    gift: {
      data: backpacks.of(me.id).map(({ gift, num, until }) => ({ ...gift, active_gift_num: num, gift_expire: until })),
      bag_red_dot_status: backpacks.hasNew(me.id) ? 1 : 0,
    },
  }),
  'GET /api/gift/del/bag_red_dot': ({ me, world }) => void world.backpacks.look(me.id),

  'POST /api/gift/send': (ask) => {
    // Comes before sending, because a gift that has been given isn't taken back here when its
    // message turns out to be refused.
    checkChat(ask);
    send(ask, [ask.params.int('to_user_id')], wantedGift(ask));
  },

  'POST /api/gift/send/tousers': (ask) => {
    const receivers = ask.params.ids('to_user_ids');
    const gift = wantedGift(ask);
    // Prepared before the gifts go out but called only after, so when sending is refused the
    // payment for the song is not reached.
    const payForSong = songPayment(ask, receivers);
    send(ask, receivers, gift);
    payForSong(gift.price);
    return beside(
      { stat: 0 },
      receivers.map((touid) => ({ touid, stat: 0 })),
    );
  },

  'POST /api/gift/send/scrawl_gift': (ask) => {
    const receivers = ask.params.ids('to_user_ids');
    // Has to be called here, as giveDrawing doesn't check the proof itself; for ordinary gifts
    // `send` does.
    checkProof(ask);
    const payForSong = songPayment(ask, receivers);
    payForSong(giveDrawing(ask, receivers));
    return beside(
      { stat: 0 },
      receivers.map((touid) => ({ touid, stat: 0 })),
    );
  },

  'POST /api/user/active/turntable': (ask) => {
    checkChat(ask);
    const receivers = ask.params.ids('to_user_ids');
    const payForSong = songPayment(ask, receivers);
    const opened = openBoxes(ask, receivers);
    // The song is paid with the sum of what came out of the boxes, not with the price of the box.
    payForSong(opened.reduce((sum, { price }) => sum + price, 0));
    return beside({ send_stat: 0, send_data: [] }, opened);
  },

  'POST /api/gift/rank/detail': ({ params, world }) => {
    const person = world.people.get(params.int('target_uid'));
    // Made up from the id, so the same person keeps the same numbers: id 10 gives a gap of 520 - 1
    // * 40 = 480 and rank 10 % 12 + 1 = 11. The gap lies between 200 and 520, and an unknown
    // person counts as id 0.
    const gap = 520 - ((person?.id ?? 0) % 9) * 40;
    return {
      current_weekly_gift_rank: person?.last_weekly_gift_rank,
      current_daily_gift_rank: {
        receive_rank: ((person?.id ?? 0) % 12) + 1,
        receive_last_gap: gap,
        receive_list_type: 2,
      },
    };
  },

  'POST /api/user/activity/wish/list': ({ params, world }) => ({ wish_list: wishesOf(world, params.int('uid')) }),

  'POST /api/gift/user/live_billboard': ({ params, world }) => {
    const { total, guards } = liveRankOf(world, world.rooms.live(params.text('live_id')), params.int('uid'));
    const { items, hasMore } = page(guards, params.int('start'), params.int('size', 15));
    return beside({ has_more: hasMore, total_diamond: total }, items);
  },
  'GET /api/gift/weekly/all_receive_rank': ({ world }) => {
    const got = ({ id }: Person) => world.presents.givers(id).reduce((sum, { diamond }) => sum + diamond, 0);
    const best = bestOf(world, 1, got);
    const list = ranked(world, best.slice(0, 20));
    // The coming Monday at midnight. The reply starts the week seven days before it and ends it
    // one second earlier, so that two weeks don't overlap.
    const end_time = endOf('week');
    return {
      list,
      begin_time: end_time - 7 * DAY,
      end_time: end_time - 1,
      level_one: list.slice(6, 12),
      level_two: list.slice(3, 6),
      level_three: list.slice(0, 3),
    };
  },

  'GET /api/user/activity/private/consume/list': ({ params, world }) => {
    const end_time = endOf(params.text('time_type') === 'day' ? 'day' : 'week');
    // Collected once into a map, so that rating each person is a lookup and not another pass over
    // all givers. Those who gave nothing rate 0.
    const spent = new Map(world.presents.givers().map(({ uid, diamond }) => [uid, diamond]));
    const best = bestOf(world, 2, ({ id }) => spent.get(id) ?? 0).slice(0, 10);
    return { end_time, list: best.map(({ uid }) => ({ uid, thumb: world.people.get(uid)?.portrait })) };
  },

  /** Turns the wheel of a web page. */
  'POST /api/gift/wheel': ({ me, world }) => {
    const at = stopOfWheel();
    const gift = WHEEL[at] as Gift;
    // Paying comes before the gift is put into the backpack, so if the payment throws, nothing has
    // been won. The position in `at` is what the page needs to stop its wheel at the same gift.
    world.money.spend(me.id, 'diamond', TURN, '甜蜜转盘');
    world.backpacks.put(me.id, gift, 1);
    return { at, name: gift.name };
  },

  'POST /api/gift/user/list': ({ params, world }) =>
    world.presents.received(params.int('user_id')).map(({ gift, num }) => ({ ...gift, num })),

  /** The first three stand apart from the others. */
  'POST /api/gift/user/guard/list': ({ params, world }) => {
    const guards = ranked(world, world.presents.givers(params.int('user_id'))).map((guard) =>
      isHiddenGuard(world.people.get(guard.uid)) ? { ...guard, nick: '', portrait: '', is_secret: 1 } : guard,
    );
    return { guard: guards.slice(0, 3), list: guards.slice(3) };
  },
};

const isHiddenGuard = (person?: Person) => (person?.hide_info as { hide_guard?: number })?.hide_guard === 1;

/**
 * People with 0 diamonds stay in, so a ranking can be filled up with them. The spread makes a new
 * array, and the sort doesn't touch the world's people.
 */
const bestOf = (world: World, gender: 1 | 2, merit: (person: Person) => number) =>
  [...world.people.values()]
    .filter((person) => person.gender === gender)
    .map((person) => ({ uid: person.id, diamond: merit(person) }))
    .sort((a, b) => b.diamond - a.diamond);

/**
 * A day in seconds, to fit what endOf returns.
 */
const DAY = 86_400;

/** When a ranking begins anew, in seconds: at midnight, or on Monday. */
function endOf(period: 'day' | 'week'): number {
  const end = new Date();
  // Hour 24 rolls over to the next midnight in local time, so from here on the date is tomorrow's.
  end.setHours(24, 0, 0, 0);
  // Works from tomorrow's weekday: on a Wednesday `end` is Thursday, day 4, and (8 - 4) % 7 adds 4
  // days up to Monday. On a Sunday `end` is already Monday, and the remainder makes 7 into 0
  // instead of skipping a week.
  if (period === 'week') end.setDate(end.getDate() + ((8 - end.getDay()) % 7));
  return end.getTime() / 1000;
}

/** The records of users in rankings of gifts. */
const ranked = (world: World, people: { uid: number; diamond: number }[]) =>
  people.flatMap(({ uid, diamond }) => {
    // Ids without a person yield an empty array and drop out, so the result can be shorter than
    // the input.
    const person = world.people.get(uid);
    return person ? [{ ...baseRecord(world, person), uid: person.id, diamond, is_angel_guard: 0 }] : [];
  });

export function wantedGift({ params }: Ask): Gift {
  const gift = giftOf(params.int('gift_id'));
  if (!gift) throw refuse(1102, '礼物已下架');
  return gift;
}

/** Where a chat is to show the gift, its message has to arrive. */
function checkChat(ask: Ask) {
  const scene = ask.params.int('scene_type');
  if (scene === IN_CLUB) checkHeard(ask, Kind.Group, ask.params.int('group_id'));
  // A gift in a club passes both checks, one for the group and one for the receiver. The receiver
  // is read from "to_user_ids" when "to_user_id" is absent or 0.
  if (scene === IN_CLUB || scene === BETWEEN_TWO)
    checkHeard(ask, Kind.Private, ask.params.int('to_user_id') || ask.params.int('to_user_ids'));
}

function send(ask: Ask, to: number[], gift: Gift) {
  // Must stay before `give`, which checks no proof itself and would already have handed the gifts
  // over.
  checkProof(ask);
  give(ask, to, gift);
}

/** Gifts out of the backpack cost nothing. */
export function give({ me, params, world }: Ask, to: number[], gift: Gift, num = 1) {
  const isHeld = params.int('gift_type') === BACKPACK.type || params.int('gift_source') === BACKPACK.source;
  // Every receiver gets `num` pieces, so 2 each for 3 receivers take 6 out of the backpack. They
  // are taken out before they are given.
  if (isHeld) world.backpacks.take(me.id, gift.id, params.int('gift_expire'), num * to.length);
  world.presents.give(me.id, to, gift, num, isHeld);
  for (const uid of to) befriend(world, me.id, uid, gift);
}

/** Returns the price of the drawing. */
export function giveDrawing({ me, params, world }: Ask, to: number[]): number {
  // Something other than an array becomes an empty list, which is then refused as a wrong
  // parameter.
  const list = params.all.gift_list;
  const parts = (Array.isArray(list) ? list : []).map(({ gift_id, gift_num }: Record<string, unknown>) => {
    // Compared strictly, so an id sent as text doesn't match a numeric one. Only gifts meant for
    // drawings are found.
    const gift = gifts.drawn.find(({ id }) => id === gift_id);
    if (!gift) throw refuse(1102, '礼物已下架');
    return { gift, num: Number(gift_num) };
  });
  // A missing or unreadable number becomes NaN, which is not above 0 and so is refused too. All
  // parts are checked before the drawing is given, so a bad one leaves nothing half done.
  if (!parts.length || !parts.every(({ num }) => num > 0)) throw refuse(400, '参数错误：gift_list');
  world.presents.giveDrawing(me.id, to, parts);
  for (const { gift } of parts) for (const uid of to) befriend(world, me.id, uid, gift);
  // The price of one drawing, whatever the number of receivers: 3 gifts at 10 and 2 at 5 make 40.
  return parts.reduce((sum, { gift, num }) => sum + gift.price * num, 0);
}

/** The sender pays for the boxes, and each receiver gets what is in one of them. The room is told what it was. */
export function openBoxes({ me, params, world }: Ask, to: number[]) {
  const category = params.text('category');
  const box = gifts.all.find(({ lucky_gift, lucky_category }) => lucky_gift && lucky_category === category);
  if (!box) throw refuse(1102, '礼物已下架');
  const room = world.rooms.live(params.text('broadcast_id'));
  // Whether the lamp is lit is read before light() is called below, so this opening doesn't profit
  // from the light it causes itself.
  const opened = world.presents.open(me.id, to, box, world.burstLamps.isLit ? 2 : 1);
  if (room) world.burstLamps.light();
  return opened.map(({ gift, uid }) => {
    const extra = { user_id: me.id, recipient_id: uid, gift: JSON.stringify(gift), category };
    // One message per receiver, as each box may hold something else. Without a live room the boxes
    // are opened all the same, only nobody is told.
    if (room) tellRoom(world, room, Ctrl.TreasureBox, extra);
    return { ...gift, uid };
  });
}

/** Gifts cost money, so their requests carry a check of their own. */
export function checkProof({ session, params }: Ask) {
  // The list of receivers is used when there is one, otherwise the single receiver, in both cases
  // as the raw text of the request. The sender has to join the same parts in this order with
  // nothing between them, or the hash differs and the request is refused.
  const receivers = params.text('to_user_ids') || params.text('to_user_id');
  const proof = session + receivers + params.int('anchor_id') + params.int('time_check') + settings.http.giftSalt;
  if (params.text('md5_str') !== md5(proof)) throw refuse(403, '校验失败');
}
