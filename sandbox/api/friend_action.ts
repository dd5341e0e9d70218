/*
 * Answers requests about relations between users: likes, follows, close friends and visits. Each
 * of these is a directed bond kept in `world`, where `by` lists whom a user has chosen and `of`
 * lists who has chosen the user; friends are two who follow each other. What counts as new is not
 * stored but worked out, by comparing the time of a bond with the user's last look at a named list
 * in `world.looks`. Handlers that both report news and store a look must therefore do the
 * reporting first. Lists of ids are paged before `usersOf` turns them into records.
 */
import { refuse } from '../refusal';
import type { Bonds } from '../world/bonds';
import { tellFriends, unfriend } from '../world/close_friends';
import { dayOf, isCertified } from '../world/person';
import { baseRecord, relationLevel } from '../world/records';
import type { Person, World } from '../world/world';
import { type Answers, type Ask, page } from './answers';
import { personOf, usersOf } from './people';

const DAY = 86_400_000;
/** Likes a day without a portrait, and without a certified name. */
const LIKES = { stranger: 3, member: 30 };

export const friendAnswers: Answers = {
  'POST /api/user/relation/like': ({ me, params, world }) => {
    const { id } = personOf(world, params.int('to_uid'));
    if (world.likes.has(me.id, id)) throw refuse(1006, '你已经喜欢过TA了');
    // A truthy "no_count" skips the daily limits, but not the refusal of a repeated like above.
    if (!params.all.no_count) checkLikes(me, world);
    world.likes.set(me.id, id);
  },

  'POST /api/user/relation/batch_like': ({ me, params, world }) => {
    // Unlike the single like, this neither refuses repeats nor checks the daily limits.
    for (const uid of params.ids('to_uids')) world.likes.set(me.id, personOf(world, uid).id);
  },

  /** "Holding hands": accepting (status 2) makes the two friends. */
  'POST /api/user/activity/verify_hand': ({ me, params, world }) => {
    const { id } = personOf(world, params.int('to_uid'));
    if (params.int('status') !== 2) return;
    // Friendship isn't stored as such: it is two follows, one each way, so both have to be set.
    // With other statuses the handler has returned by now and nothing changes.
    world.follows.set(me.id, id);
    world.follows.set(id, me.id);
  },

  'POST /api/user/relation/is_friends': ({ me, params, world }) =>
    Object.fromEntries(
      params
        .ids('friend_uids')
        .map((uid) => [uid, world.follows.mutual(me.id, uid) || world.closeFriends.has(me.id, uid)]),
    ),

  'POST /api/user/relation/un_friend': ({ me, params, world }) => unfriend(world, me.id, params.int('to_uid')),

  /** Close friends. */
  'POST /api/user/relation/get_friend_list': (ask) => {
    const { me, params, world } = ask;
    const friends = world.closeFriends.by(me.id);
    const { items } = page(friends, params.int('start'), params.int('count', 20));
    // Either kind of membership is enough. It doubles the limit on close friends from 300 to 600.
    const isVip = [me.vip_info.vip, me.vip_info.svip].some(({ status }) => status === 1);
    return {
      users: usersOf(ask, items, (uid) => markOf(ask, world.closeFriends, 'close_friend', uid)),
      total: friends.length,
      timestamp: Date.now(),
      upper_limit: isVip ? 2 * MOST_FRIENDS : MOST_FRIENDS,
      need_open_vip: isVip ? 0 : 1,
    };
  },

  /** Type 1: followed by the user, 2: followers, 3: friends. */
  'POST /api/user/relation/get_follow_list': (ask) => {
    const { me, params, world } = ask;
    const type = params.int('relation_type', 1);
    // Any type other than 2 or 3 gives the followed users, as does a missing one through the
    // default of 1.
    const wanted = type === 3 ? friendsOf(ask) : type === 2 ? world.follows.of(me.id) : world.follows.by(me.id);
    const { items, hasMore } = page(wanted, params.int('start'), params.int('size', 20));
    const list = usersOf(ask, items, (uid) => ({
      ...markOf(ask, world.follows, type === 3 ? 'friend' : 'fans', uid),
      intro: world.people.get(uid)?.friend_voice,
    }));
    // Resets the "followers" news that relation/new/num reports. The marks in this list go by
    // "fans" instead, which flush_address_book_notice moves, so they stay after this look.
    if (type === 2) world.looks.look(me.id, 'followers');
    return { list, hasmore: hasMore === 1, total: wanted.length };
  },

  'POST /api/user/relation/check_follow_list': ({ me, params, world }) => ({
    list: params.ids('other_id').map((uid) => ({ uid, flag: world.follows.has(uid, me.id) ? 1 : 0 })),
  }),

  'POST /api/user/relation/relation_level': ({ me, params, world }) => ({
    relation_map: Object.fromEntries(params.ids('to_uids').map((uid) => [uid, relationLevel(world, me.id, uid)])),
  }),

  /** Followed users who are in a room now. */
  'POST /api/user/relation/familiar_friends': (ask) => {
    const { me, world } = ask;
    // The records have to be built before filtering, because whether someone is in a room is read
    // from the record's liveinfo.
    return { users: usersOf(ask, world.follows.by(me.id)).filter(({ liveinfo }) => isLive(liveinfo)) };
  },

  'GET /api/user/relation/address_book': (ask) => {
    const { me, world } = ask;
    const friends = friendsOf(ask).length;
    return {
      friend: friends,
      follow: world.follows.by(me.id).length,
      fans: world.follows.of(me.id).length,
      group: world.clubs.filter(({ members }) => members.has(me.id)).length,
      close_friend: world.closeFriends.by(me.id).length,
    };
  },

  /** What has come to the lists since they were last looked at. */
  'POST /api/user/relation/address_book_notice': (ask) => {
    const { closeFriends, follows } = ask.world;
    const friends = friendsOf(ask);
    const newFans = newOnes(ask, follows, 'fans');
    // The "friend" news starts from new followers and keeps those whom the user follows too. What
    // counts is when the other's follow came, so following back an old follower adds nothing here.
    // Follows and groups report 0.
    return {
      friend: newOnes(ask, follows, 'friend').filter((uid) => friends.includes(uid)).length,
      follow: 0,
      fans: newFans.length,
      group: 0,
      close_friend: newOnes(ask, closeFriends, 'close_friend').length,
    };
  },

  'POST /api/user/relation/flush_address_book_notice': ({ me, params, world }) => {
    // Only the lists named in the request are marked as looked at, so the others keep their news.
    for (const list of ['friend', 'fans', 'close_friend']) if (params.has(list)) world.looks.look(me.id, list);
  },

  /** Sort 1 by the time, 2 by the number of visits, 3 those of the same city first. */
  'POST /api/user/relation/get/visitor/record': (ask) => {
    const { me, params, world } = ask;
    const all = world.visits.of(me.id);
    const times = (uid: number) => world.visits.times(uid, me.id);
    const isNear = (uid: number) => world.people.get(uid)?.location === me.location;
    // The sort looks up a number for each visitor and puts the higher first; isNear gives 1 or 0.
    // Sort 1 and unknown values find no entry and rate everyone 0, and since sorting is stable,
    // the order of the visits is kept.
    const orders: Record<number, (uid: number) => number> = { 2: times, 3: (uid) => Number(isNear(uid)) };
    const order = orders[params.int('sort')] ?? (() => 0);
    const sorted = [...all].sort((a, b) => order(b) - order(a));
    const isToday = (uid: number) => dayOf(world.visits.time(uid, me.id)) === dayOf();
    // Counted before the look below is stored, otherwise no visitor would be new any more. It
    // takes those new since the last look who also came today.
    const newToday = newOnes(ask, world.visits, 'visitors').filter(isToday).length;
    world.looks.look(me.id, 'visitors');
    return {
      ...visitPage(ask, sorted, (uid) => [uid, me.id]),
      default_portrait: me.default_portrait,
      total: all.length,
      hide_more: 0,
      comparison_group: 'A',
      today: all.filter(isToday).length,
      repeat: all.filter((uid) => times(uid) > 1).length,
      same_city: all.filter(isNear).length,
      new: newToday,
    };
  },

  'POST /api/user/relation/get/my_visited/record': (ask) =>
    visitPage(ask, ask.world.visits.by(ask.me.id), (uid) => [ask.me.id, uid]),

  'POST /api/user/relation/push/visitor/batch_record': ({ me, params, world }) => {
    // Records visits made by this user to each of the given persons, the direction that
    // my_visited/record lists.
    for (const uid of params.ids('to_uids')) world.visits.set(me.id, uid);
  },

  /** Timestamp -1 only counts, without looking. */
  'POST /api/user/message/hide_list': (ask) => {
    const { me, params, world } = ask;
    const hidden = world.likes.of(me.id).filter((uid) => isHidden(world, me.id, uid));
    const { items, hasMore } = page(hidden, params.int('start'), params.int('size', 20));
    const unread = newOnes(ask, world.likes, 'likes').filter((uid) => hidden.includes(uid)).length;
    // Stored only after the unread were counted. A request with timestamp -1 gets the same numbers
    // but leaves the likes unread.
    if (params.int('timestamp') >= 0) world.looks.look(me.id, 'likes');
    const likeTime = (uid: number) => inSeconds(world.likes.time(uid, me.id));
    return {
      list: usersOf(ask, items, (uid) => ({ like_time: likeTime(uid) })),
      has_more: hasMore,
      timestamp: Date.now(),
      un_read_tot: unread,
      tot: hidden.length,
      new_timestamp: likeTime(hidden[0] ?? 0),
    };
  },

  'POST /api/user/relation/new/num': (ask) => {
    const visitors = newest(ask, ask.world.visits, 'visitors');
    const admirers = newest(ask, ask.world.likes, 'likes');
    const followers = newest(ask, ask.world.follows, 'followers');
    // Nothing is marked as looked at here, so the same news is reported again until the lists
    // themselves are opened.
    return {
      visitor_num: visitors.fresh,
      visitor_short_num: visitors.total,
      visitor_long_num: visitors.total,
      new_visitor_list: visitors.users,
      new_visitor_time_stamp: visitors.time,
      like_me_num: admirers.fresh,
      like_me_total: admirers.total,
      new_like_me_list: admirers.users,
      new_like_me_time_stamp: admirers.time,
      follow_me_num: followers.fresh,
      follow_me_total: followers.total,
      new_follow_me_list: followers.users,
      new_follow_me_time_stamp: followers.time,
    };
  },

  /** Following: the server keeps a followed person's followers as their group. */
  'POST /api/user/relation/operate_group': ({ me, params, world }) => {
    const { id } = personOf(world, params.int('owner'));
    // Anything but "add" ends the follow. A block or a missing portrait hinders only following, so
    // that one can still unfollow; oneself is refused in both cases.
    const follows = params.text('op_type') === 'add';
    if (id === me.id) throw refuse(1004, '不能关注自己');
    if (follows && world.blocks.has(id, me.id)) throw refuse(1003, '对方设置了权限，暂时无法关注');
    if (follows && me.default_portrait) throw refuse(900, '上传头像才可以关注哦~');
    world.follows.set(me.id, id, follows);
    // Runs after the follow was set, when the other already follows the user: this is the moment
    // at which the two become friends.
    if (follows && world.follows.has(id, me.id)) tellFriends(world, me.id, id);
  },

  'GET /api/user/relation/all_group_users': ({ params, world }) => {
    const fans = world.follows.of(params.int('id'));
    // Pages are numbered from 1, so page 3 starts at row 40.
    const { items } = page(fans, (params.int('page', 1) - 1) * FANS, FANS);
    const users = items.flatMap((uid) => world.people.get(uid) ?? []).map((person) => baseRecord(world, person));
    // In the reply "page" is the number of pages, not the current one: 41 followers make 3, and
    // none still make 1. total_num counts ids, including those for which no person was found.
    return { users, total_num: fans.length, page: Math.max(1, Math.ceil(fans.length / FANS)) };
  },
};

