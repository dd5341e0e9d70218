import { settings } from '#/config/settings';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { partnerOf } from '#/features/chat/visibility';
import type { ImConversation } from '#/platform/im/types';
import { ImConversationPrivate } from './models';

/**
 * What to show of a private conversation; nothing of one without messages, or with somebody whom nobody knows. By a last
 * message that can't be read nobody hides what he has said before.
 */
export async function compositeImConversation(
  conversation: ImConversation,
): Promise<ImConversationPrivate | undefined> {
  const { conversationType, targetId } = conversation;
  const uid = Number(targetId);
  if (conversationType !== 1 || !(uid > 0) || settings.serverAccounts.includes(uid)) return;
  if (!conversation.objectName) return;
  const user = await partnerOf(conversation);
  return (
    user &&
    new ImConversationPrivate(user, conversation, {
      isNotificationBlocked: checkConversationNotificationBlocked(keyOf(1, targetId)),
    })
  );
}
