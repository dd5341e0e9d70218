import { PrefX } from '#/utils/pref_x';
import { flag, marked, unmarked } from './pref';

// Profiles, and prompts that ask users to complete their own.

/** Set to true at every start, and removed as the home page closes. */
const prompts: string[] = [];
function prompt<K extends string>(key: K) {
  prompts.push(key);
  return key;
}

/** True while the user may be asked for a portrait. */
export const [getAvatarToast, setAvatarToast] = flag(prompt('key_avatar_toast'), true);
/** True while the user may be asked to complete the profile. */
export const [getDataToast, setDataToast] = flag(prompt('key_data_toast'), true);
/** True until the user has opened a certified profile. */
export const [getAuthenticationStatus, setAuthenticationStatus] = flag(prompt('key_show_authentication'), true);

export function renewToastStatus() {
  for (const key of prompts) PrefX.setBool(key, true);
}

export function clearToastStatus() {
  for (const key of prompts) PrefX.remove(key);
}

/** The tip at the buttons of a profile was shown. */
export const [getShowPersonActionTip, setShowPersonActionTip] = marked('key_show_person_action_tip_{user}');
/** True until the bar that asks to complete the profile was shown once, with its animation. */
export const [getUserIndexFillInfoTipBarEffect, setUserIndexFillInfoTipBarEffect] = unmarked(
  'key_user_index_fill_info_tip_bar_effect_{user}',
  { stored: false },
);
/** The user has stopped a voice signature: others don't begin by themselves. */
export const [getEnterPersonalPageClickStopPlay, setEnterPersonalPageClickStopPlay] = flag(
  'key_enter_psersonal_page_click_stop_play_{user}',
);
/** True until the profile editor has asked its first questions. */
export const [getFirstEnterEditPage, setFirstEnterEditPage] = unmarked('key_first_entry_edit_page__{user}', {
  stored: false,
});

/** The user has opened these rows of the own tab: they lose their red dots. */
export const [hasSeenVip, setSeenVip] = marked('showVipRedCircle');
export const [hasSeenPromotion, setSeenPromotion] = marked('hasShowPromoteRedCircle');
