import { maidianApi } from '#/api/maidian';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { CornerManager } from '#/features/clubs/club_manager';
import { loseClub } from '#/features/clubs/membership';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { ConversationSource } from './conversation_source';
import { ImConversationCorner } from './models';

const clubs = CornerManager.instance;

/** The chats of the user's clubs. A club has a row after its first message. */
export class Clubs extends ConversationSource {
  override readonly types: readonly ConversationType[] = [3];
  #isLoaded = false;

  override onInit() {
    this.listen('remove_from_group', loseClub);
    this.listen('corner-status-changed', (gid) => void this.#follow(gid));
  }

  /** The rows of the clubs come later than the private conversations, which don't wait for this answer. */
  override async onLoad() {
    this.#isLoaded = await clubs.loadCornerList();
    await Promise.all(clubs.cornerList.map(({ gid = 0 }) => this.#follow(gid)));
    return this.#isLoaded;
  }

  override async modelOf(conversation: ImConversation) {
    const { conversationType, targetId, senderUserId } = conversation;
    const club = clubs.getCorner(Number(targetId));
    if (!club) return void (this.#isLoaded && this.#lookFor(Number(targetId)));
    const isBlocked = checkConversationNotificationBlocked(keyOf(conversationType, targetId));
    const about = { isOnline: 1, source: 'im_group_conversation' };
    const speaker = await UserCacheManager.instance.loadUserInfo(Number(senderUserId) || undefined, about);
    return new ImConversationCorner(club, conversation, isBlocked, speaker);
  }

  /** The user may have become a member since the clubs were loaded. */
  async #lookFor(gid: number) {
    await clubs.loadCornerList();
    if (clubs.getCorner(gid)) await this.#follow(gid);
  }

  /** Adds the club's row, or removes it if the user is no longer a member. */
  async #follow(gid: number) {
    if (!clubs.getCorner(gid)) {
      this.list.handleRemoveConversationFromList(keyOf(3, gid));
      return void imClient.removeConversation(3, String(gid));
    }
    const conversation = await imClient.getConversation(3, String(gid));
    const row = conversation && (await this.modelOf(conversation));
    if (!row) return;
    this.list.put(row);
    maidianApi.upload('blindgroup_im_newpage_show', 'visit', { gid: String(gid), join_flag: '1', guide: '0' });
  }
}
