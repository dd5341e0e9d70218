import { getDaysFromUnixEpoch } from '#/utils/time_util';
import { collected, dailyCount, flag, int, json, marked, texts, unmarked } from './pref';

// Moments, friends, marriage cards, clubs and greetings.

/** Users whose moments are not shown on this phone. */
export const [getBlockedDynamicUserIds, setBlockedDynamicUserIdList] = texts('key_dynamic_block_users');
export const [getShowGiftSet, setShowGiftSet] = marked('key_showGift_set_{user}');

/** Likes given today on marriage cards and profiles. */
export const [getBlindDateThumbUpUserCount, setBlindDateThumbUpUserCount] = dailyCount(
  'key_blind_date_days_prefix_{user}',
  'key_blind_date_thumb_up_prefix_{user}',
);

const [isContactDay, markContactDay] = marked('key_click_my_blind_date_contact_{user}', {
  stored: getDaysFromUnixEpoch,
});
const [contacts, setContacts] = texts('key_click_my_blind_list_contact_{user}');
/** Owners of marriage cards whom the user has contacted today. */
export const getClickMyBlindDateContactCount = () => (isContactDay() ? contacts().length : 0);
export function saveClickMyBlindDateContactCount({ id }: { id: number }) {
  const today = isContactDay() ? contacts() : [];
  setContacts([...new Set([...today, String(id)])]);
  markContactDay();
}

/** Whether the page of marriage cards still explains itself, and the first contact is still to be confirmed. */
export const [getSliverDataShowToast, setSliverDataShowToast] = unmarked('key_sliver_data_show_toast_{user}', {
  stored: false,
});
export const [getSliverBlindCardShowToast, setSliverBlindCardShowToast] = unmarked('key_sliver_blind_card_show_toast', {
  stored: false,
});

/** Greeted new club members: the notice's number, "_" and the member's id. */
export const [getClickJoinCornerUsers, setClickJoinCornerUser] = collected(texts('key_click_join_corner_users_{user}'));
/** The club's earlier messages were fetched once, by group id. */
export const [getLoadCornerDataStatus, setLoadCornerDataStatus] = flag('key_has_load_corner_data__{user}_{of}');
/** When requests to join a club were last looked at on this phone, in the server's seconds. */
export const [getNewMemberCountTime, setNewMemberCountTime] = int('key_new_member_count_time');

const areIds = (value: unknown): value is readonly number[] => Array.isArray(value) && value.every(Number.isInteger);
const [usersLookedAt, setUsersLookedAt] = json('key_already_look_userids_{user|}', [], areIds);
/** Paid greetings from these users are no longer marked as new. */
export const getAlreadyLookUsers = usersLookedAt;
export const setAlreadyLookUsersWithIds = (ids: readonly number[]) => ids.length > 0 && setUsersLookedAt(ids);
