import { settings } from '#/config/settings';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { partnerOf } from '#/features/chat/visibility';
import type { ImConversation } from '#/platform/im/types';
import { ImConversationPrivate } from './models';

/** The row for a stored private conversation. Undefined without messages, or if the other user can't be loaded. */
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
