import { untilDone } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { ConversationSource } from './conversation_source';
import { ImConversationPrivate } from './models';

/** Whoever has brought the user here stands on top, also before the two have written to each other. */
export class Master extends ConversationSource {
  #uid = 0;

  override onInit() {
    const follow = () => masterOfUser() !== this.#uid && untilDone(this, () => this.onLoad());
    this.listen('current_user_info.update', () => void follow());
  }

  override async onLoad() {
    const uid = masterOfUser();
    this.#uid = uid;
    this.list.sort(); // there may have been another
    if (uid <= 0) return true;
    const [user, conversation] = await Promise.all([
      UserCacheManager.instance.loadUserInfo(uid, { isOnline: 1, source: 'im_private_conversation' }),
      imClient.getConversation(1, String(uid)),
    ]);
    const isNotificationBlocked = checkConversationNotificationBlocked(keyOf(1, uid));
    if (uid !== this.#uid) return true;
    if (user) this.list.put(new ImConversationPrivate(user, conversation ?? undefined, { isNotificationBlocked }));
    return !!user;
  }
}

const masterOfUser = () => Dadavav.instance.currentLogonUser?.recommendUid ?? 0;
