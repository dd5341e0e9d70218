import { dynamicAction } from './dynamic_action';
import { expectRequests, me } from './expect_requests';

const { id, session } = me;
const sid = session;
const feed = '/api/user/feed';
const like = { type: 1, status: 1, id: 5, owner_uid: 7, associate_id: 5 } as const;
const comment = { id: 5, owner_uid: 7, content: { text: '好', reply_at: 8, reply_id: 3 } };
const removal = { type: 2, id: 3, owner_uid: 8 } as const;

expectRequests({
  loggedIn: [
    [
      () => dynamicAction.doGetIndexTimeline(1, '杭', 20, 0, 1000, 900),
      `GET ${feed}/index_timeline?sid=my-session&offset=20&key_level=1&timestamp=900&location=%E6%9D%AD&refresh_flag=0&refresh_time=1000`,
    ],
    [
      () => dynamicAction.doGetUserTimeline(0),
      `GET ${feed}/user_timeline?session=my-session&target_uid=${id}&offset=0`,
    ],
    [
      () => dynamicAction.doGetUserTimeline(7, { offset: 20 }),
      `GET ${feed}/user_timeline?session=my-session&target_uid=7&offset=20`,
    ],
    [() => dynamicAction.doGetTopicTimeline(2, 20), `GET ${feed}/topic_timeline?sid=my-session&topic_id=2&offset=20`],
    [() => dynamicAction.doGetAcquaintanceTimeline(20), `GET ${feed}/friend_timeline?session=my-session&offset=20`],
    [() => dynamicAction.doGetAcquaintanceIntroduceDynamicData(), `GET ${feed}/recommend_friend_timeline`],
    [() => dynamicAction.attentionTabUnread(), `GET ${feed}/friend_timeline_unread_tag`],
    [() => dynamicAction.doGetDynamicDetail(5), `GET ${feed}/show?sid=my-session&feed_id=5`],
    [
      () => dynamicAction.doPublish({ text: '春' }, '西湖'),
      `POST ${feed}/publish`,
      { type: 3, content: { text: '春' }, location: '西湖', one_click_publish: 0 },
    ],
    [() => dynamicAction.doPostDeleteDynamic(5), `POST ${feed}/del`, { sid, feed_id: 5 }],
    [
      () => dynamicAction.doSetIntergralSumFollow(5),
      `POST ${feed}/set_integral_sum_follow_num`,
      { session, feed_id: 5 },
    ],
    [() => dynamicAction.doPostFeedLike(like), `POST ${feed}/like`, { ...like, sid }],
    [
      () => dynamicAction.doGetCommentList({ feed_id: 5, comment_id: 0 }),
      `GET ${feed}/comment_list?feed_id=5&comment_id=0&sid=my-session`,
    ],
    [() => dynamicAction.doPublishComment(comment), `POST ${feed}/comment`, { ...comment, sid }],
    [() => dynamicAction.doDeleteComment(removal), `POST ${feed}/comment/del`, { ...removal, sid }],
    [() => dynamicAction.doGetTopicsInfoMap(), `GET ${feed}/topics?session=my-session`],
    [() => dynamicAction.doGetTopicInfo(2), `GET ${feed}/topic_info?sid=my-session&topic_id=2`],
    [
      () => dynamicAction.doGetNoticeList(900, { flush: 1 }),
      `GET ${feed}/get_notice_list?timestamp=900&size=20&flush=1`,
    ],
  ],
  loggedOut: [
    [() => dynamicAction.doGetTopicTimeline(2, 0), `GET ${feed}/topic_timeline?topic_id=2&offset=0`],
    [() => dynamicAction.doPostFeedLike(like), `POST ${feed}/like`, like],
    [() => dynamicAction.doGetUserTimeline(7), null],
  ],
});
