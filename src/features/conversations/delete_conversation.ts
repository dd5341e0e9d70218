import { registry } from '#/base/controller';
import { MatchController } from '#/features/match/match_controller';
import { clearConversation } from './clear_conversation';
import { MessageController } from './message_controller';
import type { ImConversationCorner, ImConversationPrivate } from './models';

/** Removes a conversation from the list and its messages from this phone. An anonymous match ends with it. */
export async function deleteConversation(item: ImConversationPrivate | ImConversationCorner) {
  const { key, conversation } = item;
  if (item.kind === 'private') void registry.find(MatchController)?.cancelMatch(item.targetUser.id);
  registry.find(MessageController)?.handleRemoveConversationFromList(key);
  if (conversation) await clearConversation(conversation);
}
