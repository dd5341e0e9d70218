import { UserCacheManager } from '#/control/user/user_cache_manager';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { ConversationSource } from './conversation_source';
import { ImConversationPrivate } from './models';

/** The conversation with the user's recommender stands on top, also before anything was written. */
export class Master extends ConversationSource {
  #uid = 0;

  override onInit() {
    this.listen('current_user_info.update', () => void (masterOfUser() !== this.#uid && this.onLoad()));
  }

  override async onLoad() {
    const uid = masterOfUser();
    this.#uid = uid;
    this.list.sort(); // a former recommender goes back among the others
    if (uid <= 0) return true;
    const [user, conversation] = await Promise.all([
      UserCacheManager.instance.loadUserInfo(uid, { isOnline: 1, source: 'im_private_conversation' }),
      imClient.getConversation(1, String(uid)),
    ]);
    const isNotificationBlocked = checkConversationNotificationBlocked(keyOf(1, uid));
    if (user) this.list.put(new ImConversationPrivate(user, conversation ?? undefined, { isNotificationBlocked }));
    return !!user;
  }
}

const masterOfUser = () => Dadavav.instance.currentLogonUser?.recommendUid ?? 0;
