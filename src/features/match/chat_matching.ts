import { matchAction } from '#/api/match_action';
import { registry } from '#/base/controller';
import { ChatFeature } from '#/features/chat/chat_feature';
import type { ImMessageRow } from '#/features/chat/messages';
import { MatchController } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';

/** Chats over another page: closing them changes nothing. */
const IN_PASSING = ['LiveRoom', 'ReceiveMessageTips'];

/** What an ordinary private chat means for matching. */
export class ChatMatching extends ChatFeature {
  #hasWritten = false;

  override onInit() {
    void this.#unlockUser();
  }

  /** Opening an ordinary chat with a match unlocks it. */
  async #unlockUser() {
    const uid = this.chat.user?.id ?? 0;
    const matches = registry.find(MatchController);
    if (!matches?.checkUserIsInMacthList(uid)) return;
    const answer = await matchAction.doUnlockMatch(uid);
    if (answer?.errorCode === 0) matches.unlock(uid);
  }

  override onSent({ isLocal }: ImMessageRow) {
    this.#hasWritten ||= !isLocal;
  }

  /** After writing to another user, the user can be matched. */
  override onClose() {
    const { isFullPage, fromPage = '', user } = this.chat.about;
    if (user && isFullPage && this.#hasWritten && !IN_PASSING.includes(fromPage)) void MatchJoinPoolManager.joinPool();
  }
}
