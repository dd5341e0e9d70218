import { Animated, Easing } from 'react-native';
import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { glide, nativeDriver } from '#/base/motion';
import { int, onOff, record } from '#/base/record';
import { screen } from '#/base/screen';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { getSliverDataShowToast, setSliverDataShowToast } from '#/utils/prefs/social';
import { readEach } from '#/utils/read_each';
import { CardRows, type StackedCard } from './card_rows';
import { askToImprove, isCertified, mayContactMore, showRealNameCertificateTip } from './prompts';

class Quota extends record({
  totalNum: int(0),
  slideNum: int(0),
  newLikedNum: int(0),
  /** The user can do something to get more cards. */
  hasChance: onOff,
  /** The profile is complete enough to like others. */
  canSlideCard: onOff,
}) {}

/** The search animation shows at least this long, in milliseconds. */
const FINDING = 2000;
/** Milliseconds in which a released card flies away or back. */
const MOVING = 300;
const OUT_OF_SIGHT = screen.width * 1.4;
/** A card that is released farther out than this, in points, flies away at any speed. */
const FAR = 100;

/** The day's stack of marriage cards: loading, swiping, and the prompts around it. */
export abstract class CardDeck extends Controller {
  readonly cards = this.own(new CardRows());
  /** The place of the front card in `cards`. */
  index = 0;
  /** Cards that can still be swiped today, the front one included. */
  left = 0;
  /** The front card is flying away. */
  isFlying = false;
  quota?: Quota;
  hasQuotaFailed = false;
  likedMeList: readonly UserInfo[] = [];
  cardsVisible = false;
  showGuide = false;
  showUploadAvatarBar = !!Dadavav.instance.currentLogonUser?.lacksPortrait;
  /** A card that is released nearer than `FAR` flies away above this distance (points) and speed (points a second). */
  protected abstract readonly flick: { reach: number; speed: number };
  /** Whether the guide to swiping shows with the first cards. */
  protected mayGuide = true;
  readonly #opened = Date.now();
  #stopFinding = () => {};

  /** Whether the front card may be dragged to that side. If not, a prompt has told why. */
  abstract mayDrag(isLiked: boolean): boolean;
  protected abstract swipe(card: StackedCard, isLiked: boolean): void;
  /** The user has accepted the offer to certify. */
  protected abstract certify(): void;

  override onInit() {
    if (Dadavav.instance.currentLogonUser?.defaultPortrait === 1) maidianApi.upload('head_blindcard_show', 'visit');
    if (!isCertified()) maidianApi.upload('realname_blindcard_add_show', 'visit');
    maidianApi.upload('blindcorner_show', 'visit');
    this.atClose(this.cards.subscribe(() => this.update()));
    this.listen('refresh_blind_date_data', (isCheck) => this.onRefresh(isCheck));
    this.listen('current_user_info.update', () => {
      this.showUploadAvatarBar = !!Dadavav.instance.currentLogonUser?.lacksPortrait;
      this.update();
    });
    this.refresh();
  }

  override onClose() {
    const duration = String(Math.floor((Date.now() - this.#opened) / 1000));
    maidianApi.upload('blindcorner_close', 'visit', { duration });
  }

  protected onRefresh(_isCheck?: true) {
    this.refresh();
  }

  /** The front card and the one behind it. */
  get stack(): readonly StackedCard[] {
    return this.cards.rows.slice(this.index, this.index + Math.min(2, this.left));
  }

  /** The card that can be swiped now. */
  get front(): StackedCard | undefined {
    return this.isFlying || !this.cardsVisible ? undefined : this.stack[0];
  }

  get state(): 'finding' | 'cards' | 'failed' | 'empty' {
    if (!this.cardsVisible) return 'finding';
    if (this.stack.length) return 'cards';
    if (!this.quota) return this.hasQuotaFailed ? 'failed' : 'finding';
    if (this.left <= 0) return 'empty';
    if (this.cards.isLoading) return 'finding';
    return this.cards.hasFailed ? 'failed' : 'empty';
  }

  /** Loads everything anew: the filters have changed, or new cards have come. */
  refresh() {
    this.cards.rows = [];
    this.index = 0;
    this.left = 0;
    this.isFlying = false;
    this.quota = undefined;
    this.hasQuotaFailed = false;
    this.cardsVisible = false;
    void this.loadQuota();
    void this.cards.refresh();
    void this.#loadLikedMe();
    this.#stopFinding();
    this.#stopFinding = this.after(FINDING, () => {
      this.cardsVisible = true;
      if (this.mayGuide) this.showFirstToast();
      this.update();
    });
    this.update();
  }

  /** `isOver`: the last card is gone. The server may not have counted its swipe yet, so `left` stays. */
  async loadQuota({ isOver = false } = {}) {
    const answer = await this.whileOpen(blindAction.getBlindSlideNum());
    const quota = answer?.read((data) => Quota.fromJson(data));
    this.hasQuotaFailed = !quota;
    if (quota) {
      this.quota = quota;
      if (!isOver) this.left = Math.max(0, quota.totalNum - quota.slideNum);
      if (quota.hasChance) maidianApi.upload('edit_blindcard_add_show', 'visit');
    }
    this.update();
  }

  async #loadLikedMe() {
    const answer = await this.whileOpen(blindAction.getBlindSlideBelikedList(0));
    this.likedMeList = answer?.read(({ list }) => readEach(list, UserInfo)) ?? this.likedMeList;
    this.update();
  }

