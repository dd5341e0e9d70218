import type { Json } from '#/base/record';
import type { DynamicInfo } from '#/model/moment';
import { click, visit } from './event';

const from = (page = '') => ({ from: page });
const inList = (position = 0) => ({ position });
const onAttentionPage = () => ({ from: 'attention_page' });

// Moments in a list and on their own page.
export const trackDynamicV2Baoguang = click('dynamicv2_baoguang', inList);
export const trackDynamicV2Xiangqingbaoguang = click('dynamicv2_xiangqingbaoguang', inList);
export const trackDynamicV2TouxiangClick = click('dynamicv2_touxiangclic', from);
export const trackDynamicV2ZanClick = click('dynamicv2_zanclick', from);
export const trackDynamicV2CommentClick = click('dynamicv2_commentclick', from);
export const trackDynamicV2SayHiClick = click('dynamicv2_sayhiclick', from);
export const trackDynamicV2SendMesClick = click('dynamicv2_sendmesclick', from);
export const trackDynamicV2MapClick = click('dynamicv2_mapclick');
export const trackDynamicV2TopicClick = click('dynamicv2_topicclick');
export const trackDynamicV2Xiangqinginput = click('dynamicv2_xiangqinginput');
export const trackDynamicV2Xiangqingrepot = click('dynamicv2_xiangqingrepot');
export const trackDynamicV2Xiangqingnosense = click('dynamicv2_xiangqingnosense');
/** From a list, too: then the page is "attention_page". */
export const trackDynamicV2Xiangqingguanzhu = click('dynamicv2_xiangqingguanzhu', from);

/** What was tapped on a moment: itself, a photo, or a button of its card. */
type FeedTarget = 'feed' | 'photo' | 'praise' | 'un_praise' | 'like' | 'news';

/** Told with each tap on a moment in a list, also on its author's portrait. */
export const momentInList = ({ id, content, token, user }: DynamicInfo, position = 0) => ({
  feed_id: id,
  topic: content?.topic?.[0]?.topicName ?? '',
  position: String(position),
  token,
  publisher_id: String(user?.id ?? 0),
});

/** A tap on a moment in a list. */
export const trackFeedClick = click(
  'feed_click',
  (moment: DynamicInfo, target: FeedTarget, position?: number, more: Json = {}) => ({
    ...momentInList(moment, position),
    target,
    ...more,
  }),
);

/** A tap on a moment on its own page, as it was. */
export const trackFeedClickDetails = click(
  'feed_click_details',
  ({ id, token, user }: DynamicInfo, target: Exclude<FeedTarget, 'feed'> | 'head' | 'blind') => ({
    feed_id: id,
    target,
    token,
    publisher_id: String(user?.id ?? 0),
  }),
);

/** How long a moment was in a list in sight, in milliseconds. */
export const trackFeedResidence = visit(
  'feed_residence_timeper',
  ({ id, token, user }: DynamicInfo, time: number, position: number, tab_key: string) => ({
    id,
    token,
    publisher_id: String(user?.id ?? 0),
    time: String(time),
    position: String(position),
    tab_key,
  }),
);

interface LiveItem {
  position?: number;
  roomType?: string;
  liveId?: string;
  roomId?: string;
  newActionToken?: string;
}

// The attention tab.
export const trackClickFollowTab = click('followv2_click');
export const trackAttentionPageDynamicMaidian = visit('followv2_baoguang', (position: number | undefined) =>
  position === undefined ? undefined : { position },
);
export const trackAttentionClickNotice = click('followv2_tongzhiclick', onAttentionPage);
export const trackClickPublishDynamic = click('follow_fabuanniu', onAttentionPage);
export const trackAttentionClickLiveRoom = click('followv2_fangjianclic', (roomType: string | undefined) =>
  roomType ? { ...onAttentionPage(), roomType } : undefined,
);
export const trackAttentionLiveInfoShow = click(
  'followv2_fangjianbaoguang',
  ({ position = 0, roomType, roomId, liveId, newActionToken }: LiveItem) => ({
    position,
    roomType,
    room_id: roomId,
    live_id: liveId,
    new_action_token: newActionToken,
  }),
);
