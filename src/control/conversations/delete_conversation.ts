import { registry } from '#/base/controller';
import { imClient } from '#/platform/im/im_client';
import { attempt } from '#/utils/attempt';
import { MessageController } from './message_controller';
import type { ImConversationCorner, ImConversationPrivate } from './models';

/** Takes a conversation off the list, and its messages off this phone. */
export async function deleteConversation({ key, conversation }: ImConversationPrivate | ImConversationCorner) {
  registry.find(MessageController)?.handleRemoveConversationFromList(key);
  if (!conversation) return;
  const { conversationType, targetId } = conversation;
  await attempt('deleting a conversation', () => imClient.removeConversation(conversationType, targetId));
  await attempt('deleting messages', () => imClient.deleteMessages(conversationType, targetId));
}
