/*
 * Throws a card out first and reports it afterwards, so the deck doesn't wait for the network.
 * Presses go through `press` to `swipe`, which starts `#report` without awaiting it. The
 * recommended rooms are loaded apart from the cards, at the start and again at each refresh.
 */
import { blindAction } from '#/api/blind_action';
import { recommendAction } from '#/api/recommend_action';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import type { RecommendLiveRoom } from '#/model/room';
import { CardDeck } from './card_deck';
import type { StackedCard } from './card_rows';
import { likeOwner } from './like_owner';
import { tellFailure } from './prompts';

/** The cards of the home page's tab: a swiped card flies away at once, while the server is told. */
export class TabDeck extends CardDeck {
  protected readonly flick = { reach: 20, speed: 100 };
  /**
   * Stays off until the first `onRefresh`.
   */
  protected override mayGuide = false;
  /** Hosts to visit once the day's cards are used up. */
  recommendRooms: readonly RecommendLiveRoom[] = [];

  override onInit() {
    super.onInit();
    void this.#loadRooms();
  }

  protected override onRefresh(isCheck?: true) {
    this.mayGuide = true;
    if (isCheck) this.showFirstToast();
    else this.refresh();
    void this.#loadRooms();
  }

  async #loadRooms() {
    const answer = await this.whileOpen(recommendAction.doGetRecommendList(0));
    // Covers a missing answer as well as an error. The rooms loaded before are kept in both cases.
    if (answer?.errorCode !== 0) return;
    this.recommendRooms = answer.strangerRoomList;
    this.update();
  }

  override mayDrag() {
    return this.mayContact(() => void jumpUtil.jumpToCertifyPage());
  }

  protected certify() {
    jumpUtil.jumpToAttestPage();
  }

  /**
   * A chat counts as a like, so it needs the improved profile, too; a pass skips that check.
   */
  readonly press = (choice: 'like' | 'chat' | 'pass') => {
    const { front } = this;
    const isLiked = choice !== 'pass';
    if (!front || (isLiked && !this.isImproveInformation()) || !this.mayContact()) return;
    this.track(front, isLiked, choice === 'chat' ? 'news' : 'click');
    this.swipe(front, isLiked, choice === 'chat');
  };

  protected override swipe(card: StackedCard, isLiked: boolean, isContact = false) {
    this.throwOut(card, isLiked);
    void this.#report(card, isLiked, isContact);
  }

  /**
   * The card is already gone, so a failure is only told. The chat opens last, and needs three
   * things: `likeOwner` succeeded, the press was for a chat, and the user is still on the page.
   * Without `isContact`, `swipe` leaves it false, and no chat opens.
   */
  async #report({ user }: StackedCard, isLiked: boolean, isContact: boolean) {
    const isHere = here();
    const answer = await blindAction.getBlindSlideCard(isLiked ? 1 : 2, user.id);
    if (answer.errorCode !== 0) return tellFailure(answer);
    const isGreeted = isLiked && (await likeOwner(user, { isHere }));
    if (isGreeted && isContact && isHere()) void jumpUtil.jumpToImScreenPage(user, { fromPage: 'homepage' });
  }
}
