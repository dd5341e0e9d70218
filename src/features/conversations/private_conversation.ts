import { settings } from '#/config/settings';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { contentOfLatest } from '#/features/chat/open_chats';
import { keyOf } from '#/features/chat/shown_conversations';
import { partnerOf } from '#/features/chat/visibility';
import type { ImConversation } from '#/platform/im/types';
import { ImConversationPrivate } from './models';

/** What to show of a private conversation; nothing of one without words, or with somebody whom nobody knows. */
export async function compositeImConversation(
  conversation: ImConversation,
): Promise<ImConversationPrivate | undefined> {
  const { conversationType, targetId } = conversation;
  const uid = Number(targetId);
  if (conversationType !== 1 || !(uid > 0) || settings.serverAccounts.includes(uid)) return;
  if (!contentOfLatest(conversation)) return;
  const user = await partnerOf(conversation);
  return (
    user &&
    new ImConversationPrivate(user, conversation, {
      isNotificationBlocked: checkConversationNotificationBlocked(keyOf(1, targetId)),
    })
  );
}
