import { Animated } from 'react-native';
import { ApiResponse, asksWhoHeIs } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { int, onOff, record } from '#/base/record';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { BlindDateCornerModel } from '#/model/dating_card';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Turns } from '#/utils/turns';

/** A card on the stack, and how far from its place a finger has taken it. */
export class StackedCard {
  readonly place = new Animated.ValueXY();
  constructor(
    readonly record: BlindDateCornerModel,
    readonly user: UserInfo,
  ) {}
}

class Quota extends record({
  totalNum: int(0),
  slideNum: int(0),
  newLikedNum: int(0),
  /** He can do something for more cards. */
  hasChance: onOff,
  /** He has told enough of himself to like others. */
  canSlideCard: onOff,
}) {}

const FIRST_PAGE = { offset: 0, keyLevel: 0 };

/** Brings the marriage cards of the day, a page at a time. */
export abstract class CardSupply extends Controller {
  /** Those still to be swiped, the front one first. */
  cards: readonly StackedCard[] = [];
  quota?: Quota;
  /** How many the user may still swipe today. */
  remainingCount = 0;
  likedMeList: readonly UserInfo[] = [];
  isFailed = false;
  /** The server hasn't said how many cards there are, though it was asked. */
  protected isUncounted = false;
  /** What he did with cards reaches the server in this order. */
  readonly #reports = new Turns<'swipe'>();
  /** Those of which the server may have heard, though no answer came. */
  readonly #unclear = new Set<number>();
  #page = FIRST_PAGE;
  #asked?: object;
  readonly #swiped = new Set<number>();
  #swipes = 0;

  protected onCards() {}

  get isLoading() {
    return !!this.#asked;
  }

  /** All anew: other cards are wanted, or there are new ones. */
  refresh() {
    this.cards = [];
    this.#swiped.clear();
    this.#page = FIRST_PAGE;
    this.#asked = undefined;
    this.isUncounted = false;
    if (this.remainingCount <= 0) this.quota = undefined; // there may be more by now
    void this.loadQuota();
    void this.loadCards();
    void this.#loadLikedMe();
  }

  /** Tells the server what he did with a card. It takes each card once: after a lost answer, a refusal says that it has it. */
  protected async report({ user: { id } }: StackedCard, isLiked: boolean): Promise<ApiResponse> {
    const answer = await this.#reports.take('swipe', () => blindAction.getBlindSlideCard(isLiked ? 1 : 2, id));
    const isTaken = this.#unclear.has(id) && !answer.isUnknown && !asksWhoHeIs(answer);
    if (answer.isUnknown) this.#unclear.add(id);
    return isTaken ? new ApiResponse(0) : answer;
  }

  override onInit() {
    // He has looked at the page of a card's owner, and wants to hear no more of him.
    this.listen('user.blocked', (uid) => {
      this.cards = this.cards.filter(({ user }) => user.id !== uid);
      this.#loadMore();
      this.update();
    });
  }

  protected take(card: StackedCard) {
    this.cards = this.cards.filter((one) => one !== card);
    this.#swiped.add(card.user.id);
    this.#swipes++;
    this.remainingCount--;
    this.#loadMore();
  }

  async loadQuota() {
    await this.#reported();
    const swipes = this.#swipes;
    const answer = await this.whileOpen(blindAction.getBlindSlideNum());
    const quota = answer?.read((data) => Quota.fromJson(data));
    this.isUncounted = !quota;
    if (!quota) return this.update();
    this.quota = quota;
    this.remainingCount = Math.max(0, quota.totalNum - quota.slideNum - (this.#swipes - swipes));
    if (quota.hasChance) maidianApi.upload('edit_blindcard_add_show', 'visit');
    this.#loadMore();
    this.onCards();
  }

  /** The server counts, and leaves out, what it has heard of. */
  readonly #reported = () => this.#reports.take('swipe', async () => {});

  #loadMore() {
    if (this.cards.length <= 2 && this.cards.length < this.remainingCount) void this.loadCards();
  }

  readonly loadCards = async () => {
    if (this.#asked) return;
    const asked = {};
    this.#asked = asked;
    this.update();
    await this.#reported();
    const { offset, keyLevel } = this.#page;
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const filter = [getRequestAgeParam(), getRequestAreaParam()] as const;
    const answer = await blindAction.getBlindDateCornerList(offset, keyLevel, ...filter);
    if (this.closed || this.#asked !== asked) return;
    this.#asked = undefined;
    this.isFailed = !!answer && !this.#add(answer);
    if (this.isFailed && answer?.errorMsg) showToastWidget(answer.errorMsg);
    this.onCards();
  };

  #add(answer: ApiResponse): boolean {
    const page = answer.read(({ list, offset, key_level }) => ({
      records: readEach(list, BlindDateCornerModel),
      next: { offset: int(0).read(offset ?? 0), keyLevel: int(0).read(key_level ?? 0) },
    }));
    if (!page) return false;
    this.#page = page.next;
    const known = new Set([...this.#swiped, ...this.cards.map(({ user }) => user.id)]);
    const fresh = page.records.flatMap((record) =>
      record.user && record.blindDateCard && !known.has(record.user.id) ? new StackedCard(record, record.user) : [],
    );
    this.cards = [...this.cards, ...fresh];
    return true;
  }

  async #loadLikedMe() {
    const answer = await this.whileOpen(blindAction.getBlindSlideBelikedList(0));
    this.likedMeList = answer?.read(({ list }) => readEach(list, UserInfo)) ?? this.likedMeList;
    this.update();
  }
}
