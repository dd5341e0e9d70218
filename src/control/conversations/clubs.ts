import { cornerAction } from '#/api/corner_action';
import { checkConversationNotificationBlocked } from '#/control/chat/muted_conversations';
import { keyOf } from '#/control/chat/shown_conversations';
import { CornerManager } from '#/control/clubs/corner_manager';
import { loseClub } from '#/control/clubs/membership';
import { Group, JoinFlag } from '#/model/group';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { clearConversation } from './clear_conversation';
import { ConversationSource } from './conversation_source';
import { ImConversationCorner } from './models';

/** What is said in the user's clubs. A club has a row once somebody has said something. */
export class Clubs extends ConversationSource {
  override readonly types: readonly ConversationType[] = [3];
  #known?: Promise<void>;

  override onInit() {
    this.listen('remove_from_group', loseClub);
    this.listen('corner-status-changed', (gid) => void this.#follow(gid));
  }

  override onLoad() {
    this.#known = CornerManager.instance.loadCornerList();
  }

  override async modelOf(conversation: ImConversation) {
    const { conversationType, targetId } = conversation;
    const club = await this.#find(Number(targetId));
    if (!club) return;
    return new ImConversationCorner(
      club,
      conversation,
      checkConversationNotificationBlocked(keyOf(conversationType, targetId)),
    );
  }

  /** Somebody may have let the user in just now. */
  async #find(gid: number): Promise<Group | undefined> {
    await this.#known;
    const clubs = CornerManager.instance;
    const known = clubs.getCorner(gid);
    if (known) return known;
    const club = (await cornerAction.doGetCornerInfo(gid)).read((about) => Group.fromJson(about));
    if (club?.joinFlag !== JoinFlag.member || !clubs.addCorner(club)) return;
    return club;
  }

  async #follow(gid: number) {
    const conversation = await imClient.getConversation(3, String(gid));
    if (CornerManager.instance.getCorner(gid)) {
      const row = conversation && (await this.modelOf(conversation));
      if (row) this.list.put(row);
    } else {
      this.list.handleRemoveConversationFromList(keyOf(3, gid));
      if (conversation) await clearConversation(conversation);
    }
  }
}
