import { Logger } from '#/base/logger';
import { imClient } from '#/platform/im/im_client';
import { tellLists } from './open_chats';
import { keyOf } from './shown_conversations';

/** Conversations, by their keys, that come without a sound and count for nothing. */
const muted = new Set<string>();

/** At the start of the list. */
export async function handleGetBlockedConversationList() {
  const { code, list } = await imClient.getBlockedConversations([1, 3]);
  if (code) return Logger.warning(`muted conversations are not known: ${code}`);
  muted.clear();
  for (const { conversationType, targetId } of list) muted.add(keyOf(conversationType, targetId));
}

export const checkConversationNotificationBlocked = (key: string) => muted.has(key);

/** Whoever sets it has told the message service already. */
export function handleConversationNotificationBlocked(key: string, isBlocked = true) {
  if (isBlocked) muted.add(key);
  else muted.delete(key);
  tellLists((list) => list.onImConversationNotificationBlockedStatusChanged?.(key, isBlocked));
}

/** At logout. */
export const forgetMutedConversations = () => muted.clear();
