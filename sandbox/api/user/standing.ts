import { refuse } from '../../refusal';
import { giftOf, gifts } from '../../world/gifts';
import type { Person } from '../../world/world';
import { type Answers, nothing } from '../answers';
import { personOf } from '../people';

const OPTIONS = gifts.all.filter(({ price }) => price >= 52 && price <= 1314);

export const standingAnswers: Answers = {
  'GET /api/user/level/detail': ({ me }) => {
    const { level_label, ...level } = me.level_info;
    return { ...level, level_icon: level_label, unlock_num: Math.floor(level.level / 5) };
  },

  'POST /api/user/profile/matchmaker/search': ({ me }) => ({ hn_stage: me.role ? 3 : 0 }),

  'GET /api/user/activity/partin_sign_task': ({ me, world }) => {
    world.signIns.members.add(me.id);
  },

  'GET /api/user/activity/resource_get': ({ me, params, world }) => {
    const uid = params.int('other_uid');
    return { [params.text('scene')]: decorationsOf(uid ? personOf(world, uid) : me) };
  },

  /** Following somebody makes one of his group. */
  'GET /api/user/relation/is_group': ({ me, params, world }) =>
    params.ids('ids').map((uid) => ({ uid, is_group: world.follows.has(me.id, uid) ? 1 : 0 })),

  'GET /api/gift/close_friend/list': nothing(OPTIONS.map(({ id, price, name, icon }) => ({ id, price, name, icon }))),

  'GET /api/user/relation/get_close_friend_gift': ({ me, params, world }) => {
    const { id, price, name, icon } = giftOf(world.closeFriendGifts.get(params.int('other_uid') || me.id) ?? 0) ?? {};
    return { id, price, name, icon };
  },

  'POST /api/user/relation/set_close_friend_gift': ({ me, params, world }) => {
    const gift = OPTIONS.find(({ id }) => id === params.int('gift_id'));
    if (!gift) throw refuse(1102, '礼物已下架');
    world.closeFriendGifts.set(me.id, gift.id);
  },
};

const PINK = [0xffff7eb3, 0xffff3f74];
const GOLD = [0xffffe29f, 0xffffa99f];

/** Long-standing users wear a tag and a bubble of their own. */
function decorationsOf({ level_info: { level }, role }: Person) {
  if (level < 20) return;
  const colours = role ? PINK : GOLD;
  return {
    tag: [{ type: 1, text: role ? '金牌红娘' : '心动嘉宾', bg_colors: colours, bg_stops: [0, 1] }],
    bubble: [{ bubble_detail: { type: 0, outer_border_colors: colours, outer_border_stops: [0, 1] } }],
  };
}
