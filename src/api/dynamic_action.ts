import { every, type Json, nested } from '#/base/record';
import { DynamicInfo, momentsOf } from '#/model/moment';
import { RecommendedListModel, TopicInfo } from '#/model/topic';
import { get, numbered, own, post, required, session, toastFailure } from './request';

/** The id of a moment may be too large for a JavaScript number: `DynamicInfo.id` is a text. */
type Id = number | string;

/** Where the next page of a list begins, as the last answer told it. */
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

export const dynamicAction = {
  /**
   * Recommended moments. `refreshTime`: when the first page was asked for, in seconds. `refreshFlag`: 1 if the app has
   * refreshed the list, not the user. All else comes from the last answer, and is 0 or empty for the first page.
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

  /** The moments of one user, by default the current one. */
  doGetUserTimeline: (uid?: number, { offset = 0 }: { offset?: number } = {}) =>
    timeline('/api/user/feed/user_timeline', { session, target_uid: required(own((me) => uid || me.id)), offset }),

  /** The latest of them. */
  async doGetUserTimelineMap(uid?: number): Promise<DynamicInfo[]> {
    const moments = (await dynamicAction.doGetUserTimeline(uid)).readOr([], momentsOf);
    for (const moment of moments) moment.likeAuthorByRelation();
    return moments;
  },

  doGetTopicTimeline: (topicId: number, offset: number) =>
    timeline('/api/user/feed/topic_timeline', { sid: session, topic_id: topicId, offset }),

  /** Moments on a topic, by its code, or from a place. `sort`: 1 the hottest first, 2 the latest. */
  fetchNearListData: (of: { topic: string } | { location: string }, sort: 1 | 2, from: FeedMark) =>
    post<unknown[]>('/api/user/feed/recommend', {
      offset: from.offset,
      timestamp: from.timestamp,
      key_level: from.keyLevel,
      size: 20,
      sort,
      ...of,
    }),

  /** Moments from nearby. A refresh sends offset 0, and else what the last answer told. */
  getRecommendDynamicList: (from: FeedMark & { littleOffset: number }) =>
    post<unknown[]>('/api/user/feed/recommend', {
      sort: 1,
      offset: from.offset,
      size: 20,
      little_offset: from.littleOffset,
      timestamp: from.timestamp,
      key_level: from.keyLevel,
    }),
  /** The most popular topics. */
  async getHotList(): Promise<RecommendedListModel[]> {
    const answer = await get('/api/user/feed/topic/hot_list');
    return answer.readOr([], ({ list }) => hotTopics.read(list ?? []));
  },

  /** Moments of people whom the user follows. */
  doGetAcquaintanceTimeline: (offset: number) => timeline('/api/user/feed/friend_timeline', { session, offset }),
  /** Moments of people whom the user might follow. */
  doGetAcquaintanceIntroduceDynamicData: () => timeline('/api/user/feed/recommend_friend_timeline'),

  /** How many moments of followed people the user hasn't seen. */
  async attentionTabUnread(): Promise<number | undefined> {
    const answer = await get<{ count?: number }>('/api/user/feed/friend_timeline_unread_tag');
    return answer.read(({ count }) => Math.max(0, Number(count) || 0));
  },

  /** Undefined if the request failed. A toast has told the user why. */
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

  /** Counts that the user has followed the author from this moment. */
  doSetIntergralSumFollow: (feedId: Id) =>
    post('/api/user/feed/set_integral_sum_follow_num', { session, feed_id: numbered(feedId) }),

  addUserVisitNum: (feedId: Id, type: string) =>
    post('/api/user/feed/add_user_visit_num', { feed_id: numbered(feedId), type }),

  doPostFeedLike: (like: Like) =>
    post('/api/user/feed/like', {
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
  /** `id`: the comment. `owner_uid`: its author. */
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

  /** Creates the topic of this name, or finds it. */
  checkTopicData: (name: string) => post('/api/user/feed/topic/check', { name }),
  /** Counts that the page of a topic was opened. */
  countTopic: (code: string) => post('/api/user/feed/topic/click', { code }),
  fetchRecommendedTopicList: () => get('/api/user/feed/topic/recommend_list'),

  /** Notices about the user's moments. `timestamp`: of the last page. `flush`: marks them as read. */
  doGetNoticeList: (timestamp: number, { flush = 0 }: { flush?: 0 | 1 } = {}) =>
    get<unknown[]>('/api/user/feed/get_notice_list', { timestamp, size: 20, flush }),
};

/** `momentsOf` reads the data. What the next page needs stands beside it. */
const timeline = (path: string, query?: Json) => get<unknown[]>(path, query);

const topics = every(
  nested(() => TopicInfo),
  [],
);
const hotTopics = every(
  nested(() => RecommendedListModel),
  [],
);
