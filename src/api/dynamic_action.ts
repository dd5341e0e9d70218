import { every, type Json, nested } from '#/base/record';
import { DynamicInfo, momentsOf } from '#/model/moment';
import { RecommendedListModel, TopicInfo } from '#/model/topic';
import { filled, get, numbered, own, post, postRepeated, required, toastFailure } from './request';

/** Numbers of moments can be larger than a number here can hold; `DynamicInfo.id` is a text. */
type Id = number | string;

/** Where a list of moments goes on, as the answer before tells it. */
export interface FeedMark {
  offset: number;
  timestamp: number;
  keyLevel: number;
}

/** Of a moment (1) or a comment (2), under the server's keys. */
interface Like {
  type: 1 | 2;
  /** 0 takes the like back. */
  status: 0 | 1;
  id: Id;
  /** The moment's author. */
  owner_uid?: number;
  /** The moment. */
  associate_id: Id;
}

interface NewMoment {
  text?: string;
  /** Uploaded pictures. */
  attachments?: { type: 1; data: { url: string } }[];
  topic?: { topic_id: number; topic_name: string; topic_code: string }[];
}

interface NewComment {
  /** The moment, and its author. */
  id: Id;
  owner_uid?: number;
  /** An answer names the comment that it answers, and that one's author. */
  content: { text: string; reply_at?: number; reply_id?: number };
}

