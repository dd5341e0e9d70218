import { Dadavav } from '#/model/dadavav';
import { dateText, daysSince } from '#/utils/time_util';
import { collected, counter, texts, unmarked, userId } from './pref';

// What new users were offered, and the tips of the task centre.

const [offeredInLiveRoom, countOfferInLiveRoom] = counter('key_in_live_room_{user}_{date}');
/** Where the gift bag for new users may be offered today: three times in live rooms, once at each other place. */
export const checkInLiveRoom = () => !!userId() && offeredInLiveRoom() < 3;
export const saveInLiveRoom = countOfferInLiveRoom;
export const [checkFirstOpenChargePage, saveFirstOpenChargePage] = unmarked('key_First_open_charge_page_{user}_{date}');
export const [checkFirstOpenBalancePage, saveFirstOpenBalancePage] = unmarked(
  'key_First_open_balance_page_{user}_{date}',
);

const [isGiftDue, noteGift] = unmarked('key_new_user_show_gift{user}_{of}', { stored: 1 });
/** New users get a gift at the message tab on the day they register, and once more later. */
export const newUserMaleShowGift = () => isGiftDue(registered());
export const saveNewUserMaleShowGift = () => noteGift(registered());

function registered() {
  const days = daysSince(Dadavav.instance.currentLogonUser?.registerTime ?? '');
  if (!Number.isNaN(days)) return days >= 1 ? 'otherday' : 'oneday';
}

const [isFirstChat, saveFirstEnterPrivateImWithFemaleUid] = unmarked('key_new_user_enter_private_im{user}{of}', {
  stored: 1,
});
/** Whether the user opens the chat with this woman for the first time: true only once. */
export function isFirstEnterPrivateImWithFemaleUid(uid?: number): boolean {
  const woman = uid || undefined;
  const isFirst = isFirstChat(woman);
  if (isFirst) saveFirstEnterPrivateImWithFemaleUid(woman);
  return isFirst;
}

/** Whether the user may still be invited to a certification as a real person. */
export const [isShowRealPersonPop, saveShowRealPersonPop] = unmarked('pop_show_real_person_pop{user}');
export const [profilesOpenedToday, countOpenedProfile] = counter('pop_show_real_person_pop_page{user}{date}');
/** False for the rest of the day on which the tip above the visitors was closed. */
export const [isShowFillInfoTipInVisitorPage, saveShowFillInfoTipInVisitorPage] = unmarked(
  'show_fill_info_tip_vistor_page{user}',
  { stored: dateText },
);

const [momentsSeen, addMoment] = collected(texts('show_dynamic_card_count_key{user}'));
/** Counts the recommended moments that the user has seen, up to 30. */
export function saveDynamicCardCount(id: number | string | undefined): number {
  if (id === undefined) return 0;
  if (momentsSeen().length < 30) addMoment(id);
  return momentsSeen().length;
}

// Tips of the task centre that are still to be shown.
export const [isShowDynamicPublishTip, saveShowDynamicPublishTip] = unmarked('show_dynamic_publish_tip_key{user}');
export const [isShowPrivateSendFreeGiftTip, saveShowPrivateSendFreeGiftTip] = unmarked(
  'show_private_send_gift_tip_key{user}',
);
export const [registerUserShowTaskCenter, saveRegisterUserShowTaskCenter] = unmarked(
  'show_task_center_introduce_key{user}',
);
