import { Logger } from '#/base/logger';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import type { ImMessageRow } from './messages';
import { isShownConversation, keyOf, setConversationVisibleInLocal } from './shown_conversations';

/** An open chat. */
export interface ImMessageDispatcher {
  onImMsgReceived(message: ImMessageRow): unknown;
  /** The user has sent it, or the chat itself has put it up. */
  onImMsgSend(message: ImMessageRow): unknown;
  /** What became of a private message. `status`: see `SentStatus`. */
  onPrivateMsgSent?(messageId: number, status: number, code: number): unknown;
  /** All that was sent until then has been read. */
  onReadReceipt?(messageTime: number): unknown;
  /** More has come than it was told of. */
  onMessagesSkipped?(): unknown;
}

/** A list of conversations. */
export interface ImConversationChangeListener {
  onImConversationChanged(conversation: ImConversation): unknown;
  onImConversationNotificationBlockedStatusChanged?(key: string, isBlocked: boolean): unknown;
  /** More have changed than it was told of. */
  onMessagesSkipped?(): unknown;
}

const chats = new Set<{ key: string; chat: ImMessageDispatcher }>();
const lists = new Set<ImConversationChangeListener>();

/** Tells the chat of all that happens in its conversation. The result ends that. */
export function registerImMessageDispatcher(type: ConversationType, targetId: string, chat: ImMessageDispatcher) {
  const entry = { key: keyOf(type, targetId), chat };
  chats.add(entry);
  return () => void chats.delete(entry);
}

export const isOpenChat = (type: ConversationType, targetId: string) =>
  [...chats].some(({ key }) => key === keyOf(type, targetId));

export function registerImConversationChangeListener(list: ImConversationChangeListener) {
  lists.add(list);
  return () => void lists.delete(list);
}

/** One that fails takes nothing from the others. */
function each<T>(all: Iterable<T>, tell: (one: T) => unknown) {
  const failed = (error: unknown) => Logger.error(`telling of a message failed with ${error}`);
  for (const one of [...all])
    try {
      void Promise.resolve(tell(one)).catch(failed);
    } catch (error) {
      failed(error);
    }
}

function tellChats(key: string | undefined, tell: (chat: ImMessageDispatcher) => unknown) {
  each(chats, (entry) => (key === undefined || entry.key === key) && tell(entry.chat));
}

export const tellLists = (tell: (list: ImConversationChangeListener) => unknown) => each(lists, tell);

/** A message has come that has a row. */
export function dispatchReceived(message: ImMessageRow) {
  tellChats(message.key, (chat) => chat.onImMsgReceived(message));
}

/** The user has sent something, or a line of the chat's own stands in for it. */
export function dispatchSent(message: ImMessageRow) {
  const { rcMsg } = message;
  if (!rcMsg) return;
  tellChats(message.key, (chat) => chat.onImMsgSend(message));
  if (rcMsg.messageId > 0) void dispatchConversationChanged(rcMsg.conversationType, rcMsg.targetId, true);
}

export const dispatchSentStatus = (messageId: number, status: number, code: number) =>
  tellChats(undefined, (chat) => chat.onPrivateMsgSent?.(messageId, status, code));

export const dispatchReadReceipt = ({ tId, messageTime }: { tId: string; messageTime: number }) =>
  tellChats(keyOf(1, tId), (chat) => chat.onReadReceipt?.(messageTime));

export function dispatchMessagesSkipped() {
  tellChats(undefined, (chat) => chat.onMessagesSkipped?.());
  tellLists((list) => list.onMessagesSkipped?.());
}

/** Conversations that are about to be read. What changes meanwhile is in them. */
const due = new Set<string>();

/** Has the lists follow a conversation. Whom the user writes to, he sees there from then on. */
export async function dispatchConversationChanged(type: ConversationType, targetId: string, isOwn = false) {
  if (!targetId.trim()) return;
  if (isOwn && type === 1) {
    if (!isShownConversation(type, targetId)) await setConversationVisibleInLocal(targetId);
    ImHideCacheManager.instance.removeHideCache(targetId);
  }
  const key = keyOf(type, targetId);
  if (due.has(key)) return;
  due.add(key);
  await new Promise((soon) => setTimeout(soon));
  due.delete(key);
  const conversation = await imClient.getConversation(type, targetId);
  if (!conversation) return;
  contentOfLatest(conversation);
  tellLists((list) => list.onImConversationChanged(conversation));
}

/** What was said last, decoded. */
export function contentOfLatest(conversation: ImConversation) {
  const { objectName, originContentMap } = conversation;
  if (objectName) conversation.latestMessageContent ??= decodeCustomMessageContent(objectName, originContentMap);
  return conversation.latestMessageContent;
}

/** False where the message service didn't take it. */
export async function clearConversationMessagesUnread(type: ConversationType, targetId: string): Promise<boolean> {
  try {
    const isDone = await imClient.clearUnread(type, targetId);
    await dispatchConversationChanged(type, targetId);
    return isDone;
  } catch (error) {
    Logger.error(`clear unread private message failed with ${error}`);
    return false;
  }
}
