/*
 * Gates the front card behind the portrait, profile and contact checks, then sends the like or
 * pass to the server and throws the card out. A press ends in `swipe`, whose work runs inside the
 * `swiping` act. While that act runs, `front` is undefined, so a second press finds no card.
 * Passes are counted as they finish, and the count feeds the portrait check for the next card.
 */
import { asksForIdentity } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { interruptActionWithoutPortrait, tellRefusal } from '#/features/certification/feature_gates';
import { Dadavav } from '#/model/dadavav';
import { CardDeck } from './card_deck';
import type { StackedCard } from './card_rows';
import { likeOwner } from './like_owner';
import { isCertified, tellFailure } from './prompts';

const MORE_SWIPES = ['上传头像可以立即增加滑动次数', { action: 'matchWomen' }] as const;
/** Cards that can be passed without an approved portrait: on a day, and since the page was opened. */
const FREE = { today: 5, here: 5 };

/** The cards of the page: a swiped card flies away once the server has answered, and a liked user is followed, too. */
export class PageDeck extends CardDeck {
  protected readonly flick = { reach: 40, speed: 130 };
  #passCount = 0;

  /**
   * The direction is the act's key, so a running like and a running pass are told apart, and
   * `front` has to ask about both.
   */
  readonly swiping = this.own(
    new Act((card: StackedCard, isLiked: boolean) => this.#swipe(card, isLiked), { to: (_, isLiked) => isLiked }),
  );

  override onInit() {
    super.onInit();
    this.listen('current_user_info.update', () => void this.loadQuota());
  }

  override get front() {
    return this.swiping.isUnderWay(true) || this.swiping.isUnderWay(false) ? undefined : super.front;
  }

  override mayDrag(isLiked: boolean) {
    // True from `interruptActionWithoutPortrait` means go on, despite its name. It stands behind
    // `#needsPortrait`, so a free pass doesn't call it.
    return !this.#needsPortrait(isLiked) || (interruptActionWithoutPortrait(...MORE_SWIPES) && this.mayContact());
  }

  /**
   * A like needs a portrait at once. A pass is free while `slideNum` is at most 5, so 6 asks for
   * one. So does the sixth pass here, when `#passCount` has reached 5. A quota that isn't loaded
   * counts as 0.
   */
  #needsPortrait(isLiked: boolean) {
    return isLiked || (this.quota?.slideNum ?? 0) > FREE.today || this.#passCount >= FREE.here;
  }

  readonly press = (choice: 'like' | 'pass') => {
    const { front } = this;
    const isLiked = choice === 'like';
    if (!front || (this.#needsPortrait(isLiked) && !interruptActionWithoutPortrait(...MORE_SWIPES))) return;
    if ((isLiked && !this.isImproveInformation()) || !this.mayContact()) return;
    this.track(front, isLiked, 'click');
    this.swipe(front, isLiked);
  };

  protected override swipe(card: StackedCard, isLiked: boolean) {
    void this.swiping.run(card, isLiked);
  }

  async #swipe(card: StackedCard, isLiked: boolean) {
    const { user, place } = card;
    place.stopAnimation(); // it waits where it was released
    // Taken before the wait, while the user is still on the page where the swipe began.
    const isHere = here();
    const answer = await blindAction.getBlindSlideCard(isLiked ? 1 : 2, user.id);
    if (answer.errorCode === 0 && isLiked) void likeOwner(user, { isHere, isCardFlag: 1, wantsPortrait: MORE_SWIPES });
    else if (asksForIdentity(answer)) tellRefusal(answer, isHere, '上传真实头像，匹配成功率更高哦~');
    else if (answer.errorCode !== 0) tellFailure(answer);
    if (isLiked) void friendAction.doPostFollowWithUserId(user.id);
    else this.#passCount++;
    // Reached after a refusal, too: the card doesn't return to the deck.
    this.throwOut(card, isLiked);
    return answer;
  }

  protected override isImproveInformation() {
    const isComplete = super.isImproveInformation();
    if (!isComplete) maidianApi.upload('swipe_marriage_profile_card_popup', 'visit');
    return isComplete;
  }

  protected certify() {
    void this.goToAuthenticationCenter();
  }

  readonly goToAuthenticationCenter = async () => {
    await this.whileOpen(jumpUtil.jumpToCertifyPage());
    // The deck is refreshed only if it is still open and both the face and the real name are
    // certified.
    const isReal = Dadavav.instance.currentLogonUser?.faceInfo?.reality === 1;
    if (!this.closed && isReal && isCertified()) this.refresh();
  };
}
