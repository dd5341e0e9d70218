/*
 * Turns a like on a marriage card into a greeting to its owner. The contact is counted first, then
 * the user's own card, the risk check and the owner's ban are looked at in turn, and only then is
 * the greeting sent. The checks end in false, and otherwise the outcome of `greetFromCard`
 * decides.
 */
import { maidianApi } from '#/api/maidian';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { type CardGreeting, greetFromCard } from '#/features/greetings/greet_from_card';
import { countFirstGreeting, ownMarriageCard } from '#/features/marriage_cards/marriage_card';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import {
  getClickMyBlindDateContactCount,
  getSliverBlindCardShowToast,
  saveClickMyBlindDateContactCount,
  setSliverBlindCardShowToast,
} from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';
import { isCertified } from './prompts';

interface Greeting extends Pick<CardGreeting, 'isCardFlag' | 'wantsPortrait'> {
  /** Whether the user is still on the page of the swiped card. */
  isHere: () => boolean;
}

/** Likes and greets the owner of a card, if the user has a card, too. True if the two can chat now. */
export async function likeOwner(owner: UserInfo, greeting: Greeting): Promise<boolean> {
  // Stands before the checks, so a contact also counts where the user has no card and no greeting
  // follows.
  countContact(owner);
  // The risk check runs only if the user has a card with an id; `isHere` lets it know whether the
  // user has left the page.
  if (!(await ownMarriageCard())?.id || needWashWhite(greeting.isHere)) return false;
  // `userFlag` is a set of bits, so the ban is tested with `&`, whatever other flags are set.
  if (owner.userFlag & UserFlag.banned) {
    showToastWidget('该用户已封禁');
    return false;
  }
  // Reports the successful like, then tells the caller's greeting whether it was counted: a truthy
  // `countFirstGreeting()` means it was not.
  const onFirst = () => {
    maidianApi.upload('like_callback_successful', 'visit', { position: 'blindcorner', to_uid: String(owner.id) });
    return countFirstGreeting() ? 'uncounted' : 'counted';
  };
  const isGreeted = await greetFromCard(owner.id, {
    source: 'marriage',
    noCount: true,
    onFirst,
    ...greeting,
  });
  // The flag is set before the toast is shown, and only after a greeting that worked; a failed one
  // doesn't use up the hint.
  if (isGreeted && getSliverBlindCardShowToast()) {
    setSliverBlindCardShowToast();
    showToastWidget('已联系对方，等Ta的回应吧');
  }
  return isGreeted;
}

function countContact(owner: UserInfo) {
  // Certified users are not counted. For others it stops at the limit: with a limit of 3, a
  // contact is saved at counts 0 to 2, but not at 3.
  if (!isCertified() && getClickMyBlindDateContactCount() < duvArurConfig.dateCardContactLimit)
    saveClickMyBlindDateContactCount(owner);
}
