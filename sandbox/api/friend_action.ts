import type { Bonds } from '../world/bonds';
import { relationLevel, userRecord } from '../world/records';
import { type Answers, type Ask, page } from './answers';

export const friendAnswers: Answers = {
  'POST /api/user/relation/like': ({ me, params, world }) => {
    world.likes.set(me.id, params.int('to_uid'));
  },

  'POST /api/user/relation/batch_like': ({ me, params, world }) => {
    for (const uid of params.ids('to_uids')) world.likes.set(me.id, uid);
  },

  'POST /api/user/relation/is_friends': ({ me, params, world }) =>
    Object.fromEntries(params.ids('friend_uids').map((uid) => [uid, world.follows.mutual(me.id, uid)])),

  'POST /api/user/relation/un_friend': ({ me, params, world }) => {
    world.follows.set(me.id, params.int('to_uid'), false);
  },

  'POST /api/user/relation/get_friend_list': (ask) => {
    const friends = friendsOf(ask);
    const { items } = page(friends, ask.params.int('start'), ask.params.int('count', 20));
    return {
      users: users(ask, items),
      total: friends.length,
      timestamp: Date.now(),
      upper_limit: 300,
      need_open_vip: 0,
    };
  },

  /** Type 1 whom I follow, 2 who follows me, 3 friends. */
  'POST /api/user/relation/get_follow_list': (ask) => {
    const { me, params, world } = ask;
    const type = params.int('relation_type', 1);
    const wanted = type === 3 ? friendsOf(ask) : type === 2 ? world.follows.of(me.id) : world.follows.by(me.id);
    const { items, hasMore } = page(wanted, params.int('start'), params.int('size', 20));
    return { list: users(ask, items), has_more: hasMore, total: wanted.length };
  },

  'POST /api/user/relation/check_follow_list': ({ me, params, world }) => ({
    list: params.ids('other_id').map((uid) => ({ uid, flag: world.follows.has(uid, me.id) ? 1 : 0 })),
  }),

  'POST /api/user/relation/relation_level': ({ me, params, world }) => ({
    relation_map: Object.fromEntries(params.ids('to_uids').map((uid) => [uid, relationLevel(world, me.id, uid)])),
  }),

  'POST /api/user/relation/familiar_friends': (ask) => ({ users: users(ask, friendsOf(ask)) }),

  'POST /api/user/relation/get/visitor/record': (ask) => {
    const { me, params, world } = ask;
    const visitors = world.visits.of(me.id);
    const { items, hasMore } = page(visitors, params.int('start'), params.int('size', 20));
    return {
      user: users(ask, items, (uid) => ({ visitor_time: world.visits.time(uid, me.id) })),
      has_more: hasMore,
      timestamp: Date.now(),
      default_portrait: me.default_portrait,
      total: visitors.length,
      hide_more: 0,
      comparison_group: 'A',
      today: visitors.filter((uid) => Date.now() - world.visits.time(uid, me.id) < 86_400_000).length,
      new: 0,
    };
  },

  'POST /api/user/relation/push/visitor/batch_record': ({ me, params, world }) => {
    for (const uid of params.ids('to_uids')) world.visits.set(me.id, uid);
  },

  'POST /api/user/message/hide_list': (ask) => {
    const { me, params, world } = ask;
    const { items, hasMore } = page(world.likes.of(me.id), params.int('start'), params.int('size', 20));
    const list = users(ask, items, (uid) => ({ like_time: inSeconds(world.likes.time(uid, me.id)) }));
    return { list, has_more: hasMore, timestamp: Date.now() };
  },

  'POST /api/user/relation/new/num': (ask) => {
    const visitors = newest(ask, ask.world.visits);
    const admirers = newest(ask, ask.world.likes);
    const followers = newest(ask, ask.world.follows);
    return {
      visitor_num: visitors.total,
      visitor_short_num: visitors.total,
      visitor_long_num: visitors.total,
      new_visitor_list: visitors.users,
      new_visitor_time_stamp: visitors.time,
      like_me_num: admirers.total,
      like_me_total: admirers.total,
      new_like_me_list: admirers.users,
      new_like_me_time_stamp: admirers.time,
      follow_me_num: followers.total,
      follow_me_total: followers.total,
      new_follow_me_list: followers.users,
      new_follow_me_time_stamp: followers.time,
    };
  },

  /** Following: the server keeps a followed person's followers as their group. */
  'POST /api/user/relation/operate_group': ({ me, params, world }) => {
    world.follows.set(me.id, params.int('owner'), params.text('op_type') === 'add');
  },
};

/** Who did it last to the person that asks, and when, in seconds. */
function newest(ask: Ask, bonds: Bonds) {
  const ids = bonds.of(ask.me.id);
  return { total: ids.length, users: users(ask, ids.slice(0, 3)), time: inSeconds(bonds.time(ids[0] ?? 0, ask.me.id)) };
}

const friendsOf = ({ me, world }: Ask) => world.follows.by(me.id).filter((uid) => world.follows.mutual(me.id, uid));

function users({ me, world }: Ask, ids: number[], more: (uid: number) => object = () => ({})) {
  return ids.flatMap((uid) => {
    const person = world.people.get(uid);
    return person ? [{ ...userRecord(world, person, me), ...more(uid) }] : [];
  });
}

const inSeconds = (ms: number) => Math.floor(ms / 1000);
