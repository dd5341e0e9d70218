import type { ApiResponse } from '#/api/api_common';
import { recommendAction } from '#/api/recommend_action';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { untilAnswered } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import type { RecommendLiveRoom } from '#/model/room';
import { CardDeck } from './card_deck';
import type { StackedCard } from './card_supply';
import { likeOwner } from './like_owner';
import { tellFailure } from './prompts';

/** So long, in milliseconds, he waits for the chat that he has asked for. */
const PATIENCE = 5000;

/** The cards of the home page's tab: they fly at once, and the server hears of it behind them. */
export class TabDeck extends CardDeck {
  protected readonly flick = { reach: 20, speed: 100 };
  protected override mayGuide = false;
  /** Hosts to look at once there are no more cards. */
  recommendRooms: readonly RecommendLiveRoom[] = [];

  override onInit() {
    super.onInit();
    void this.#loadRooms();
  }

  protected override onRefresh(isCheck?: true) {
    this.mayGuide = true;
    if (isCheck) this.onCards();
    else this.refresh();
    void this.#loadRooms();
  }

  async #loadRooms() {
    const answer = await untilAnswered(this, () => recommendAction.doGetRecommendList(0));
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

  readonly press = (choice: 'like' | 'chat' | 'pass') => {
    const { front } = this;
    const isLiked = choice !== 'pass';
    if (!front || (isLiked && !this.isImproveInformation()) || !this.mayContact()) return;
    this.track(front, isLiked, choice === 'chat' ? 'news' : 'click');
    this.swipe(front, isLiked, choice === 'chat');
  };

  protected override swipe(card: StackedCard, isLiked: boolean, isContact = false) {
    const answer = untilAnswered(thisLogin(), () => this.report(card, isLiked));
    this.throwOut(card, isLiked);
    void this.#follow(answer, card, isLiked, isContact);
  }

  async #follow(coming: Promise<ApiResponse | undefined>, { user }: StackedCard, isLiked: boolean, isContact: boolean) {
    const since = Date.now();
    const isHere = here();
    const answer = await coming;
    if (!answer) return;
    if (answer.errorCode !== 0) return tellFailure(answer);
    const isGreeted = isLiked && (await likeOwner(user, { isHere }));
    const isWaiting = isContact && Date.now() - since < PATIENCE;
    if (isGreeted && isWaiting && isHere()) void jumpUtil.jumpToImScreenPage(user, { fromPage: 'homepage' });
  }
}
