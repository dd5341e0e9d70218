import { settings } from '#/config/settings';
import { checkConversationNotificationBlocked } from '#/control/chat/muted_conversations';
import { contentOfLatest } from '#/control/chat/open_chats';
import { keyOf } from '#/control/chat/shown_conversations';
import { partnerOf } from '#/control/chat/visibility';
import type { ImConversation } from '#/platform/im/types';
import { ImConversationPrivate } from './models';

/** What to show of a private conversation; nothing of one without words, or with somebody whom nobody knows. */
export async function compositeImConversation(
  conversation: ImConversation,
  { sendFriendInfoCard = true } = {},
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
      sendFriendInfoCard,
    })
  );
}
