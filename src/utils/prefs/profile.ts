import { PrefX } from '#/utils/pref_x';
import { flag, marked, unmarked } from './pref';

// Profiles, and prompts to fill in one's own.

/** Every start sets them anew, and they go with the home page. */
const prompts: string[] = [];
function prompt<K extends string>(key: K) {
  prompts.push(key);
  return key;
}

/** Whether he may be asked for a real portrait. */
export const [getAvatarToast, setAvatarToast] = flag(prompt('key_avatar_toast'), true);
/** Whether he may be asked to tell more of himself. */
export const [getDataToast, setDataToast] = flag(prompt('key_data_toast'), true);
/** Whether a certified person's profile may ask him for a certificate of his own. */
export const [getAuthenticationStatus, setAuthenticationStatus] = flag(prompt('key_show_authentication'), true);

export function renewToastStatus() {
  for (const key of prompts) PrefX.setBool(key, true);
}

export function clearToastStatus() {
  for (const key of prompts) PrefX.remove(key);
}

/** Another's profile has shown him what can be done there. */
export const [getShowPersonActionTip, setShowPersonActionTip] = marked('key_show_person_action_tip_{user}');
/** Whether the bar that asks him to fill in his profile still moves. */
export const [getUserIndexFillInfoTipBarEffect, setUserIndexFillInfoTipBarEffect] = unmarked(
  'key_user_index_fill_info_tip_bar_effect_{user}',
  false,
);
/** He stopped a voice signature: none begins by itself any more. */
export const [getEnterPersonalPageClickStopPlay, setEnterPersonalPageClickStopPlay] = flag(
  'key_enter_psersonal_page_click_stop_play_{user}',
);
/** True until the page for editing his profile has asked him to complete it. */
export const [getFirstEnterEditPage, setFirstEnterEditPage] = unmarked('key_first_entry_edit_page__{user}', false);

/** He has looked at what members have, and at what promoters earn: no red dot leads there any more. */
export const [hasSeenVip, setSeenVip] = marked('showVipRedCircle');
export const [hasSeenPromotion, setSeenPromotion] = marked('hasShowPromoteRedCircle');
