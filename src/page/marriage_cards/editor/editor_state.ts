/*
 * Holds the answers, texts, photos and current step of a marriage card, and publishes it. The
 * constructor fills cardParams from a copy of the user's profile; onInit adds saved drafts, then
 * the existing card's texts where there is no draft. Pickers store through `answer` and text
 * fields through `write`, and both call update so that the page redraws. On the last step `next`
 * runs `publishing`, which uploads the photos, sends the card, and on success clears the drafts
 * and tells the rest of the app.
 */
import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { announce, toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { here, nav, type Route } from '#/base/navigation';
import type { Json } from '#/base/record';
import { PhotoChoice, uploadPhotos } from '#/components/photo_choice';
import { Act } from '#/control/act';
import { needWashWhite } from '#/control/risk_control_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { copyOfSelf } from '#/control/user/update_self';
import { askPhotoWay } from '#/features/avatar/quick_upload_avatar';
import { handleRefreshBlindDateCard, ownMarriageCard } from '#/features/marriage_cards/marriage_card';
import { Dadavav } from '#/model/dadavav';
import { getDraft, setDraft } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { type CardDraft, type CardQuestion, isAnswered, isFilled, textOf } from './questions';
import { type CardText, stepsOf } from './steps';

/** Answers that the card takes over from the profile. */
const OF_PROFILE = [
  'age',
  'hometown',
  'marriage_status',
  'height',
  'marriage_plan',
  'monthly_income',
  'house_status',
  'car_status',
  'friend_ages',
  'friend_heights',
  'friend_locations',
  'friend_hometown',
  'house_require',
  'car_require',
  'smoke_require',
  'liquor_require',
  'friend_salaries',
];
/**
 * These names are keys of the drafts as well as of `texts`. A text missing here would be neither
 * restored nor cleared after publishing.
 */
const FIELDS = ['introduce_oneself', 'friend_require'] as const;
const FEWEST_PHOTOS = 3;

/** The user's marriage card while it is made or changed, a step at a time. */
export class CardEditor extends Controller implements CardDraft {
  /**
   * Has to stay above cardParams and steps, whose initialisers read it.
   */
  readonly userCopy = copyOfSelf();
  readonly cardParams: Json = { personality_tag: this.userCopy.getCheckPersonalityTag };
  /** The profile's answers, which the pickers start from. */
  readonly #profile: Json;
  /** Missing until written or loaded. The server keeps the texts that it isn't sent. */
  readonly texts: Partial<Record<CardText, string>> = {};
  readonly steps = stepsOf(this.userCopy.gender);
  stepIndex = 0;
  readonly choice = this.own(new PhotoChoice());
  readonly publishing = this.own(new Act(() => this.#publish()));

  constructor(
    readonly route: Route,
    /** The page below shows the card. */
    readonly openedFromMyCard: boolean,
    /** Publishing gives the user more cards to swipe. */
    readonly updateSlideCount: boolean,
  ) {
    super();
    const profile = this.userCopy.toJson();
    for (const key of OF_PROFILE) this.cardParams[key] = profile[key];
    // Copied after the loop, so it includes the personality tag and the profile's answers. It
    // stays as it is while cardParams changes.
    this.#profile = { ...this.cardParams };
  }

  override async onInit() {
    maidianApi.upload('blindcard_compose_show', 'visit');
    // Drafts go in before the request, so they show at once and take precedence over the old
    // card's words.
    for (const field of FIELDS) if (getDraft(field)) this.texts[field] = getDraft(field);
    const card = await this.whileOpen(ownMarriageCard());
    // Texts that didn't load stay missing instead of becoming empty, so publishing doesn't send
    // them.
    if (!card) return;
    this.texts.introduce_oneself ||= card.introduceOneself;
    this.texts.friend_require ||= card.friendRequire;
    this.update();
  }

  get isLast() {
    return this.stepIndex === this.steps.length - 1;
  }

  get nextEnabled(): boolean {
    const step = this.steps[this.stepIndex];
    // A step with a text field can be passed with nothing written.
    if (!step || 'field' in step) return true;
    if ('photos' in step) return this.choice.photos.length >= FEWEST_PHOTOS;
    return step.questions.every((question) => isAnswered(this, question));
  }

  readonly answer = async (question: CardQuestion) => {
    // Taken from the profile, not from cardParams: after a different choice the picker is again
    // given the profile's answer.
    const before = textOf({ userCopy: this.userCopy, cardParams: this.#profile }, question);
    const value = await this.whileOpen(question.ask(this, before));
    // Either result leaves the earlier answer in place. A 0 is stored, but isFilled still counts
    // it as open.
    if (value === undefined || value === '') return;
    this.cardParams[question.key] = value;
    this.update();
  };

  /** Kept as a draft, as Android may end the app while its camera is open. */
  write(field: CardText, text: string) {
    setDraft(field, text);
    this.texts[field] = text;
    this.update();
  }

  /**
   * Doesn't check nextEnabled; the page withholds the handler instead. On the last step the index
   * stays put, which keeps it below steps.length.
   */
  readonly next = () => {
    if (this.isLast) {
      maidianApi.upload('blindcard_compose_complete', 'click');
      void this.publishing.run();
      return;
    }
    this.stepIndex++;
    this.update();
  };

  readonly previous = () => {
    if (this.stepIndex === 0) return;
    this.stepIndex--;
    this.update();
  };

  readonly leave = () => {
    this.trackQuit();
    nav.remove(this.route);
  };

  readonly trackQuit = () => {
    // Pages are counted from 1, so index 0 is reported as 1.
    const about = { gender: String(this.userCopy.gender), page: String(this.stepIndex + 1) };
    maidianApi.upload('blindcard_compose_quit', 'click', about);
  };

  readonly pickImage = async () => {
    if (needWashWhite()) return;
    const { MOST } = PhotoChoice;
    if (this.choice.photos.length >= MOST) return showToastWidget(`最多选择${MOST}张照片`);
    // A result other than the two ways below, such as none at all, adds nothing.
    const way = await this.whileOpen(askPhotoWay({ title: '上传3-9张生活照', subtitle: '上传本人真实的个人正脸照' }));
    if (way === 'picture') {
      TrackEventIdUploadAvatar.trackHeadMyPopWayPicture();
      await this.choice.add();
    } else if (way === 'camera') {
      TrackEventIdUploadAvatar.trackHeadMyPopWayCamera();
      await this.choice.shoot();
    }
  };

  async #publish() {
    const { id = 0 } = this.userCopy;
    // Taken before the first await, so that it refers to where the user was when publishing began.
    const isHere = here();
    showToastWidget('图片上传中，请等待');
    const urls = await uploadPhotos(this.choice.photos, () => this.closed);
    if (!urls?.length) return; // the user was told why
    // Three URLs a, b and c are sent as `a,b,c`. Texts that were never set have no key here and so
    // aren't part of the card.
    const card = { ...this.#answers, ...this.texts, images: urls.join(',') };
    const answer = await blindAction.publishBlindMessage(id, card, this.updateSlideCount);
    if (answer.errorCode === 0) this.#finish(isHere);
    else toastFailure(answer);
    return answer;
  }

  /**
   * Drops answers that are still open: an age of 999 with a height of 170 leaves the height alone.
   */
  get #answers(): Json {
    return Object.fromEntries(Object.entries(this.cardParams).filter(([key]) => isFilled(this, key)));
  }

  /**
   * The card is published by now, so the drafts are cleared and the announcements made even if the
   * editor has been closed; only the navigation depends on that.
   */
  #finish(isHere: () => boolean) {
    forgetWords();
    void handleRefreshBlindDateCard();
    const { friend_ages, friend_locations } = this.#answers as { friend_ages?: string; friend_locations?: string };
    announce('update_user_area_age', { friend_ages, friend_locations });
    announce('update-nearby-list');
    announce('refresh_blind_date_data', undefined);
    const user = Dadavav.instance.currentLogonUser;
    if (this.closed) return;
    // Someone who came from the card's page finds it again below, and someone who has moved on
    // isn't pulled away. Otherwise the card's page is opened.
    if (this.openedFromMyCard || !isHere()) nav.remove(this.route);
    else if (user) void nav.push('/blind_date_my_card_b', { user });
  }
}

function forgetWords() {
  // An empty draft is falsy, so onInit treats it as none.
  for (const field of FIELDS) setDraft(field, '');
}
