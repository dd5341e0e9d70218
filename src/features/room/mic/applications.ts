import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import type { UserInfo } from '#/model/user';
import type { MicApplicants, RoomRequestJoinLiveUsersChangedListener } from '../people/applicants';

/** How long an applicant is shown, and how long the card slides, in milliseconds. */
const SHOWN = 20_000;
export const SLIDE = 400;

/** Shows applicants for the mic to the host, one after the other. */
export class Applications extends Controller implements RoomRequestJoinLiveUsersChangedListener {
  /** The applicant on the card, until it has slid away. */
  currentUser?: UserInfo;
  isOut = false;
  readonly #pendingUsers: UserInfo[] = [];
  #endTurn = () => {};
  #isLeaving = false;
  readonly accept = this.own(new Act(() => this.#accept()));

  /** `letIn` returns true if the card is to close. */
  constructor(
    readonly applicants: MicApplicants,
    readonly letIn: (user: UserInfo) => Promise<boolean>,
  ) {
    super();
  }

  override onInit() {
    const { applicants } = this;
    this.atClose(applicants.registerRequestJoinLiveUsersChangedListener(this));
    for (const user of applicants.users) this.onRequestJoinLiveUserAdd(user);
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

  /** Hides the card and shows the next applicant. This one's application stays. */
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
    const user = this.currentUser;
    if (user && (await this.letIn(user)) && this.currentUser === user) this.pullBack();
  }
}
