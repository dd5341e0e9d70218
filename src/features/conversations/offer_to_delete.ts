import { maidianApi } from '#/api/maidian';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { isAnonymous } from '#/features/match/match_controller';
import { showToastWidget } from '#/utils/toast/toast_util';
import { deleteConversation } from './delete_conversation';
import type { ImConversationCorner, ImConversationPrivate } from './models';

/** The other side keeps its own. */
export async function offerToDelete(
  item: ImConversationPrivate | ImConversationCorner,
  to_uid: number | undefined,
  type: 'user' | 'group',
) {
  const isMatch = item.kind === 'private' && isAnonymous(to_uid);
  const tips = `${isMatch ? '你们会解除匹配，' : ''}与${item.title}的聊天记录会从这台手机上删除`;
  if ((await showBottomPop({ tips, items: [{ title: '删除会话' }] })) !== '删除会话') return;
  maidianApi.upload('message_delete', 'click', { to_uid, type });
  await deleteConversation(item);
  showToastWidget('会话已删除');
}
