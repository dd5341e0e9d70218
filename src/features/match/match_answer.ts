import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { fromPageManager } from '#/utils/from_page_manager';

/** A match that the user is told of. */
export interface MatchNews {
  user: UserInfo;
  /** In percent. */
  matchValue: number;
  /** The user's own search has found the other. */
  isInviter: boolean;
  /** Where he is still to say yes or no. True: the two are matched. */
  accept?: () => Promise<boolean>;
  refuse?: () => void;
  openChat: () => unknown;
}

/** What the user says to it: one thing, once. */
export class MatchAnswer extends Controller {
  readonly chat = this.own(new Act(() => this.#accept()));
  #isGiven = false;

  constructor(
    readonly news: MatchNews,
    readonly place: 'banner' | 'dialog',
    readonly close: () => void,
  ) {
    super();
  }

  override onInit() {
    this.#track('popup');
  }

  async #accept() {
    if (this.#isGiven) return;
    this.#isGiven = true;
    this.#track('accept');
    const { accept, openChat } = this.news;
    const isHere = here();
    const isMatched = !accept || (await accept());
    this.close();
    if (isMatched && isHere()) openChat();
  }

  readonly decline = () => {
    if (!this.#isGiven) this.#track('close');
    this.giveUp();
  };

  /** He hasn't said anything in time. */
  readonly giveUp = () => {
    if (this.#isGiven) return;
    this.#isGiven = true;
    this.news.refuse?.();
    this.close();
  };

  #track(what: 'popup' | 'accept' | 'close') {
    const { user, isInviter } = this.news;
    maidianApi.upload(`anonymous_private_chat_match_success_${what}`, 'visit', {
      to_uid: String(user.id),
      uid: String(Dadavav.instance.currentLogonUser?.id),
      type: isInviter ? 'to_invite' : 'be_invited',
      ...(this.place === 'banner' && { position: fromPageManager.firstPageRouteName }),
    });
  }
}
