import type { ReactElement } from 'react';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { askedBy, type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Askers } from './askers';

/** Seconds for which a request can be accepted. */
const SECONDS_TO_AGREE = 30;
/**
 * In milliseconds. A guest's stream can end before his "yes" arrives, which may take this long. Only then does his leaving
 * cancel the request.
 */
const YES_IS_LATE = 15_000;

/** `busy`: another request is open on his phone. */
export type Answer = 'agreed' | 'refused' | 'busy';
/** Why nothing comes of a request. */
export type Failure = Exclude<Answer, 'agreed'> | 'late';
/** What the user does about a request, for the statistics. `click`: he taps yes, `agree`: he could pay for it, too. */
export type Step = 'popup' | 'click' | 'agree' | 'reject' | 'close';

export const secondsSince = (time: number) => Math.trunc((Date.now() - time) / 1000);

/** When it was sent, by the phone's clock: without a connection it arrives late. */
export const whenSaid = ({ sentTime }: Pick<RoomMessageCtrl, 'sentTime'>) =>
  Date.now() - Math.max(0, Dadavav.instance.getServerTimestampInMilliseconds() - sentTime || 0);

/** Somebody wants to leave with others. Every answer belongs to one request. */
export class LeavingRequest {
  /** User ids. Whoever asks has agreed. */
  readonly agreed: Set<number>;
  startedAt = Date.now();
  secondsLeft = SECONDS_TO_AGREE;

  constructor(
    readonly sendUser: UserInfo,
    /** All of them have to agree. */
    readonly people: readonly UserInfo[],
  ) {
    this.agreed = new Set(this.needs(sendUser.id) ? [sendUser.id] : []);
  }

  needs(uid: number | undefined): boolean {
    return this.people.some(({ id }) => id === uid);
  }
  get isAgreed(): boolean {
    return this.people.every(({ id }) => this.agreed.has(id));
  }

  get needsMe(): boolean {
    return this.people.some(({ id }) => isMe(id));
  }
  /** The user hasn't answered yet. */
  get awaitsMe(): boolean {
    return this.people.some(({ id }) => isMe(id) && !this.agreed.has(id));
  }
}

/** People leave a live room together: somebody asks, and they go once all of them have agreed. */
export abstract class LeavingTogether<R extends LeavingRequest = LeavingRequest> extends RoomFeature {
  /** While it waits for answers. */
  request?: R;
  readonly agreeing = this.own(new Act(() => this.#agree()));
  readonly #askers = new Askers();
  protected stopClock = () => {};
  #closePopup = () => {};

  /** Seconds between two requests of one user. */
  protected abstract readonly requestInterval: number;
  /** Gets what they need to go. */
  protected abstract prepare(): Promise<unknown>;
  /** Whether the user can pay for going. If not, he has been told. */
  protected abstract canPay(request: R): Promise<boolean>;
  protected abstract say(answer: Answer, request: R): Promise<unknown>;
  /** All have agreed. */
  protected abstract go(request: R): unknown;
  /** Tells why nothing comes of it. `uid`: who doesn't want it. */
  protected abstract fail(request: R, why: Failure, uid?: number): void;
  protected abstract track(step: Step, request: R): void;

  // Asking.

  /** Asks the user to confirm. The question closes if he or one of `others` leaves the mic. */
  protected isSure(title: string, others: readonly UserInfo[] = []): Promise<boolean | undefined> {
    const people = [Dadavav.instance.currentLogonUser, ...others].flatMap((user) => user?.id ?? []);
    const ask = () => showConfirmDialog({ title, confirmText: '确认' });
    return this.room.onLiveUsersController.askWhileOnLive(people, ask);
  }

  /** Whether the request was sent. If not, the user is told and may ask again at once. */
  protected async isHeard(request: Promise<unknown>): Promise<boolean> {
    const isSent = !!(await request);
    if (!isSent && !this.closed) showToastWidget('邀请没有发出，请稍后重试');
    return isSent && !this.closed;
  }

  /** Whether this user may send a request now. Honest apps keep to the interval; requests that come sooner are ignored. */
  readonly mayAsk = (uid: number) =>
    isMe(uid) || (this.kind.hasMatchmaker && this.#askers.hear(uid, this.requestInterval));

  protected awaitAnswers(request: R, since = Date.now()) {
    this.request = request;
    request.startedAt = since;
    this.stopClock = this.every(1000, () => this.#tick(request));
    if (request.needsMe) void attempt('prepare for leaving', () => this.prepare()); // once all agree, nobody waits for long
    this.update();
  }

  /** Closes with the request. */
  protected showPopup(popup: ReactElement, look?: QuestionLook): Promise<unknown> {
    const show = () => showQuestion(popup, look);
    return askedBy(this, show, (close) => {
      this.#closePopup = close;
    });
  }

  #tick(request: R) {
    const elapsed = secondsSince(request.startedAt);
    request.secondsLeft = Math.max(0, SECONDS_TO_AGREE - elapsed);
    this.update();
    if (elapsed < SECONDS_TO_AGREE) return;
    this.drop();
    this.fail(request, 'late');
  }

  // Answering.

  async #agree() {
    const { request } = this;
    const me = Dadavav.instance.currentLogonUser;
    if (!request?.awaitsMe || !me) return;
    this.track('click', request);
    if (!(await this.canPay(request)) || this.request !== request) return; // it may be over by then
    request.agreed.add(me.id);
    this.update();
    this.track('agree', request);
    await this.say('agreed', request);
    this.#goWhenAgreed(request);
  }

  refuse() {
    const { request } = this;
    if (!request?.awaitsMe) return;
    this.track('reject', request);
    void this.say('refused', request);
    this.drop();
    this.fail(request, 'refused', Dadavav.instance.currentLogonUser?.id);
  }

  /** An answer of somebody else. */
  protected hear(uid: number, answer: Answer, request = this.request) {
    if (!request?.needs(uid) || isMe(uid)) return;
    if (answer !== 'agreed') {
      this.drop();
      return this.fail(request, answer, uid);
    }
    request.agreed.add(uid);
    this.update();
    this.#goWhenAgreed(request);
  }

  #goWhenAgreed(request: R) {
    if (this.request === request && request.isAgreed) this.go(request);
  }

  // The end.

  /** Without one of the people the request is over, unless he has agreed and gone ahead. */
  override onSeatLeft({ publisher }: { publisher?: UserInfo }) {
    const { request } = this;
    const isGone = () => this.request === request && !this.room.checkUserOnLive(publisher?.id);
    this.after(YES_IS_LATE, () => isGone() && this.#dropWithout(publisher?.id));
  }
  /** Leaving the mic withdraws the user's yes, and the others are told. */
  override onOffLive() {
    const { request } = this;
    this.#dropWithout(Dadavav.instance.currentLogonUser?.id);
    if (request && !this.request && !request.awaitsMe) void this.say('refused', request);
  }
  #dropWithout(uid: number | undefined) {
    if (this.request && this.isNeeded(this.request, uid)) this.drop();
  }
  protected isNeeded(request: R, uid: number | undefined): boolean {
    return request.needs(uid);
  }

  /** The request is over, whatever has come of it. */
  drop() {
    this.request = undefined;
    this.stopClock();
    this.#closePopup();
    this.update();
  }
}
