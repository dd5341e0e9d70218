import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import { untilAnswered } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { checkConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { CornerManager } from '#/features/clubs/club_manager';
import { enterClub, loseClub } from '#/features/clubs/membership';
import { Group, JoinFlag } from '#/model/group';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { setLoadCornerDataStatus } from '#/utils/prefs/social';
import { ConversationSource } from './conversation_source';
import { ImConversationCorner } from './models';

/** What is said in the user's clubs. A club has a row once somebody has said something. */
export class Clubs extends ConversationSource {
  override readonly types: readonly ConversationType[] = [3];
  #hasLoaded = () => {};
  readonly #loading = new Promise<void>((done) => {
    this.#hasLoaded = done;
  });
  /** Those of which the server is to tell whether he is in. */
  readonly #asked = new Set<number>();

  override onInit() {
    this.listen('remove_from_group', loseClub);
    this.listen('corner-status-changed', (gid) => void this.#follow(gid));
  }

  /** The other conversations don't wait for the clubs. */
  override async onLoad() {
    const isTold = await CornerManager.instance.loadCornerList();
    this.#hasLoaded();
    await Promise.all(CornerManager.instance.cornerList.map(({ gid = 0 }) => this.#follow(gid)));
    return isTold;
  }

  /** Somebody may have removed him from one, and that was for the moment. */
  override async onMessagesSkipped() {
    const before = CornerManager.instance.cornerList;
    const isTold = await this.onLoad();
    for (const { gid = 0 } of before) if (!CornerManager.instance.getCorner(gid)) loseClub(gid);
    return isTold;
  }

  override async modelOf(conversation: ImConversation) {
    const { conversationType, targetId, senderUserId } = conversation;
    const club = CornerManager.instance.getCorner(Number(targetId));
    if (!club) return void this.#lookFor(Number(targetId));
    const isBlocked = checkConversationNotificationBlocked(keyOf(conversationType, targetId));
    const about = { source: 'im_group_chat' };
    const speaker = await UserCacheManager.instance.loadUserInfo(Number(senderUserId) || undefined, about);
    return new ImConversationCorner(club, conversation, isBlocked, speaker);
  }

  /** Somebody may have let the user in just now: then the club gets its row. */
  async #lookFor(gid: number) {
    if (this.#asked.has(gid)) return;
    this.#asked.add(gid);
    await this.#loading;
    const isKnown = !!CornerManager.instance.getCorner(gid);
    const answer = isKnown ? undefined : await untilAnswered(this, () => cornerAction.doGetCornerInfo(gid));
    this.#asked.delete(gid);
    const club = answer?.read((about) => Group.fromJson(about));
    if (club?.joinFlag === JoinFlag.member) enterClub(club);
  }

  async #follow(gid: number) {
    const isIn = !!CornerManager.instance.getCorner(gid);
    if (!isIn) {
      this.list.handleRemoveConversationFromList(keyOf(3, gid));
      setLoadCornerDataStatus(gid, false); // if he comes back, he finds what was said, also meanwhile
      return void imClient.removeConversation(3, String(gid));
    }
    const conversation = await imClient.getConversation(3, String(gid));
    const row = conversation && (await this.modelOf(conversation));
    if (!row) return;
    this.list.put(row);
    maidianApi.upload('blindgroup_im_newpage_show', 'visit', { gid: String(gid), join_flag: '1', guide: '0' });
  }
}
