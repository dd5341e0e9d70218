/*
 * Serves the feed of moments with its comments, topics and notices, all read from and written to
 * the shared `world.moments`. Most lists pick their moments with a filter and pass them to
 * `timeline`, which cuts a page by moment id and lets `feed` wrap the records; the hottest-first
 * list pages by row count and calls `feed` itself. Handlers that act on one moment fetch it
 * through `momentOf`, which refuses when it is gone. Unread counts depend on `world.looks`, so the
 * time of the last look has to be read before a new look is stored.
 */
import { refuse } from '../refusal';
import type { Moment, Notice, Topic } from '../world/moments';
import type { Person } from '../world/person';
import { commentRecord, momentRecord, userRecords } from '../world/records';
import { isAdministrator } from '../world/supervision';
import { type Answers, type Ask, beside, page } from './answers';

const PAGE = 20;
const DAY = 86_400_000;
const COMMENT = 2;
const HOTTEST = 1;

export const dynamicAnswers: Answers = {
  'GET /api/user/feed/index_timeline': (ask) => timeline(ask, ask.world.moments.list()),

  /** On a topic or from a place: the hottest first, or the latest. */
  'POST /api/user/feed/recommend': (ask) => {
    const { params, world } = ask;
    const [topic, location] = [params.int('topic'), params.text('location')];
    const wanted = world.moments.list(
      (moment) => (!topic || moment.topics.includes(topic)) && (!location || moment.location === location),
    );
    if (params.int('sort') !== HOTTEST) return timeline(ask, wanted);
    const hottest = wanted.sort((a, b) => heatOf(b) - heatOf(a));
    // Here the offset counts rows instead of naming a moment, because an order by heat has no
    // relation to ids. After a full first page of 20 the reply says 20, and the next request skips
    // that many rows.
    const offset = params.int('offset');
    const { items, hasMore } = page(hottest, offset, PAGE);
    return feed(ask, items, hasMore, offset + items.length, { littleOffset: params.int('little_offset') + 1 });
  },

  'GET /api/user/feed/topic/hot_list': ({ world }) => {
    const written = ({ id }: Topic) => world.moments.list((moment) => moment.topics.includes(id)).length;
    // Sorts a copy, since sort works in place and would otherwise reorder the world's own topics,
    // which other handlers list in their stored order.
    const topics = [...world.moments.topics].sort((a, b) => written(b) - written(a));
    return { list: topics.slice(0, 10).map(({ id, name }) => ({ code: String(id), name })) };
  },

  'GET /api/user/feed/user_timeline': (ask) => {
    const uid = ask.params.int('target_uid');
    const moments = ask.world.moments.list((moment) => moment.uid === uid);
    return timeline(ask, moments, { all_total: moments.length });
  },

  'GET /api/user/feed/topic_timeline': (ask) => {
    const topic = ask.params.int('topic_id');
    return timeline(
      ask,
      ask.world.moments.list(({ topics }) => topics.includes(topic)),
    );
  },

  'GET /api/user/feed/friend_timeline': (ask) => {
    const { me, params, world } = ask;
    // Only the first page counts as looking. This moves the time that friend_timeline_unread_tag
    // compares with, so the unread count starts again from here.
    if (!params.int('offset')) world.looks.look(me.id, 'moments');
    return timeline(
      ask,
      world.moments.list(({ uid }) => world.follows.has(me.id, uid)),
    );
  },

  'GET /api/user/feed/recommend_friend_timeline': (ask) =>
    timeline(
      ask,
      ask.world.moments.list(({ pictures }) => pictures.length > 1),
    ),

  /** Moments older than a day don't count. */
  'GET /api/user/feed/friend_timeline_unread_tag': ({ me, world }) => {
    // The later of the two times wins: after a look 3 hours ago only those 3 hours count, after a
    // look 3 days ago only the last 24 hours do.
    const seen = Math.max(world.looks.last(me.id, 'moments'), Date.now() - DAY);
    return { count: world.moments.list(({ uid, time }) => time > seen && world.follows.has(me.id, uid)).length };
  },

  'GET /api/user/feed/show': (ask) => ({ feed_info: momentRecord(ask.world, momentOf(ask, 'feed_id'), ask.user) }),

  'POST /api/user/feed/publish': ({ me, params, world }) => {
    const content = params.map('content') as {
      text?: string;
      attachments?: { data: { url: string } }[];
      topic?: { topic_id: number; topic_code: string }[];
    };
    if (me.default_portrait) throw refuse(900, '上传头像才可以发布动态哦~');
    const text = content.text?.trim() ?? '';
    const pictures = content.attachments?.map(({ data }) => data.url) ?? [];
    if (!text && !pictures.length) throw refuse(1301, '写点什么再发布吧');
    // A topic_id of 0 or none falls back to the code, which is the id as text: { topic_id: 0,
    // topic_code: '7' } gives 7.
    const chosen = content.topic?.map(({ topic_id, topic_code }) => topic_id || Number(topic_code)) ?? [];
    const moment = world.moments.publish(me, { text, pictures, topics: chosen, location: params.text('location') });
    return { feed_id: moment.id };
  },

  'POST /api/user/feed/del': (ask) => {
    const moment = momentOf(ask, 'feed_id');
    if (moment.uid !== ask.me.id && !isAdministrator(ask.me)) throw refuse(403, '只能删除自己的动态');
    ask.world.moments.remove(moment.id);
  },

  'POST /api/user/feed/like': (ask) => {
    const { me, params, world } = ask;
    const moment = momentOf(ask, 'associate_id');
    // The moment's id comes in "associate_id", while "id" is that of the comment. The comment is
    // looked for whatever the type is, but a missing one matters only when a comment is to be
    // liked.
    const comment = moment.comments.find(({ id }) => id === params.int('id'));
    if (params.int('type') === COMMENT && !comment) throw refuse(1303, '评论已删除');
    // Passing undefined instead of a comment directs the like to the moment itself. Status 1 sets
    // the like, and other values pass false.
    world.moments.like(moment, me.id, params.int('status') === 1, params.int('type') === COMMENT ? comment : undefined);
  },

  'POST /api/user/feed/set_integral_sum_follow_num': (ask) => {
    momentOf(ask, 'feed_id').follows.add(ask.me.id);
  },

  'POST /api/user/feed/add_user_visit_num': (ask) => {
    momentOf(ask, 'feed_id').visits++;
  },

  /** The newest first. */
  'GET /api/user/feed/comment_list': (ask) => {
    const { params, user, world } = ask;
    const moment = momentOf(ask, 'feed_id');
    // Without a comment_id the bound is infinite, so the first page starts from the newest
    // comment.
    const before = params.int('comment_id') || Number.POSITIVE_INFINITY;
    // The filter has already made a new array, so reversing it leaves the moment's stored comments
    // in their order.
    const older = moment.comments.filter(({ id }) => id < before).reverse();
    const { items, hasMore } = page(older, 0, PAGE);
    const comment = items.map((one) => commentRecord(world, moment, one, user));
    // The offset is the id of the last comment sent, to come back as "comment_id" for the next
    // page. It is 0 when the page is empty.
    return beside({ has_more: hasMore, offset: items.at(-1)?.id ?? 0 }, { comment });
  },

  'POST /api/user/feed/comment': (ask) => {
    const { me, params, world } = ask;
    const moment = momentOf(ask, 'id');
    const { text, reply_id } = params.map('content') as { text?: string; reply_id?: number };
    if (!text?.trim()) throw refuse(1302, '评论不能为空');
    return commentRecord(world, moment, world.moments.comment(moment, me.id, text, reply_id), me);
  },

  'POST /api/user/feed/comment/del': ({ me, params, world }) => {
    const id = params.int('id');
    // The request names only the comment, so the moments are searched for the first one that holds
    // it. The moment is needed to remove the comment from its list and to know whose moment it is.
    const moment = world.moments.list(({ comments }) => comments.some((one) => one.id === id))[0];
    const comment = moment?.comments.find((one) => one.id === id);
    if (!moment || !comment) throw refuse(1303, '评论已删除');
    // Three may delete: the writer of the comment, the writer of the moment under which it stands,
    // and an administrator.
    if (![comment.uid, moment.uid].includes(me.id) && !isAdministrator(me)) throw refuse(403, '只能删除自己的评论');
    moment.comments.splice(moment.comments.indexOf(comment), 1);
  },

  'GET /api/user/feed/topics': ({ world }) => ({
    list: world.moments.topics.map((topic) => topicRecord(world, topic)),
  }),
  'GET /api/user/feed/topic_info': ({ params, world }) => {
    const topic = world.moments.topics.find(({ id }) => id === params.int('topic_id'));
    if (!topic) throw refuse(1304, '话题不存在');
    return topicRecord(world, topic);
  },
  /** Those on which the user may write. */
  'GET /api/user/feed/topic/recommend_list': ({ me, world }) => ({
    list: world.moments.topics
      .filter((topic) => isOpenTo(topic, me))
      .map(({ id, name }) => ({ code: String(id), name })),
  }),
  'POST /api/user/feed/topic/check': ({ me, params, world }) => {
    const name = params.text('name').trim();
    if (!name) throw refuse(1305, '话题不能为空');
    const topic = world.moments.topicOf(name);
    if (!isOpenTo(topic, me)) throw refuse(1306, '该话题暂时不可参与');
    return { code: String(topic.id), name: topic.name };
  },
  'POST /api/user/feed/topic/click': ({ params, world }) => {
    // An unknown code is passed over without an error, unlike in topic_info, which refuses it.
    const topic = world.moments.topics.find(({ id }) => id === params.int('code'));
    if (topic) topic.clicks++;
  },

  /** Those before "timestamp"; without one, the unread ones. "flush" marks all as read. */
  'GET /api/user/feed/get_notice_list': ({ me, params, world }) => {
    const before = params.int('timestamp');
    const seen = world.looks.last(me.id, 'notices');
    // Both times are in milliseconds. With "timestamp" 0 the list holds what came after the last
    // look, otherwise what is older than the given time, read or not.
    const wanted = world.moments.noticesFor(me.id).filter(({ time }) => (before ? time < before : time > seen));
    const { items, hasMore } = page(wanted, 0, params.int('size', PAGE));
    // Must come after `seen` was read above. If the look were stored first, the unread notices
    // would already count as read and the list would come out empty.
    if (params.int('flush')) world.looks.look(me.id, 'notices');
    return beside(
      { has_more: hasMore, timestamp: items.at(-1)?.time ?? before },
      items.map((notice) => noticeRecord(world, notice)),
    );
  },
};