/**
 * Constants declared below the answers work because the handlers read them only when a request
 * comes, after the whole module has run.
 */
const FANS = 20;
const MOST_FRIENDS = 300;

/** "new_mark" 1: new since the user last opened this list. */
const markOf = ({ me, world }: Ask, bonds: Bonds, list: string, uid: number) => ({
  new_mark: bonds.time(uid, me.id) > world.looks.last(me.id, list) ? 1 : 0,
});

/** A page of visitors, or of visited people. `visit`: from whom to whom the visit of a row went. */
function visitPage(ask: Ask, people: readonly number[], visit: (uid: number) => [from: number, to: number]) {
  // `visit` gives the direction, since the same row can mean two things: visitor to user in the
  // visitors' list, user to visited person in the other. Times and counts are read with that pair,
  // so swapping it would show the visits of the opposite direction.
  const { params, world } = ask;
  const { items, hasMore } = page(people, params.int('start'), params.int('size', 20));
  const user = usersOf(ask, items, (uid) => {
    const times = world.visits.times(...visit(uid));
    const said = (insert: string, fontColor = '#2b1a33') => ({ insert, attributes: { type: 'text', fontColor } });
    // Built for every row but used only from the second visit on, with the count in a colour of
    // its own; a single visit gets the plain sentence.
    const often = [said('悄悄看了你'), said(`${times}次`, '#ff3f74')];
    return {
      visitor_time: world.visits.time(...visit(uid)),
      visitor_times: times,
      msg_info: times > 1 ? often : [said('刚刚浏览了你的主页')],
    };
  });
  return { user, has_more: hasMore, timestamp: Date.now() };
}

