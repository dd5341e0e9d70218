import { matchAction } from '#/api/match_action';
import { registry } from '#/base/controller';
import { ChatFeature } from '#/features/chat/chat_feature';
import type { ImMessageRow } from '#/features/chat/messages';
import { MatchController } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';

/** Over other pages nobody leaves anything. */
const IN_PASSING = ['LiveRoom', 'ReceiveMessageTips'];

/** What a whole chat means for matching. */
export class ChatMatching extends ChatFeature {
  #hasWritten = false;

  override onInit() {
    void this.#uplockUser();
  }

  /** Whoever talks to a match like to anybody has found out who he is. */
  async #uplockUser() {
    const uid = this.chat.user?.id ?? 0;
    const matches = registry.find(MatchController);
    if (!matches?.checkUserIsInMacthList(uid)) return;
    const answer = await matchAction.doUnlockMatch(uid);
    if (answer?.errorCode === 0) matches.unlock(uid);
  }

  override onSent({ rcMsg }: ImMessageRow) {
    this.#hasWritten ||= (rcMsg?.messageId ?? 0) > 0;
  }

  /** Whoever has just written to somebody is there for others, too. */
  override onClose() {
    const { isFullPage, fromPage = '', user } = this.chat.about;
    if (user && isFullPage && this.#hasWritten && !IN_PASSING.includes(fromPage)) void MatchJoinPoolManager.joinPool();
  }
}