/** "offset" is the last moment of the page before, so that new ones move nothing. */
function timeline(ask: Ask, moments: Moment[], more: object = {}) {
  // An offset of 0 means the first page. This relies on the moments running from the highest id
  // down: with ids 45 to 1 the first page is 45 to 26 and returns 26, the next is 25 to 6 and
  // returns 6, the last is 5 to 1. An empty page returns the offset it was asked with.
  const offset = ask.params.int('offset');
  const older = moments.filter(({ id }) => !offset || id < offset);
  const { items, hasMore } = page(older, 0, PAGE);
  return feed(ask, items, hasMore, items.at(-1)?.id ?? offset, more);
}

/**
 * `more` is spread last, so a caller's extra fields would win over the fixed ones. The timestamp
 * is in seconds.
 */
function feed({ user, world }: Ask, moments: Moment[], has_more: number, offset: number, more: object = {}) {
  return beside(
    { has_more, offset, key_level: 0, timestamp: Math.floor(Date.now() / 1000), location: '', ...more },
    moments.map((moment) => ({ feed_category: 0, feed_info: momentRecord(world, moment, user) })),
  );
}

/**
 * A comment weighs as much as two likes: 10 likes and 3 comments make 16, which puts the moment
 * ahead of one with 15 likes.
 */
