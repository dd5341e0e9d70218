import { dateText } from '#/utils/time_util';
import { collected, dailyCount, flag, int, marked, text, texts, unmarked } from './pref';

// Chat, video calls and the social tab. {of} is the other user's id.

/** How often the user has asked the other today to follow back, before a video call. */
export const [getImCompanyCallSendFollowAttentionTimes, setImCompanyCallSendFollowAttentionTimes] = dailyCount(
  'key_im_company_call_send_follow_attention_date{user}{of}',
  'key_im_company_call_send_follow_attention_times{user}{of}',
  dateText,
);
/** Whether the chat still offers today to ask the other to follow back. */
export const [getIsShowAttentionButton, saveIsShowAttentionButton] = unmarked(
  'key_im_is_show_attention_button{user}{of}',
  { stored: dateText },
);
export const [imFollowedUserClose] = flag('key_imFollowedUser{user}{date}{of}');
/** Indexes of the `UnifyTipsType`s that the chat has shown. */
export const [getSendImUnifyTipsMsg, saveImUnifyTipsMsg] = collected(texts('key_save_send_im_unify_tips_{user}_{of}'));
export const [hasVideoCallWithTargetUser, setHasVideoCallWithTargetUser] = marked('video_call_{user}_{of}');

/** Whether the settings for calls were shown, and again after three refused calls. */
export const [hasShowCompanyCallPrivacySettingGuide, setShowCompanyCallPrivacySettingGuide] = marked(
  'key_company_call_privacy_setting_guide_{user|null}',
);
export const [hasShowCompanyThreeRefuseCallPrivacySettingGuide, setShowCompanyThreeRefuseCallPrivacySettingGuide] =
  marked('key_company_call_Three_refuse_privacy_setting_guide_{user|null}');

/** Words that were written and not sent yet. {of} names what they are for. */
export const [getDraft, setDraft] = text('key_im_draft_{user}_{of}');

/** Which conversations are shown was taken over from where older versions kept it. */
export const [hasProcessedLegacyShownConversation, setProcessedLegacyShownConversation] = marked(
  'key_has_processed_legacy_shown_conversation_{user}',
);
/** When to ask the server again how messages are entered, in seconds. */
export const [getImScreenPageNextType, setImScreenPageNextType] = int('key_im_screen_page_next_get_{user}');
/** Taps on the message tab today. */
export const [getLastTapMsgTabTimes, setLastTapMsgTabTimes] = dailyCount(
  'key_last_tap_msg_tab_day__{user}',
  'key_last_tap_msg_tab_times__{user}',
);

/** The first payment was offered there today. */
export const [wasFirstChargeOffered, setFirstChargeOffered] = marked('{user}{date}');

const [vipHintDays, addVipHintDay] = collected(texts('{user}_key_social_page_open_vip_tag'));
/** Whether the hint at VIP was shown on the day, written 2024-3-2. */
export const getSocialPageOpenVipTag = (day: string) => vipHintDays().includes(day);
export const setSocialPageOpenVipTag = addVipHintDay;
