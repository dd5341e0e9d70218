import { maidianApi } from '#/api/maidian';
import { Controller, registry } from '#/base/controller';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { fromPageManager } from '#/utils/from_page_manager';
import { MatchController } from './match_controller';

/** A match, as the user is told of it. */
export interface MatchNews {
  user: UserInfo;
  /** In percent. */
  matchValue: number;
  /** The user's own search has found it. */
  isInviter: boolean;
  /** Set if the user still has to agree. Gives whether the two are matched. */
  accept?: () => Promise<boolean>;
  openChat: () => unknown;
}

/** The user's answer to the news of a match. */
export class MatchAnswer extends Controller {
  readonly chat = this.own(new Act(() => this.#accept()));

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
    this.#track('accept');
    const { accept, openChat } = this.news;
    const isHere = here();
    const isMatched = !accept || (await accept());
    this.close();
    if (isMatched && isHere()) openChat();
  }

  /** The user closes the news. Closing a banner also refuses a match that both have accepted. */
  readonly decline = () => {
    if (this.chat.isUnderWay()) return;
    this.#track('close');
    this.#end(this.place === 'banner' || !!this.news.accept);
  };

  /** The user hasn't answered in time. */
  readonly giveUp = () => {
    if (!this.chat.isUnderWay()) this.#end(!!this.news.accept);
  };

  #end(isRefused: boolean) {
    if (isRefused) registry.find(MatchController)?.matchRefuse(this.news.user.id);
    this.close();
  }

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
