import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import type { RoomRequestJoinLiveUsersChangedListener } from '#/control/room/people/applicants';
import type { RoomController } from '#/control/room/room_controller';
import type { UserInfo } from '#/model/user';

declare module '#/base/events' {
  interface AppEvents {
    'pull-back-request-join-live-user-tips': undefined;
  }
}

/** So long somebody is shown, and so long he takes to come or go, in milliseconds. */
const SHOWN = 20_000;
export const SLIDE = 400;

/** Shows a host those who ask for the mic, one after the other. */
export class Applications extends Controller implements RoomRequestJoinLiveUsersChangedListener {
  /** Who is on the card, until it has slid away. */
  currentUser?: UserInfo;
  isOut = false;
  readonly #pendingUsers: UserInfo[] = [];
  #endTurn = () => {};
  #isLeaving = false;
  readonly accept = this.own(new Act(() => this.#accept()));

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    const { requestJoinLiveUsersController: applicants } = this.room;
    this.atClose(applicants.registerRequestJoinLiveUsersChangedListener(this));
    this.listen('pull-back-request-join-live-user-tips', () => this.pullBack());
    for (const { user } of applicants.requestUsers) this.onRequestJoinLiveUserAdd(user);
  }

  onRequestJoinLiveUserAdd(user: UserInfo) {
    const isKnown = [this.isOut && this.currentUser, ...this.#pendingUsers].some(
      (other) => other && other.id === user.id,
    );
    if (isKnown) return;
    this.#pendingUsers.push(user);
    if (!this.isOut && !this.#isLeaving) this.#showNext();
  }

  onRequestJoinLiveUserRemove({ id }: UserInfo) {
    const at = this.#pendingUsers.findIndex((user) => user.id === id);
    if (at >= 0) this.#pendingUsers.splice(at, 1);
    else if (this.currentUser?.id === id) this.pullBack();
  }

  #showNext() {
    const user = this.#pendingUsers.shift();
    this.currentUser = user;
    if (!user) return this.update();
    this.isOut = true;
    this.#endTurn = this.after(SHOWN - SLIDE, () => this.pullBack());
    this.update();
  }

  /** The next one follows him. His application stays as it is. */
  pullBack() {
    if (!this.isOut) return;
    this.#endTurn();
    this.isOut = false;
    this.#isLeaving = true;
    this.update();
    this.after(SLIDE, () => {
      this.#isLeaving = false;
      this.#showNext();
    });
  }

  async #accept() {
    const { requestJoinLiveUsersController: applicants } = this.room;
    const request = applicants.checkUserHasRequestToJoinLive(this.currentUser?.id);
    const isLetIn = request && (await applicants.handleAcceptJoinLiveRequest(request));
    Logger.info(`accept request user ${request?.user.nick}:${request?.user.id} with result: ${isLetIn}`);
    if (!request || this.currentUser?.id === request.user.id) this.pullBack();
  }
}
