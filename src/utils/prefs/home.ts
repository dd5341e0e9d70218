import { getDaysFromUnixEpoch, hasPassed } from '#/utils/time_util';
import { int, marked, texts, unmarked } from './pref';

// The home page, the dating hall and the nearby tab.

/** By user id: the offer of VIP popped up on the personal tab, after this many taps on it. */
export const [getBuyDialogHasPoppedClick, setBuyDialogHasPoppedClick] = marked(
  'key_buy_dialog_has_popped_click{of}vip_service_adjust_third_stage',
);
export const [getPersonalClickTimes, setPersonalClickTimes] = int('key_personal_click_times{of}');

const [lastNotified, setLastNotified] = int('key_last_send_local_notification');
/** A notification may invite the user back into a room every 18 minutes. */
export const canSendLocalNotification = () => hasPassed(18 * 60_000, lastNotified());
export const saveLastSendLocalNotificationTime = () => setLastNotified(Date.now());

export const [hasShownQuitShareRewardAlertToday, setHasShownQuitShareRewardAlertToday] = marked(
  'key_last_shown_quit_share_reward_day_{user}',
  { stored: getDaysFromUnixEpoch },
);
/** The guide to contacts was shown on this phone. */
export const [getShowContact, setShowContact] = marked('key_showContact_set');
/** True until people to follow were recommended today. */
export const [todayIsShowNewUserIntroduceFollow, saveTodayIsShowNewUserIntroduceFollow] = unmarked(
  '{user}key_new_user_introduce_follow{date}',
);

/** The days on which a tip pointed at the quick start, or at the button that opens a room. */
export const [getQuickStartTipDays, setQuickStartTipDays] = texts('{user}_cacheQuickStartKey');
export const [getOpenRoomTipDays, setOpenRoomTipDays] = texts('{user}_cacheOpenRoomKey');

/** What was searched for in the dating hall, the latest first. */
export const [getSearchContentList, setSearchContentList] = texts('key_search_list');
export const [getChatRoomListFunctionTips, setChatRoomListFunctionTips] = marked(
  'key_Chat_room_list_function_tips33335533_{user}',
);
export const [checkDayFirstShowAdvancedFilter, saveDayFirstShowAdvancedFilter] = unmarked(
  'key_First_show_advanced_filter_page_{user}_{date}',
);
const [nearbyLoadedAt, setNearbyLoadedAt] = int('key_last_click_nearby_tab');
/** The people nearby were loaded more than five minutes ago. */
export const areNearbyOld = () => hasPassed(300_000, nearbyLoadedAt());
export const nearbyLoaded = () => setNearbyLoadedAt(Date.now());
