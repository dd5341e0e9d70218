import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { together } from '#/base/together';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { ShownConversationEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { userId } from '#/utils/prefs/pref';

/**
 * Private conversations that the list shows. Each stays there until the other user is banned.
 */
const shown = new Map<string, ShownConversationEntity>();

/** What identifies a conversation. */
export type Conversation = Pick<ImConversation, 'conversationType' | 'targetId'>;

/** The key of a conversation. */
export const keyOf = (type: ConversationType, targetId: string | number) => `${type}_${targetId}`;

/** Many are stored at once after a long absence. */
const store = together(async (rows: readonly ShownConversationEntity[]) => {
  const [first, ...others] = rows;
  if (first) await (await DbUtil.database).shownConversationDao.insertShownConversation(first, ...others);
  return rows;
});

/** At the start of the list. */
export async function initShownConversationMap() {
  shown.clear();
  const user = userId();
  if (!user) return;
  const { shownConversationDao } = await DbUtil.database;
  const rows = await shownConversationDao.findShownConversationsByParams(user, 1);
  if (user === userId()) for (const row of rows) shown.set(keyOf(1, String(row.targetId)), row);
}

export const isShownConversation = (type: ConversationType, targetId: string) => shown.has(keyOf(type, targetId));

export async function setConversationVisibleInLocal(targetId: string) {
  const user = userId();
  const target = Number(targetId);
  if (!user || !Number.isInteger(target)) return;
  const row = new ShownConversationEntity({ userId: user, targetId: target, conType: 1 });
  shown.set(keyOf(1, targetId), row);
  try {
    await store(row);
  } catch (error) {
    Logger.error(`storing that the conversation with ${targetId} is shown failed with ${error}`);
  }
}

// The server doesn't hide this conversation.
emiter.on('conversation.shown', (uid) => void setConversationVisibleInLocal(uid));

/** False if the other user was banned since. Then the conversation is deleted. */
export async function checkConversationInLocalVisibleCache(type: ConversationType, targetId: string) {
  if (!isShownConversation(type, targetId)) return false;
  if (!(await UserBannedCacheManager.instance.isUserBanned(Number(targetId) || 0))) return true;
  await clearConversationVisibleLocalRecord(type, targetId);
  return false;
}

/** Whether the phone has stored that the list shows it, also before `initShownConversationMap` has run. */
export async function checkConversationInLocalVisibleRecord({ conversationType, targetId }: ImConversation) {
  const user = userId();
  const target = Number(targetId);
  if (!user || !(target > 0)) return false;
  const { shownConversationDao } = await DbUtil.database;
  return !!(await shownConversationDao.findShownConversationByParams(user, target, conversationType));
}

/** Deletes what is stored of a conversation with a banned user. */
export async function clearConversationVisibleLocalRecord(type: ConversationType, targetId: string) {
  Logger.info(`target user id: ${targetId} is banned,do not add this conversation to list`);
  shown.delete(keyOf(type, targetId));
  await imClient.clearUnread(type, targetId);
  await imClient.deleteMessages(type, targetId);
  await imClient.removeConversation(type, targetId);
  const row = new ShownConversationEntity({ userId: userId() ?? 0, targetId: Number(targetId) || 0, conType: type });
  await (await DbUtil.database).shownConversationDao.deleteShownConversation(row);
}

/** At logout. */
export const forgetShownConversations = () => shown.clear();
