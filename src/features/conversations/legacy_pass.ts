import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { checkVisible } from '#/features/chat/visibility';
import { imClient } from '#/platform/im/im_client';
import { attempt } from '#/utils/attempt';
import { hasProcessedLegacyShownConversation, setProcessedLegacyShownConversation } from '#/utils/prefs/chat';
import type { MessageController } from './message_controller';

const PAGE = 100;

/**
 * Older versions of the app showed every conversation. Once for each user, this checks which of the stored ones are still to
 * be shown. A logout breaks it off, and the next login starts it again.
 */
export async function passOldConversations(list: MessageController) {
  if (hasProcessedLegacyShownConversation()) return;
  const show = (isBusy: boolean) => {
    list.isProcessingLegacyShownConversation = isBusy;
    list.update();
  };
  for (let before = 0, isLast = false; !isLast; ) {
    const page = await imClient.getConversations([1], PAGE, before);
    if (page.length) show(true);
    const uids = page.map(({ targetId }) => Number(targetId)).filter((uid) => uid > 0);
    if (uids.length) await Promise.all(questions.map((ask) => attempt('old conversations', () => ask(uids))));
    if (list.closed) return;
    await Promise.all(page.map((conversation) => attempt('old conversation', () => checkVisible(conversation))));
    if (list.closed) return;
    isLast = page.length < PAGE;
    before = page.at(-1)?.sentTime ?? 0;
  }
  setProcessedLegacyShownConversation();
  show(false);
}

const questions: ((uids: number[]) => Promise<unknown>)[] = [
  (uids) => ImHideCacheManager.instance.getUsersHideStatus(uids),
  (uids) => UserBannedCacheManager.instance.batchFetchUserBannedStatus(uids),
  (uids) => UserRelationshipManager.instance.learnLevels(uids),
];
