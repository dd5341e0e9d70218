import type { ReactElement } from 'react';
import { Act } from '#/control/act';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { askedBy, type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The others have this long to agree. */
const SECONDS_TO_AGREE = 30;

/** `busy`: the user who is asked already has another request to answer. */
export type Answer = 'agreed' | 'refused' | 'busy';
/** Why a request has failed. */
export type Failure = Exclude<Answer, 'agreed'> | 'late';
/** What the user does about a request, for the statistics. `click`: taps yes, `agree`: can pay as well. */
export type Step = 'popup' | 'click' | 'agree' | 'reject' | 'close';

export const secondsSince = (time: number) => Math.trunc((Date.now() - time) / 1000);

/** A user's request to leave with others. */
export class LeavingRequest {
  /** The ids of those who have agreed, the sender among them. */
  readonly agreed: Set<number>;
  startedAt = Date.now();
  secondsLeft = SECONDS_TO_AGREE;

  constructor(
    readonly sendUser: UserInfo,
    /** Everybody who has to agree. */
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

/**
 * People leave a live room together: one of them asks, and they go once everybody who has to has agreed.
 *
 * The life of a request is here. The two ways to leave, `CompanyDate` and `PrivateConversion`, begin it with `awaitAnswers`
 * and fill in the abstract steps.
 */
export abstract class LeavingTogether<R extends LeavingRequest = LeavingRequest> extends RoomFeature {
  /** The request that waits for answers. */
  request?: R;
  readonly agreeing = this.own(new Act(() => this.#agree()));
  protected stopClock = () => {};
  #closePopup = () => {};

  /** Whether the user can pay for going. If not, a dialog has said so. */
  protected abstract canPay(request: R): Promise<boolean>;
  /** Sends the user's answer to the others. */
  protected abstract sendAnswer(answer: Answer, request: R): Promise<unknown>;
  protected abstract onAllAgreed(request: R): unknown;
  /** The request has ended without agreement. `uid`: who has refused. */
  protected abstract onFailed(request: R, why: Failure, uid?: number): void;
  protected abstract track(step: Step, request: R): void;

  // Asking.

  /** Whether the request has reached the others. If not, a toast says so. */
  protected async wasSent(sending: Promise<unknown>): Promise<boolean> {
    const isSent = !!(await sending);
    if (!isSent && !this.closed) showToastWidget('邀请没有发出，请稍后重试');
    return isSent && !this.closed;
  }

  protected awaitAnswers(request: R) {
    this.request = request;
    this.stopClock = this.every(1000, () => this.#tick(request));
    this.update();
  }

  /** The popup closes when the request ends. */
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
    if (elapsed >= SECONDS_TO_AGREE) this.#fail(request, 'late');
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
    await this.sendAnswer('agreed', request);
    this.#goWhenAgreed(request);
  }

  refuse() {
    const { request } = this;
    if (!request?.awaitsMe) return;
    this.track('reject', request);
    void this.sendAnswer('refused', request);
    this.#fail(request, 'refused', Dadavav.instance.currentLogonUser?.id);
  }

  /** Another user's answer. */
  protected receiveAnswer(uid: number, answer: Answer) {
    const { request } = this;
    if (!request?.needs(uid) || isMe(uid)) return;
    if (answer !== 'agreed') return this.#fail(request, answer, uid);
    request.agreed.add(uid);
    this.update();
    this.#goWhenAgreed(request);
  }

  #goWhenAgreed(request: R) {
    if (this.request === request && request.isAgreed) this.onAllAgreed(request);
  }

  // The end.

  #fail(request: R, why: Failure, uid?: number) {
    this.drop();
    this.onFailed(request, why, uid);
  }

  /** Gives the request up. */
  drop() {
    this.endRequest();
  }

  /** Ends the request and closes its popup. */
  protected endRequest() {
    this.request = undefined;
    this.stopClock();
    this.#closePopup();
    this.update();
  }
}