/** Moments: what people share with others. */
export const dynamicAction = {
  /**
   * Recommended moments. The first page has neither key level nor location, time stamp or offset; the next goes on with
   * those of its answer. `refreshTime` is when the first was asked for, in seconds; `refreshFlag` 1 for an app that
   * jumps back to the top by itself.
   */
  doGetIndexTimeline: (
    keyLevel: number,
    location: string,
    offset: number,
    refreshFlag: number,
    refreshTime: number,
    timestamp: number,
  ) =>
    timeline('/api/user/feed/index_timeline', {
      sid: session,
      offset,
      key_level: keyLevel,
      timestamp,
      location,
      refresh_flag: refreshFlag,
      refresh_time: refreshTime,
    }),

  /** Somebody's moments, without `uid` the user's own. */
  doGetUserTimeline: (uid?: number, { offset = 0 }: { offset?: number } = {}) =>
    timeline('/api/user/feed/user_timeline', { session, target_uid: required(own((me) => uid || me.id)), offset }),

  /** The first of them. */
  async doGetUserTimelineMap(uid?: number): Promise<DynamicInfo[]> {
    const moments = (await dynamicAction.doGetUserTimeline(uid)).readOr([], momentsOf);
    for (const moment of moments) moment.likeAuthorByRelation();
    return moments;
  },

  doGetTopicTimeline: (topicId: number, offset: number) =>
    timeline('/api/user/feed/topic_timeline', { sid: session, topic_id: topicId, offset }),

  /** Of a topic by its code, or of a place: the hottest first, or the latest. */
  fetchNearListData: (of: { topic: string } | { location: string }, sort: 1 | 2, from: FeedMark) =>
    post<unknown[]>('/api/user/feed/recommend', {
      offset: from.offset,
      timestamp: from.timestamp,
      key_level: from.keyLevel,
      size: 20,
      sort,
      ...of,
    }),

  /** From around the user. A refresh begins at offset 0 and keeps what else the last answer said. */
  getRecommendDynamicList: (from: FeedMark & { littleOffset: number }) =>
    post<unknown[]>('/api/user/feed/recommend', {
      sort: 1,
      offset: from.offset,
      size: 20,
      little_offset: from.littleOffset,
      timestamp: from.timestamp,
      key_level: from.keyLevel,
    }),
  /** The topics that most write on now. */
  async getHotList(): Promise<RecommendedListModel[]> {
    const answer = await get('/api/user/feed/topic/hot_list');
    return answer.readOr([], ({ list }) => hotTopics.read(list ?? []));
  },

  /** Of those whom the user follows. */
  doGetAcquaintanceTimeline: (offset: number) => timeline('/api/user/feed/friend_timeline', { session, offset }),
  /** For somebody who follows nobody yet. */
  doGetAcquaintanceIntroduceDynamicData: () => timeline('/api/user/feed/recommend_friend_timeline'),

  /** How many moments of people he follows the user hasn't seen. */
  async attentionTabUnread(): Promise<number | undefined> {
    const answer = await get<{ count?: number }>('/api/user/feed/friend_timeline_unread_tag');
    return answer.read(({ count }) => Math.max(0, Number(count) || 0));
  },

  /** Nothing where there is none, which the user was told. So with a topic. */
  async doGetDynamicDetail(feedId: Id): Promise<DynamicInfo | undefined> {
    const answer = await get('/api/user/feed/show', { sid: session, feed_id: feedId });
    if (answer.errorCode !== 0) toastFailure(answer);
    return answer.read(({ feed_info }) => DynamicInfo.fromJson(feed_info));
  },

  /** Type 1 a text, 2 pictures, 3 both. `onClickPublish` is 1 for what the app posts in the user's name. */
  doPublish: (
    content: NewMoment,
    location: string,
    { type = 3, onClickPublish = 0 }: { type?: 1 | 2 | 3; onClickPublish?: 0 | 1 } = {},
  ) => post('/api/user/feed/publish', { type, content, location, one_click_publish: onClickPublish }),

  doPostDeleteDynamic: (feedId: Id) => post('/api/user/feed/del', { sid: session, feed_id: numbered(feedId) }),

  /** Tells that the user followed the author from this moment. */
  doSetIntergralSumFollow: (feedId: Id) =>
    post('/api/user/feed/set_integral_sum_follow_num', { session, feed_id: numbered(feedId) }),

  addUserVisitNum: (feedId: Id, type: string) =>
    post('/api/user/feed/add_user_visit_num', { feed_id: numbered(feedId), type }),

  doPostFeedLike: (like: Like) =>
    postRepeated('/api/user/feed/like', {
      ...like,
      id: numbered(like.id),
      associate_id: numbered(like.associate_id),
      sid: session,
    }),

  /** `comment_id`: the last comment of the page before, 0 for the first page. */
  doGetCommentList: (from: { feed_id: Id; comment_id: number }) =>
    get('/api/user/feed/comment_list', { ...from, sid: session }),
  doPublishComment: (comment: NewComment) =>
    post('/api/user/feed/comment', { ...comment, id: numbered(comment.id), sid: session }),
  /** Names the comment and its author. */
  doDeleteComment: (comment: { type: 2; id: number; owner_uid?: number }) =>
    post('/api/user/feed/comment/del', { ...comment, sid: session }),

  /** All topics by their ids. */
  async doGetTopicsInfoMap(): Promise<Map<string, TopicInfo>> {
    const answer = await get('/api/user/feed/topics', { session });
    if (answer.errorCode !== 0) toastFailure(answer);
    const found = answer.readOr([], ({ list }) => topics.read(list ?? []));
    return new Map(found.flatMap((topic) => (topic.id === undefined ? [] : [[String(topic.id), topic]])));
  },

  async doGetTopicInfo(topicId: number): Promise<TopicInfo | undefined> {
    const answer = await get('/api/user/feed/topic_info', { sid: session, topic_id: topicId });
    if (answer.errorCode !== 0 || !answer.data) toastFailure(answer);
    return answer.read((data) => TopicInfo.fromJson(data));
  },

  /** Makes a topic of a name, or finds the one that has it. */
  checkTopicData: (name: string) => post('/api/user/feed/topic/check', { name }),
  /** Counts that the page of a topic was opened. */
  countTopic: (code: string) => post('/api/user/feed/topic/click', { code }),
  fetchRecommendedTopicList: () => get('/api/user/feed/topic/recommend_list'),

  /** Who commented on or liked what the user shared. The time stamp is that of the page before; `flush` marks them read. */
  doGetNoticeList: (timestamp: number, { flush = 0 }: { flush?: 0 | 1 } = {}) =>
    get<unknown[]>('/api/user/feed/get_notice_list', { timestamp, size: 20, flush }),
};

/** This family leaves an empty session out, too. */
const session = own((me) => filled(me.session));

/** What `momentsOf` reads. Marks for the next page stand beside the data. */
const timeline = (path: string, query?: Json) => get<unknown[]>(path, query);

const topics = every(
  nested(() => TopicInfo),
  [],
);
const hotTopics = every(
  nested(() => RecommendedListModel),
  [],
);
