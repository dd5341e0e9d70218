import { settings } from '#/config/settings';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { ConversationSource } from './conversation_source';
import { ImConversationSystem } from './models';

const OFFICIAL = String(settings.officialAccount);

/** What the house writes to the user. */
export class OfficialNews extends ConversationSource {
  override readonly types = [6] as const;

  /** The row stands there also before anything was written. */
  override async onLoad() {
    const conversation = await imClient.getConversation(6, OFFICIAL);
    if (!conversation && !isProfitHidden()) this.list.put(new ImConversationSystem());
  }

  override async modelOf(conversation: ImConversation) {
    if (conversation.targetId === OFFICIAL && !isProfitHidden()) return new ImConversationSystem(conversation);
  }
}
