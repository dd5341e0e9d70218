import { action, click, keys, REAL_TIME, visit } from './event';

// Conversations and chats.

interface SentMessage {
  type: 'text' | 'picture' | 'voice';
  to_uid: number;
  /** How the user came into the chat, and with which token of the server's. */
  enter: string;
  token: string;
  source?: string;
  from_page?: string;
  screen_type?: number;
}

const message = keys('type', 'to_uid', 'enter', 'token', 'source', 'from_page', 'screen_type');

export const trackNewsShow = visit('news_show');
/** A chat over another page, and the half-page chat. */
export const trackChatHalfShow = visit('chat_half_show');
export const trackHiHalfShow = visit('hi_half_show', keys('target_id', 'from_page'));
export const trackNewsShowChat = visit('news_show_chat', keys('uid', 'enter', 'token', 'from_page'));
export const trackNewsSendMessage = action(
  'news_send_message',
  ({ source = 'normal', from_page = '', screen_type = 0, ...sent }: SentMessage) =>
    message({ ...sent, source, from_page, screen_type }),
  REAL_TIME,
);
export const trackNewsShowBlock = click('news_show_block', () => ({ type: 'verified' }));
export const trackNewsClickHead = click('news_click_head');
export const trackNewsClickMessage = click('news_click_message', keys('obj_id', 'from_page'));
export const trackNewsClickBlendClick = click('news_click_blend', (target: 'like_me' | 'recent' | 'system') => ({
  target,
}));
export const trackNewsClickFollowClick = click('news_click_follow');

// What leads to the friends page: from the tab of messages, and from the messages over a room.
export const trackFriendClickNews = click('friend_click_news');
export const trackCloseFriendNews = click('closefriend_newsclosefriend');

// The friends page: its tabs, and who is tapped in their lists.
export const trackMaillistDatingClick = click('maillist_dating');
export const trackMaillistDatingFriendClick = click('maillist_dating_friend');
export const trackMaillistDatingFollowClick = click('maillist_dating_follow');
export const trackMaillistDatingFansClick = click('maillist_dating_fans');
export const trackMaillistDatingCloseFriendClick = click('maillist_dating_Closefriend');
export const trackMmiallistDatingGroupClick = click('maillist_dating_group');
export const trackMaillistDatingFriendListClick = click('maillist_dating_friendlist');
export const trackMaillistDatingFollowListClick = click('maillist_dating_followlist');
export const trackMaillistDatingFansListClick = click('maillist_dating_fanslist');
export const trackMaillistDatingCloseFriendListClick = click('maillist_dating_Closefriendlist');

// Following a room's host.
export const trackBachelorJoin = click('bachelor_join');
export const trackJoinBachelorSuccessful = action('join_bachelor_successful', (scene: 'room' | 'message') => ({
  scene,
}));
export const trackMessageClickBachelor = click('message_click_bachelor');
export const trackBachelorListQuit = click('bachelor_list_quit');

// Who looked at the user's page.
export const trackRecentHeadShow = visit('recent_head_show');
export const trackRecentHeadClick = click('recent_head_click');

export const trackIntimateIconClick = click('intimate_click');
export const trackIntimateTipsClick = click('intimate_tips_click');
export const trackIntimateRedClick = click('intimate_red_click');

const withWhom = (uid = 0) => ({ from_uid: uid });
const entrance = (enter = '') => ({ enter });

// Close friends tell each other how to reach them elsewhere.
export const trackWechatExchangeClick = click('wechat_exchange_click');
export const trackWechatExchangeBlock = click(
  'wechat_exchange_block',
  (reason: 'friend' | 'level' | 'certification') => ({ reason }),
);
export const trackWechatExchangeNewsAgree = click('wechat_exchange_news_agree', withWhom);
export const trackWechatExchangePopShow = action('wechat_exchange_pop_show', entrance);
export const trackWechatExchangePopAgree = click('wechat_exchange_pop_agree', entrance);
export const trackWechatExchangeSuccessful = click('wechat_exchange_successful', withWhom);
/** A link has led into another app's mini program. */
export const trackAddOperator = click('add_operator', entrance);

// The bubble of a new message.
const whose = keys('from_uid', 'type');
export const trackNewspopShow = click('newspop_show', whose);
export const trackNewspopClick = click('newspop_click', whose);
export const trackBachelorpopClickAgree = click('bachelorpop_click_agree', keys('from_uid'));
