import { registry } from '#/base/controller';
import { clearConversation } from './clear_conversation';
import { MessageController } from './message_controller';
import type { ImConversationCorner, ImConversationPrivate } from './models';

/** Takes a conversation off the list, and its messages off this phone. */
export async function deleteConversation({ key, conversation }: ImConversationPrivate | ImConversationCorner) {
  registry.find(MessageController)?.handleRemoveConversationFromList(key);
  if (conversation) await clearConversation(conversation);
}
