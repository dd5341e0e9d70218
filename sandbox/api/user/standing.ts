/*
 * Answers what a user's rank brings them: level details, decorations, and the gift that close
 * friends are offered. Decorations are put together in two steps: decorationsOf picks the entrance
 * by nobility or membership and merges it with what dressOf derives from level and role. The
 * chosen gift is kept by id in world.closeFriendGifts, and the route that sets it accepts only ids
 * from the shared list.
 */
import { refuse } from '../../refusal';
import { closeFriendGiftOf, closeFriendGifts } from '../../world/close_friends';
import { published } from '../../world/effects';
import type { Person } from '../../world/world';
import { type Answers, always } from '../answers';
import { personOf } from '../people';

export const standingAnswers: Answers = {
  'GET /api/user/level/detail': ({ me }) => {
    // The label is taken out so that it goes to the app under the name level_icon alone. One
    // unlock comes with every five levels: level 23 gives 4.
    const { level_label, ...level } = me.level_info;
    return { ...level, level_icon: level_label, unlock_num: Math.floor(level.level / 5) };
  },

  'POST /api/user/profile/matchmaker/search': ({ me }) => ({ hn_stage: me.role ? 3 : 0 }),

  'GET /api/user/activity/partin_sign_task': ({ me, world }) => {
    world.signIns.members.add(me.id);
  },

  'GET /api/user/activity/resource_get': ({ me, params, world }) => {
    const uid = params.int('other_uid');
    // The scene asked for becomes the key of the answer. Without other_uid, or with 0, the
    // decorations are the user's own.
    return { [params.text('scene')]: decorationsOf(uid ? personOf(world, uid) : me) };
  },

  /** The followers of a user are that user's group. */
  'GET /api/user/relation/is_group': ({ me, params, world }) =>
    params.ids('ids').map((uid) => ({ uid, is_group: world.follows.has(me.id, uid) ? 1 : 0 })),

  'GET /api/gift/close_friend/list': always(
    closeFriendGifts.map(({ id, price, name, icon }) => ({ id, price, name, icon })),
  ),

  'GET /api/user/relation/get_close_friend_gift': ({ me, params, world }) => {
    // If there is no gift, the fields are undefined rather than the destructuring failing.
    const { id, price, name, icon } = closeFriendGiftOf(world, params.int('other_uid') || me.id) ?? {};
    return { id, price, name, icon };
  },

  'POST /api/user/relation/set_close_friend_gift': ({ me, params, world }) => {
    const gift = closeFriendGifts.find(({ id }) => id === params.int('gift_id'));
    if (!gift) throw refuse(1102, '礼物已下架');
    world.closeFriendGifts.set(me.id, gift.id);
  },
};

/** Of the border, and of the ground on which the words have to be read. */
const PINK = { bright: [0xffff9fc3, 0xffff3f74], dark: [0xff6e2148, 0xff8a2a4c] };
const GOLD = { bright: [0xffffc46b, 0xffff8550], dark: [0xff57344a, 0xff6b4338] };

/** How nobles and the highest members come into a room. */
const ENTRANCES = { noble: published('enter-noble.svga'), svip: published('enter-vip.svga') };
/** From a marquis on they come by car. */
const [CAR, MARQUIS] = [published('enter-car.svga'), 8];

/**
 * Spreading undefined or false adds nothing, so a person below level 20 with neither nobility nor
 * an active svip gets an empty object. A noble of rank 8 gets both the entrance and the car.
 */
function decorationsOf(person: Person) {
  const noble = person.noble_info?.noble ?? 0; // newcomers have none
  // Nobility goes before membership: a noble who is also svip enters as a noble, and there is
  // never more than one effect.
  const entrance = noble ? ENTRANCES.noble : person.vip_info.svip.status === 1 ? ENTRANCES.svip : undefined;
  return { ...dressOf(person), ...(entrance && { effect: [entrance] }), ...(noble >= MARQUIS && { luxury: [CAR] }) };
}

/** Long-standing users wear a tag and a bubble of their own. */
function dressOf({ level_info: { level }, role }: Person) {
  // Levels up to 19 give undefined, which decorationsOf spreads as nothing.
  if (level < 20) return;
  const { bright, dark } = role ? PINK : GOLD;
  // One stop for each of the two colours in a PINK or GOLD pair, so the lists have to stay equally
  // long.
  const stops = [0, 1];
  const borders = { outer_border_colors: bright, inner_border_colors: dark };
  return {
    tag: [{ type: 1, text: role ? '金牌红娘' : '心动嘉宾', bg_colors: bright, bg_stops: stops }],
    bubble: [{ bubble_detail: { type: 0, ...borders, outer_border_stops: stops, inner_border_stops: stops } }],
  };
}