/**
 * Whether `other` stays out of the user's conversations: after liking the user, until the user answers. Messages of
 * members and matchmakers are shown all the same.
 */
export function isHidden({ likes, letters, people, unhidden }: World, me: number, other: number): boolean {
  // Any one of three things is an answer: liking back, having unhidden the other, or having
  // written to them.
  const isAnswered = likes.has(me, other) || unhidden.has(me, other) || letters.has(me, other);
  // Someone who hasn't liked the user is not hidden. The exception for members and matchmakers
  // needs a letter already written: if they have only liked, they stay hidden like others.
  return likes.has(other, me) && !isAnswered && !(letters.has(other, me) && isHeard(people.get(other)));
}

/**
 * An unknown person fails all three comparisons through the optional chaining and counts as not
 * heard.
 */
const isHeard = (person?: Person) =>
  person?.role === 1 || person?.vip_info.vip.status === 1 || person?.vip_info.svip.status === 1;

function checkLikes(me: Person, { likes }: World) {
  // Counts a sliding 24 hours, not the calendar day: a like given yesterday at 18:00 still counts
  // today at 17:00.
  const today = likes.by(me.id).filter((uid) => Date.now() - likes.time(me.id, uid) < DAY).length;
  // The two limits are checked apart. Without a portrait the fourth like is refused, even for a
  // certified user; with a portrait but uncertified the 31st is. With both there is no limit.
  if (me.default_portrait && today >= LIKES.stranger) throw refuse(1022, '上传真实头像点赞更多用户');
  if (!isCertified(me) && today >= LIKES.member)
    throw refuse(1023, '通过真人实名认证解锁更多点赞', { limit: LIKES.member });
}

/** The users with this relation to `me` who are new since `me` last opened the list. */
const newOnes = ({ me, world }: Ask, bonds: Bonds, list: string) =>
  bonds.of(me.id).filter((uid) => bonds.time(uid, me.id) > world.looks.last(me.id, list));

/** How many are new, the total, the latest three, and the time of the last one in seconds. */
function newest(ask: Ask, bonds: Bonds, list: string) {
  // Takes the first ids as the latest, so it relies on the bonds listing the newest first. The
  // time goes out in seconds, while bonds keep milliseconds.
  const ids = bonds.of(ask.me.id);
  const time = inSeconds(bonds.time(ids[0] ?? 0, ask.me.id));
  return { fresh: newOnes(ask, bonds, list).length, total: ids.length, users: usersOf(ask, ids.slice(0, 3)), time };
}

/**
 * Starts from those the user follows, so the order is that of the user's own follows.
 */
const friendsOf = ({ me, world }: Ask) => world.follows.by(me.id).filter((uid) => world.follows.mutual(me.id, uid));

const inSeconds = (ms: number) => Math.floor(ms / 1000);

const isLive = (info: unknown) => (info as { state: number } | undefined)?.state === 1;
