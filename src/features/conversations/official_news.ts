import { settings } from '#/config/settings';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { ConversationSource } from './conversation_source';
import { ImConversationSystem } from './models';

const OFFICIAL = String(settings.officialAccount);

/** The messages of the official account. */
export class OfficialNews extends ConversationSource {
  override readonly types = [6] as const;

  override onInit() {
    this.listen('home_config_told', () => void this.onLoad()); // iPhones show the row only if it allows that
  }

  /** The row is there also before anything was written. */
  override async onLoad() {
    const conversation = await imClient.getConversation(6, OFFICIAL);
    if (!isProfitHidden()) this.list.put(new ImConversationSystem(conversation ?? undefined));
  }

  override async modelOf(conversation: ImConversation) {
    if (conversation.targetId === OFFICIAL && !isProfitHidden()) return new ImConversationSystem(conversation);
  }
}