const heatOf = ({ comments, likes }: Moment) => likes.size + 2 * comments.length;

/**
 * Role limit 0 admits everyone and 1 admits only persons of role 1. With another limit the topic
 * is open to nobody.
 */
const isOpenTo = ({ limit_role }: Topic, { role }: Person) => limit_role === 0 || (limit_role === 1 && role === 1);

/**
 * Throws instead of returning undefined, so callers can use the result without a check of their
 * own.
 */
function momentOf({ params, world }: Ask, key: string): Moment {
  const moment = world.moments.get(params.int(key));
  if (!moment) throw refuse(1300, '动态已删除');
  return moment;
}

function noticeRecord(world: Ask['world'], { from, kind, moment, text, time, to }: Notice) {
  // Each id is looked up on its own and the first record taken, so sender and receiver can't
  // change places.
  const [from_user, to_user] = [from, to].map((uid) => userRecords(world, [uid])[0]);
  return {
    feed_id: moment.id,
    feed_albums: moment.pictures[0] ?? '',
    feed_text: moment.text,
    op_type: kind,
    create_at: Math.floor(time / 1000),
    content: { text, from_user, to_user, entity_id: moment.id },
  };
}

/** So many moments and visits make a topic a hot one. */
const POPULAR = 40;

/**
 * `clicks` and `picture` are taken out of the spread, so they don't appear under their own names:
 * the picture goes out as icon and background, the clicks only as part of join_num. 35 moments and
 * 5 clicks make 40, just enough for the hot mark.
 */
function topicRecord(world: Ask['world'], { clicks, picture, ...topic }: Topic) {
  const written = world.moments.list(({ topics }) => topics.includes(topic.id)).length;
  const join_num = written + clicks;
  const tag_img = join_num >= POPULAR ? '/sandbox/mark/hot.png' : undefined;
  return { ...topic, code: String(topic.id), icon: picture, bg_img: picture, tag_img, join_num };
}
