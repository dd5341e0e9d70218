import { maidianApi } from '#/api/maidian';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { untilTold } from '#/control/until_told';
import { greetFromCard } from '#/features/greetings/greet_from_card';
import { thisLogin } from '#/features/login/this_login';
import { countFirstGreeting, ownMarriageCard } from '#/features/marriage_cards/marriage_card';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import {
  getClickMyBlindDateContactCount,
  getSliverBlindCardShowToast,
  saveClickMyBlindDateContactCount,
  setSliverBlindCardShowToast,
} from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Turns } from '#/utils/turns';
import { isCertified } from './prompts';

interface Greeting extends Pick<NonNullable<Parameters<typeof greetFromCard>[1]>, 'isCardFlag' | 'wantsPortrait'> {
  /** Whether the user is still where he has swiped the card. */
  isHere: () => boolean;
}

const turns = new Turns<'like'>();

/**
 * Tells the owner of a card that the user likes him. Only who has a card himself does: for others it stays with the swipe.
 * Likes follow each other, also when the page has closed. True if the two may talk now.
 */
export function likeOwner(owner: UserInfo, greeting: Greeting): Promise<boolean> {
  const { currentLogonUser: me } = Dadavav.instance;
  return turns.take('like', async () => Dadavav.instance.isStill(me) && like(owner, greeting));
}

async function like(owner: UserInfo, greeting: Greeting): Promise<boolean> {
  countContact(owner);
  const { isHere } = greeting;
  if (!(await untilTold(thisLogin(), ownMarriageCard))?.id || needWashWhite(isHere)) return false;
  if (owner.userFlag & UserFlag.banned) {
    showToastWidget('该用户已封禁');
    return false;
  }
  const onFirst = () => {
    maidianApi.upload('like_callback_successful', 'visit', { position: 'blindcorner', to_uid: String(owner.id) });
    return countFirstGreeting() ? 'uncounted' : true;
  };
  const isGreeted = await greetFromCard(owner.id, {
    source: 'marriage',
    noCount: true,
    insists: true,
    onFirst,
    ...greeting,
  });
  if (isGreeted && getSliverBlindCardShowToast()) {
    setSliverBlindCardShowToast();
    showToastWidget('已联系对方，等Ta的回应吧');
  }
  return isGreeted;
}

function countContact(owner: UserInfo) {
  if (!isCertified() && getClickMyBlindDateContactCount() < duvArurConfig.dateCardContactLimit)
    saveClickMyBlindDateContactCount(owner);
}
