import { sources } from '#/api/fetcher';
import { type HomeTab, PrivacyGlobalManager } from '#/control/home_tabs';
import { type PromptMsgBase, PromptUserRelationship } from '#/model/prompt_msg';
import { fromPageManager } from '#/utils/from_page_manager';
import {
  getIsUserShieldModalSelect,
  getLastUserChangeShieldModalSelect,
  getUserShieldModalDuration,
} from '#/utils/prefs/login';
import { action, click, keys } from './event';
import { openSubTab } from './track_pages';

const TABS: Partial<Record<HomeTab, () => string>> = {
  nearby: openSubTab,
  live_dating: () => 'hall',
  social: () => 'news',
  personal: () => 'myself',
};
const PAGES: Record<string, string | undefined> = {
  '/user_data_page': 'homepage',
  '/new_user_data_page': 'homepage',
  '/im_screen': 'message',
};

/** Where an invitation meets the user. */
function getInviteScene(): string {
  const page = fromPageManager.firstPageRouteName;
  if (page !== '/index') return PAGES[page] ?? page;
  return TABS[PrivacyGlobalManager.instance.getCurrentTabPageName]?.() ?? '';
}

// The tick in an invitation that shields the user from further ones: its default, and how the user last left it.
const shield = () => (getUserShieldModalDuration() ? (getIsUserShieldModalSelect() ? 'on' : 'off') : 'null');
const shieldChoice = () =>
  getUserShieldModalDuration() ? (getLastUserChangeShieldModalSelect() ? 'turn_on' : 'turn_off') : 'null';

export interface Invitation {
  room_id: string | undefined;
  live_id: string | undefined;
  room_type: string | undefined;
  /** What made it: the message's own word for that, "room_automatic" or "room_active". */
  invite_type: string;
  /** "top" for the banner, "alone" and "double" for the dialog with one room or two. */
  popup_type?: string;
  /** Of the message that brought it. */
  rc_msg_id?: string;
  owner_uid: number | undefined;
  token: string | undefined;
  action_token: string | undefined;
  new_action_token?: string;
}

const PLACE = ['room_id', 'live_id', 'room_type', 'invite_type', 'popup_type'] as const;
const open = keys(...PLACE, 'rc_msg_id', 'owner_uid', 'token', 'scene', 'action_token', 'new_action_token', 'type');
const refuse = keys(...PLACE, 'owner_uid', 'token', 'scene', 'new_action_token', 'action_token', 'result');
const agree = keys(...PLACE, 'owner_uid', 'token', 'scene', 'action_token', 'new_action_token', 'result', 'game_type');

const whole = (invitation: Invitation) => ({
  popup_type: '',
  rc_msg_id: '',
  new_action_token: '',
  ...invitation,
  scene: getInviteScene(),
});

export const trackInviteOpenReceive = action('invite_open_receive', (invitation: Invitation) =>
  open({ ...whole(invitation), type: shield() }),
);
export const trackInviteClickRefuse = click('invite_click_refuse', (invitation: Invitation) =>
  refuse({ ...whole(invitation), result: shieldChoice() }),
);
export const trackInviteClickAgree = click('invite_click_agree', (invitation: Invitation) => {
  const room = sources.latestRoom();
  return agree({ ...whole(invitation), result: shieldChoice(), game_type: room?.kind.isKaraoke ? room.gameType : '' });
});

const RELATIONS: Record<PromptUserRelationship, string> = {
  [PromptUserRelationship.undefined]: '',
  [PromptUserRelationship.friend]: 'friend',
  [PromptUserRelationship.guard]: 'guard',
  [PromptUserRelationship.couple]: 'lovers',
  [PromptUserRelationship.group]: 'group',
  [PromptUserRelationship.singleClub]: 'single_club',
  [PromptUserRelationship.follow]: 'follow',
  [PromptUserRelationship.watched]: 'watched',
};

const about = ({ user, relationship, type }: PromptMsgBase) => ({
  from_uid: user.uid,
  role: RELATIONS[relationship],
  type: type === 'joinLivePromptMsg' ? 'up' : 'open_room',
});

/** A friend or another related user has opened a room or joined a mic. */
export const trackSocialPromptShow = action('reminder_receive', (prompt: PromptMsgBase) => ({
  ...about(prompt),
  category: shield(),
}));
export const trackSocialPromptAgree = action('reminder_receive_agree', (prompt: PromptMsgBase) => ({
  ...about(prompt),
  result: shieldChoice(),
  category: shield(),
}));
