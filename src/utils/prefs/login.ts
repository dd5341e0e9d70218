import { isMap, type Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { PrefX } from '#/utils/pref_x';
import { getDaysFromUnixEpoch } from '#/utils/time_util';
import { dailyCount, flag, int, json, marked, text, texts, unmarked } from './pref';

// Start, login, location and filters.

export const [hasAgreedToPrivacy, agreeToPrivacy] = marked('privacy');
/** Whether anything about the phone or its user may go out. Only iPhones ask before the login. */
export const mayTellOfUser = () => hostPlatform() !== 'ios' || hasAgreedToPrivacy();

/** The id by which the server chooses A/B tests. */
export const [getLastLogId, setLastLogId] = text('key_last_logid');
/** True for a user who has just registered. */
export const [getIsNewUser, setIsNewUser] = flag('key_is_new_user');
export const [, setLoginIndexSelectProtocol] = marked('login_index_select_protocol');
/** The home page was open at least once on this phone. */
export const [getLoadedIndex, setLoadedIndex] = marked('key_loaded_index');
/** The question for the wished partner has come, the day after the registration. */
export const [getNextDayLoginStatus, setNextDayLoginStatus] = marked('key_next_day_login_{user}');
/** The page and the feed open on this tab. */
export const [getQuelVarTabIndex, setQuelVarTabIndex] = int('key_init_quelvar_tab');
/** How often the splash advertisement was shown today. */
export const [getSplashShowCount, setSplashShowCount] = dailyCount(
  'splash_time_stampy_key_{user}',
  'splash_screen_show_count_key_{user}',
);
/** The advertisement whose picture is ready for the next start. */
export const [getKeptSplash, keepSplash] = json('key_kept_splash_{user}', {}, isMap);
/** Portraits in a row in which no face was found. */
export const [getFaceDetectionFailureCount, setFaceDetectionFailureCount] = int(
  'key_face_detection_failure_count_{user}',
);

/** For finding faults: the phone logs its requests, from the next start on. */
export const [isNetworkDebugEnable, setNetworkDebugEnable] = marked('key_enable_network_debug');

// When these dialogs last came, in milliseconds.
export const [getUpdateDialogPopLastTime, setUpdateDialogPopLastTime] = int('key_update_dialog_pop_last_time');
export const [getLocationGuideDialogPopLastTime, setLocationGuideDialogPopLastTime] = int(
  'key_location_guide_dialog_pop_last_time',
);

/** True until the system has asked for the location. */
export const [getIsLocationPermissionUnknown, setIsLocationPermissionUnknown] = unmarked(
  'key_location_permission_granted',
  { stored: false },
);
/** Longitude and latitude. */
export const [getCurrentUserLocationInfo, setCurrentUserLocationInfo] = texts('key_current_user_location_info');
/** The province to which the user didn't want to switch the filter. */
export const [getIgnoreFilterLocation, setIgnoreFilterLocation] = text('key_ignore_filter_location_{user}');
export const [getLastSelectAge, setLastSelectAge] = text('key_last_select_age_{user}');
export const [getLastSelectArea, setLastSelectArea] = text('key_last_select_area_{user}');

const TIPS_DAY = 'key_notification_permission_tips_timestamp_{user}';
/** The number of the day on which the question for notifications last came. */
export const [getNotificationPermissionTipsTimeStamp] = int(TIPS_DAY);
export const [, updateNotificationPermissionTipsTimeStamp] = marked(TIPS_DAY, { stored: getDaysFromUnixEpoch });

// The shield keeps invitations to rooms away for some minutes. Its time is the server's, in seconds.
export const [getLastClickShieldModalTimes, setLastClickShieldModalTimes] = int(
  'key_user_shield_modal_timestamp_{user}',
);
export const [getUserShieldModalDuration, setUserShieldModalDuration] = int('key_user_shield_modal_duration_{user}');
/** Whether the shield is ticked in the invitation, and how the user last left it. */
export const [getIsUserShieldModalSelect, setIsUserShieldModalSelect] = flag(
  'key_user_shield_modal_default_close_{user}',
);
export const [getLastUserChangeShieldModalSelect, setLastUserChangeShieldModalSelect] = flag(
  'key_user_cahnge_shield_modal_select_{user}',
);

/** Whether an invitation may be shown. */
export const getIsShowShieldModal = () =>
  Dadavav.instance.getServerTimestampInSeconds() >= getLastClickShieldModalTimes() + 60 * getUserShieldModalDuration();

const BOTTOM_BAR = 'key_bottom_tab_bar_data';
const [bottomBar, setBottomBar] = json(BOTTOM_BAR, {}, isMap);
/** How the remote configuration wants the bottom bar to look; empty if it doesn't tell. */
export const getBottomBarData = bottomBar;
export const saveBottomBarData = (style: Json) => Object.keys(style).length > 0 && setBottomBar(style);
export const removeBottomBarData = () => PrefX.remove(BOTTOM_BAR);
