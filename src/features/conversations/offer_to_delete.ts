/*
 * Asks in a bottom sheet whether to delete a conversation; unless the one entry is chosen, nothing
 * is reported, deleted or shown.
 */
import { maidianApi } from '#/api/maidian';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showToastWidget } from '#/utils/toast/toast_util';
import { deleteConversation } from './delete_conversation';
import type { ImConversationCorner, ImConversationPrivate } from './models';

/** A long press on a conversation. The other side keeps its own messages. */
export async function offerToDelete(
  item: ImConversationPrivate | ImConversationCorner,
  to_uid: number | undefined,
  type: 'user' | 'group',
) {
  if ((await showBottomPop({ items: [{ title: '删除会话' }] })) !== '删除会话') return;
  maidianApi.upload('message_delete', 'click', { to_uid, type });
  // Not awaited: the toast comes up at once and says nothing about how the deletion went.
  void deleteConversation(item);
  showToastWidget('会话已删除');
}
