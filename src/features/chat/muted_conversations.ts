import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { imClient } from '#/platform/im/im_client';
import { tellLists } from './open_chats';
import { keyOf } from './shown_conversations';

/** The keys of muted conversations. */
const muted = new Set<string>();

/** At the start of the list. */
export async function handleGetBlockedConversationList() {
  const { code } = await learn(muted, imClient.getBlockedConversations([1, 3]), (answer) => {
    if (answer.code) return;
    muted.clear();
    for (const { conversationType, targetId } of answer.list) muted.add(keyOf(conversationType, targetId));
  });
  if (code) Logger.warning(`muted conversations are not known: ${code}`);
}

export const checkConversationNotificationBlocked = (key: string) => muted.has(key);

/** Called after the message service has stored it. */
export function handleConversationNotificationBlocked(key: string, isBlocked = true) {
  change(muted, () => (isBlocked ? muted.add(key) : muted.delete(key)));
  tellLists((list) => list.onImConversationNotificationBlockedStatusChanged?.(key, isBlocked));
}

/** At logout. */
export const forgetMutedConversations = () => muted.clear();
