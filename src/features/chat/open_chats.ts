import { Logger } from '#/base/logger';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import type { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import type { ImMessageRow } from './messages';
import { isShownConversation, keyOf, setConversationVisibleInLocal } from './shown_conversations';

/** An open chat. */
export interface ImMessageDispatcher {
  onImMsgReceived(message: ImMessageRow): unknown;
  /** A message of the user, or a line that the chat itself shows. */
  onImMsgSend(message: ImMessageRow): unknown;
  /** The result of sending a private message. `status`: see `SentStatus`. */
  onPrivateMsgSent?(messageId: number, status: number, code: number): unknown;
  /** The other has read all messages sent until then. */
  onReadReceipt?(messageTime: number): unknown;
  /** There are new messages in the history, as after a lost connection. */
  onMessagesSkipped?(): unknown;
}

/** Open private chats, the last one on top. */
export const privateChats: { readonly about: { user?: UserInfo }; readonly isCovered: boolean }[] = [];

/** The other user of the private chat that is on the screen. */
export const currentImScreenUser = () => privateChats.findLast(({ isCovered }) => !isCovered)?.about.user;

/** A list of conversations. */
export interface ImConversationChangeListener {
  onImConversationChanged(conversation: ImConversation): unknown;
  onImConversationNotificationBlockedStatusChanged?(key: string, isBlocked: boolean): unknown;
  /** There are new messages in the history, as after a lost connection. */
  onMessagesSkipped?(): unknown;
}

const chats = new Set<{ key: string; chat: ImMessageDispatcher }>();
const lists = new Set<ImConversationChangeListener>();

/** Registers an open chat for its conversation's messages. The result ends that. */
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

/** Calls all listeners, also after one has failed. */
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

export function dispatchReceived(message: ImMessageRow) {
  tellChats(message.key, (chat) => chat.onImMsgReceived(message));
}

/** Shows a message of the user, or a line of the chat's own. */
export function dispatchSent(message: ImMessageRow) {
  const { rcMsg, isLocal } = message;
  if (!rcMsg) return;
  tellChats(message.key, (chat) => chat.onImMsgSend(message));
  if (!isLocal) void dispatchConversationChanged(rcMsg.conversationType, rcMsg.targetId, true);
}

export const dispatchSentStatus = (messageId: number, status: number, code: number) =>
  tellChats(undefined, (chat) => chat.onPrivateMsgSent?.(messageId, status, code));

export const dispatchReadReceipt = ({ tId, messageTime }: { tId: string; messageTime: number }) =>
  tellChats(keyOf(1, tId), (chat) => chat.onReadReceipt?.(messageTime));

export function dispatchMessagesSkipped() {
  tellChats(undefined, (chat) => chat.onMessagesSkipped?.());
  tellLists((list) => list.onMessagesSkipped?.());
}

/** Conversations that are about to be read: several changes need one reading. */
const due = new Set<string>();

/** Updates the lists of conversations. `isOwn`: the user has written, which brings a hidden conversation back. */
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

/** The decoded last message. */
export function contentOfLatest(conversation: ImConversation) {
  const { objectName, originContentMap } = conversation;
  if (objectName) conversation.latestMessageContent ??= decodeCustomMessageContent(objectName, originContentMap);
  return conversation.latestMessageContent;
}

/** False if the message service has failed. */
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
