import { collected, dailyCount, int, jsonTexts, marked, text, texts, unmarked } from './pref';

// The live room with its panels, its tool box and its pendants.

const MUTE_DAY = 'key_last_mute_day__{user}';
const [lastMuteDay] = int(MUTE_DAY);
/** Whether the user ever muted the own microphone, and how often today. */
export const hasUserMutedManually = () => lastMuteDay() > 0;
export const [getLastMuteTimes, setLastMuteTimes] = dailyCount(MUTE_DAY, 'key_last_mute_times__{user}');

/** How often the user went on the mic. */
export const [getCurrentUserJoinLiveTimes, setCurrentUserJoinLiveTimes] = int('key_join_live_times_{user}');
export const [hasShowEvaluationTips, setShowEvaluationTips] = marked('key_show_evaluation_tips');
export const [hasShowFirstInviteOffLineUserToast, setShowFirstInviteOffLineUserToast] = marked(
  'key_host_first_invite_off_line_user_{user}',
);
export const [getFemaleDurationTaskTips, setFemaleDurationTaskTips] = marked('key_female_duration_task_tips__{user}');

/** How often the app has suggested today to give the woman on the mic a gift; -1: never. */
export const [getGiftPrompts, setGiftPrompts] = int('{user}_introduce_send_gift{date}', -1);

/** The beauty filter by user id: the JSON of each preset, and the index of the chosen one or -1. */
export const [getBeautyParams, setBeautyParams] = texts('KEY_BEAUTY_PARAMS_{of}');
export const [getBeautyIndex, setBeautyIndex] = int('KEY_BEAUTY_INDEX_{of}', -1);

const [closedOnMic, setClosedOnMic] = texts('key_closed_on_mic_{user}');
/** The devices that the user has closed on the mic of this live room. They stay closed after a restart of the app. */
export function getClosedOnMic(liveId?: string): string[] {
  const [live, ...closed] = closedOnMic();
  return live === liveId ? closed : [];
}
export const keepClosedOnMic = (liveId = '', ...closed: string[]) => setClosedOnMic([liveId, ...closed]);

// What a host last chose.
/** The index of the `ShareType`. */
export const [getOpenRoomShareType, setOpenRoomShareType] = int('key_open_room_share_type');
export const [getVoiceRoomTitle, setVoiceRoomTitle] = text('key_voice_room_title');
export const [, setRoomNoticeById] = text('keyRoomNoticeById{of}}');
/** Whether the host still sees the hint at the rewards, and the animation of the tasks. */
export const [getLiveRoomRewardPlaceHold, saveLiveRoomRewardPlaceHold] = unmarked(
  'key__live_room_show_host_reward_cover_key',
  { stored: false },
);
export const [activityAnimationTools, setActivityAnimationTools] = unmarked('key_activity_animation_tools', {
  stored: false,
});

/** True while the prices on the recharge page may still pop up, despite its name. */
export const [getNewUserDiamondAlreadyShowPriceRewardTip, saveNewUserDiamondAlreadyShowPriceRewardTip] = unmarked(
  'key_new_user_diamond_first_charge_{user}',
);
export const [getNewUserLiveRoomPriceRewardTip, saveNewUserLiveRoomPriceRewardTip] = unmarked(
  'key_new_user_live_room_price_reward_tip{user}{date}',
);
/** When the user last looked at other than normal gifts, in seconds, by the gift type of the room. */
export const [getNormalGiftLastViewedTime, setNormalGiftLastViewedTime] = int('normal_gift_viewed_{of}');

/** Titles in the tool box whose guide was shown, and those that were opened. */
export const [getLiveRoomToolsBoxGuideStatus, saveLiveRoomToolsBoxGuideStatus] = collected(
  jsonTexts('key_live_room_other_tools_box_guide_tips'),
);
export const [getLiveRoomToolsReadRecordData, saveLiveRoomToolsReadRecordData] = collected(
  jsonTexts('key_live_room_tools_unread_data'),
);
export const [getLiveRoomMoveToolBoxStatus, setLiveRoomMoveToolBoxStatus] = marked(
  'key_live_room_tools_move_tool_box_guide_tips',
);

/** Whether the tip of this name was shown, at a pendant, in an embedded page or over the songs. */
export const [getRoomDuvarurTipStatus, setRoomDuvarurTipStatus] = marked('key_room_duvarur_tip_data_{user|}_{of}', {
  stored: '1',
});
/** Whether the pendant with this picture was tapped today: it then stands still. */
export const [getDuvarurUrlStatus, setDuvarurUrlStatus] = marked('key_duvarur_url__{user}_{of}_{day}');
