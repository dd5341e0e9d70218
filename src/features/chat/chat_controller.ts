import { Controller } from '#/base/controller';
import { settings } from '#/config/settings';
import { trackChatHalfShow, trackHiHalfShow, trackNewsShowChat } from '#/control/track/track_social';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import type { ConversationType } from '#/platform/im/types';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { attempt } from '#/utils/attempt';
import type { ChatFeature, Hook, HookArgs } from './chat_feature';
import { ChatMessages } from './message_list';
import { privateChats, registerImMessageDispatcher } from './open_chats';
import { type ChatKind, type PartType, partsOf } from './parts';
import { receiveChats } from './receive';
import { TextComposerController } from './text_composer_controller';

export interface ChatAbout {
  kind: ChatKind;
  /** The other user of a private chat. */
  user?: UserInfo;
  /** The club, in its chat. */
  group?: Group;
  /** The page that opened the chat, by its name in the statistics. */
  fromPage?: string;
  /** The token of the list in which the other was found. */
  token?: string;
  /** False for a chat in a half-height sheet. */
  isFullPage?: boolean;
  /** Without pendants in its head. */
  hidesActivities?: boolean;
  /** The question by which two strangers were matched. */
  questionId?: number;
  /** Sends the first text in its own way, as a greeting. */
  first?: (words: string) => unknown;
  /** Offers a video call in a half chat. */
  showVideoIcon?: boolean;
}

/** An open chat of any kind: its messages, its composer, and whatever `parts.ts` adds to them. */
export class ChatController extends Controller {
  readonly conversationType: ConversationType;
  readonly targetId: string;
  readonly messages: ChatMessages;
  readonly composer: TextComposerController;
  /** Another page covers the chat: new messages stay unread. */
  isCovered = false;
  /** Ends once the other's record is up to date. */
  refreshed: Promise<unknown> = Promise.resolve();
  readonly #parts: ChatFeature[];

  constructor(readonly about: ChatAbout) {
    super();
    this.conversationType = about.group ? 3 : this.isOfficial ? 6 : 1;
    this.targetId = String(about.group?.gid ?? about.user?.id ?? 0);
    const kinds: PartType[] = [ChatMessages, TextComposerController, ...partsOf[about.kind]];
    this.#parts = kinds.map((Part) => new Part(this));
    [this.messages, this.composer] = this.#parts as [ChatMessages, TextComposerController];
  }

  override onInit() {
    for (const part of this.#parts) this.own(part);
    const { kind, user, isFullPage, fromPage = '' } = this.about;
    if (kind === 'half') trackHiHalfShow({ target_id: this.targetId, from_page: fromPage });
    else if (kind === 'full' && !isFullPage) trackChatHalfShow();
    if (user) {
      privateChats.push(this);
      this.atClose(() => privateChats.splice(privateChats.indexOf(this), 1));
      void LocalNotification.cancelAllNotification();
    }
    receiveChats(); // the start of the app may not have done so yet
    this.atClose(registerImMessageDispatcher(this.conversationType, this.targetId, this.messages));
    void this.#begin();
  }

  cover(isCovered: boolean) {
    this.messages.markSeen(); // while it still counts as open
    this.isCovered = isCovered;
    this.messages.markSeen();
  }

  get user() {
    return this.about.user;
  }

  /** The official account's chat, which has no composer. */
  get isOfficial() {
    return this.about.user?.id === settings.officialAccount;
  }

  /** Only these chats have a row of buttons below the field. */
  get isFullOrClub() {
    return this.about.kind === 'full' || this.about.kind === 'club';
  }

  /** For the statistics: the token of the list in which the two have found each other. */
  get messageToken(): string {
    return this.about.token || this.messages.rows[0]?.mdToken || '';
  }

  /** Undefined if this kind of chat doesn't have the part. */
  part<P extends ChatFeature>(type: PartType<P>): P | undefined {
    return this.#parts.find((part): part is P => part instanceof type);
  }

  tell<H extends Hook>(hook: H, ...args: HookArgs<H>) {
    for (const part of this.#parts) {
      const hear = part[hook] as ((...args: HookArgs<H>) => unknown) | undefined;
      if (hear) void attempt(`${hook} of a chat`, () => hear.apply(part, args));
    }
  }

  /** False if one of the parts refuses. */
  async maySay(saying: Parameters<NonNullable<ChatFeature['maySay']>>[0]): Promise<boolean> {
    for (const part of this.#parts) if ((await part.maySay?.(saying)) === false) return false;
    return true;
  }

  async #begin() {
    this.refreshed = this.#refreshUser();
    await this.messages.opening;
    if (this.closed) return;
    this.tell('onOpened');
    const { user, fromPage = '' } = this.about;
    if (user) trackNewsShowChat({ uid: user.id, enter: fromPage, token: this.messageToken, from_page: fromPage });
  }

  /** Loads what may have changed since the page before: whether the other is online, and where. */
  async #refreshUser() {
    const { user } = this.about;
    if (!user) return;
    const options = { forceUpdate: true, source: 'ImScreen' };
    const newer = await untilTold(this, () => UserCacheManager.instance.loadUserInfo(user.id, options));
    if (!newer) return;
    const { alinestatus, onlineStatus, liveinfo, faceInfo, userFlag } = newer;
    Object.assign(user, { alinestatus, onlineStatus, liveinfo, faceInfo, userFlag });
    this.update();
  }
}
