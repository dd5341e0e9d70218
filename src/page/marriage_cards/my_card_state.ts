/*
 * Loads a user's marriage card and derives from its status what the page may offer. The status
 * isn't stored on its own: the getters read it from `cornerModel`, so replacing or clearing the
 * model changes them all at once. Two events and the retry lead to the same `load`, and a deletion
 * clears the card first and then announces itself by one of these events, which loads again.
 */
import { blindAction } from '#/api/blind_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { text } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { publishMarriageCard } from '#/features/marriage_cards/marriage_card';
import { backToRoomPage } from '#/features/room/room_pages';
import { Dadavav, isMe } from '#/model/dadavav';
import { type BlindDateCardModel, BlindDateCornerModel, BlindDateStatusUrlModel } from '#/model/dating_card';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  // Merged into the app's list of events, so that emitting and listening to this name are
  // type-checked.
  interface AppEvents {
    /** The user's marriage card was deleted. */
    refresh_my_blind_card: undefined;
  }
}

/**
 * The numbers are compared with the status sent by the server, so the order must stay: none is 0,
 * published 1, in review 2, refused 3.
 */
enum Status {
  none,
  published,
  inReview,
  refused,
}

/**
 * The values are field names of `BlindDateStatusUrlModel`, used to look up the picture's address.
 * `none` is left out on purpose of `hasCard`, which takes a status listed here as proof of a card.
 */
const STAMPS: Partial<Record<number, 'publish' | 'verify' | 'notPass'>> = {
  [Status.published]: 'publish',
  [Status.inReview]: 'verify',
  [Status.refused]: 'notPass',
};

export class MyCardState extends Controller {
  readonly isOwn: boolean;
  readonly title: string;
  /** Missing where the user has no card. */
  cornerModel?: BlindDateCornerModel;
  statusImageUrl = '';
  /** The server has said whether there is a card. */
  isKnown = false;
  /**
   * Speaks of the latest load only; `isKnown` and the card of an earlier load stay when this turns
   * true.
   */
  isFailed = false;
  readonly #deleting = this.own(new Act(blindAction.deleteBlindDateCard));

  constructor(readonly user: UserInfo) {
    super();
    this.isOwn = isMe(user.id);
    this.title = this.isOwn ? '我的征婚卡' : `${user.nick}征婚卡`;
  }

  override onInit() {
    this.listen('refresh_my_blind_card', this.load);
    this.listen('refresh_my_blind_card_h5', this.load);
    void this.load();
  }

  get #card(): BlindDateCardModel | undefined {
    return this.cornerModel?.blindDateCard;
  }

  get #status(): number {
    // No card and a card without a status both count as `none`.
    return this.#card?.status ?? Status.none;
  }

  get isPublished() {
    return this.#status === Status.published;
  }

  /** A card with a known status. */
  get hasCard() {
    return this.#status in STAMPS;
  }

  get canPublish() {
    // Only a card in review, or one with a number not listed, blocks the button. With status 2 it
    // is off, with 3 the user can try again.
    return [Status.none, Status.published, Status.refused].includes(this.#status);
  }

  get bottomTitle() {
    return this.isPublished || this.#status === Status.refused ? '去修改征婚信息' : '去发布我的征婚信息';
  }

  /**
   * An arrow function, as it is handed on as a listener and as the retry callback. Without an
   * answer the load counts as failed but no toast appears; an answer that can't be read is shown
   * as one. In both cases the earlier card is kept.
   */
  readonly load = async () => {
    const answer = await this.whileOpen(blindAction.getMyBlindDateCardDetailInfo(this.user.id));
    // Missing objects become empty ones, so an answer without a card still reads as a success and
    // not as a failure.
    const found = answer?.read(({ blind_date_card, status_url }) => ({
      model: BlindDateCornerModel.fromJson({ blind_date_card: blind_date_card ?? {} }),
      stamps: BlindDateStatusUrlModel.fromJson(status_url ?? {}),
    }));
    this.isFailed = !found;
    if (found) this.#take(found.model, found.stamps);
    else if (answer) toastFailure(answer);
    this.update();
  };

  #take(model: BlindDateCornerModel, stamps: BlindDateStatusUrlModel) {
    this.isKnown = true;
    const user = (this.isOwn && Dadavav.instance.currentLogonUser) || this.user; // publishing changes the profile, too
    // The card alone was parsed from the answer, so the user is added here. A card without an id
    // counts as no card.
    this.cornerModel = model.blindDateCard?.id ? Object.assign(model, { user }) : undefined;
    // Must follow the assignment above, since `#status` is read from `cornerModel`; earlier it
    // would give the stamp of the previous card.
    const stamp = STAMPS[this.#status];
    // Visitors get no stamp, and the address is emptied for them and for a status without one, so
    // an old stamp doesn't linger.
    this.statusImageUrl = this.isOwn && stamp ? text('').read(stamps[stamp]) : '';
  }

  readonly publish = () => publishMarriageCard('blindcard', { is_from_blind_date_my_card: true });

  async deleteCard() {
    // Taken before the dialog, so the card that was on the screen when the user was asked is the
    // one deleted, even if a load replaces it meanwhile.
    const id = this.#card?.id;
    const question = { title: '确定要删除征婚卡片吗?', confirmText: '确认', destructive: true };
    if (!id || !(await this.whileOpen(showConfirmDialog(question)))) return;
    const answer = await this.#deleting.run(id);
    if (!answer) return;
    // The card stays on the screen when the server refuses.
    if (answer.errorCode !== 0) return toastFailure(answer);
    // Cleared before the event, because the reload takes time and may fail; the page shows no
    // deleted card in between.
    this.cornerModel = undefined;
    this.statusImageUrl = '';
    emiter.emit('refresh_my_blind_card');
    showToastWidget('删除成功');
  }

  /** Goes back past the editor and whatever led to it. */
  readonly leave = () => backToRoomPage(['/blind_date_index_b', '/im_screen']);
}