  /** The front card was released. */
  readonly release = (card: StackedCard, dx: number, speed: number) => {
    const goes = Math.abs(dx) > FAR || (speed > this.flick.speed && Math.abs(dx) > this.flick.reach);
    if (card !== this.front || !goes || (dx > 0 && !this.isImproveInformation())) return this.rebound(card);
    this.track(card, dx > FAR, 'slide'); // a short flick has always been counted as a "nope"
    this.swipe(card, dx > 0);
  };

  readonly rebound = ({ place }: StackedCard) => {
    glide(place.x, { to: 0, ms: MOVING });
    glide(place.y, { to: 0, ms: MOVING });
  };

  /** The card flies off the page, and the next one takes its place. */
  protected throwOut(card: StackedCard, isLiked: boolean) {
    if (this.closed || card !== this.stack[0]) return;
    this.endGuide();
    this.isFlying = true;
    this.update();
    const easing = Easing.out(Easing.quad);
    glide(card.place.x, { to: isLiked ? OUT_OF_SIGHT : -OUT_OF_SIGHT, ms: MOVING, easing }, () => this.#advance());
  }

  #advance() {
    if (this.closed || !this.isFlying) return;
    this.isFlying = false;
    this.index++;
    this.left--;
    if (this.cards.rows.length - this.index <= 2) void (this.cards.hasFailed ? this.cards.retry() : this.cards.more());
    if (!this.stack.length) {
      maidianApi.upload('blindcorner_blank_show', 'visit');
      void this.loadQuota({ isOver: true });
    }
    this.update();
  }

  protected track(card: StackedCard, isLiked: boolean, way: 'slide' | 'click' | 'news') {
    const tips = card.record.cardMatchDesc || 'none';
    const about = { type: isLiked ? 'like' : 'nope', to_uid: card.user.id, way, tips };
    maidianApi.upload('blindcard_act', 'visit', about);
  }

  /** Whether the profile is complete enough to like others. If not, a dialog leads to the profile's editor. */
  protected isImproveInformation(): boolean {
    if (this.quota?.canSlideCard) return true;
    void askToImprove();
    return false;
  }

  /** Women who have contacted many card owners today are asked to certify first. */
  protected mayContact(certify = () => this.certify()): boolean {
    if (mayContactMore()) return true;
    void this.whileOpen(showRealNameCertificateTip()).then((isWanted) => isWanted && certify());
    return false;
  }

  /** Shows once per user which side means what: the front card moves to both. */
  protected showFirstToast() {
    const { front } = this;
    if (!front || !getSliverDataShowToast()) return;
    setSliverDataShowToast();
    this.showGuide = true;
    const to = (toValue: number, duration: number) =>
      Animated.timing(front.place.x, { toValue, duration, useNativeDriver: nativeDriver });
    const steps = [to(0, 500), to(-90, 800), to(0, 500), to(0, 500), to(90, 700), to(0, 500)];
    Animated.sequence(steps).start(this.endGuide);
  }

  readonly endGuide = () => {
    this.showGuide = false;
    this.update();
  };

  readonly closeUploadAvatarBar = () => {
    maidianApi.upload('head_blindcard_close', 'visit');
    this.showUploadAvatarBar = false;
    this.update();
  };
}
