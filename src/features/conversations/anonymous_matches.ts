import { registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { MatchController } from '#/features/match/match_controller';
import type { MatchData } from '#/model/match';
import { imClient } from '#/platform/im/im_client';
import { ConversationSource } from './conversation_source';
import { type ConversationModel, ImConversationPrivate } from './models';
import { compositeImConversation } from './private_conversation';

/** Conversations with matches that aren't unlocked yet, in a list of their own. */
export class AnonymousMatches extends ConversationSource {
  override readonly badge = 'match';

  override onInit() {
    registry.put(new MatchController());
    this.listen('match_list_changed', () => void this.onLoad());
    this.listen('update_match_info', () => void this.#update());
    void this.#update();
  }

  async #update() {
    const matches = this.#matches;
    if (!matches || !DorvZTConfigManager.instance.showMatch) return;
    await matches.getMatchData();
    await matches.getMatchCount();
  }

  /** One of the skipped messages may have told of a match. */
  override onMessagesSkipped() {
    return this.#update();
  }

  get #matches() {
    return registry.find(MatchController);
  }

  /** Each match has a row, also before anybody has written. */
  override async onLoad() {
    this.list.sort(); // a row may belong to another list now
    const fresh = this.#matches?.matchList.filter(({ uid }) => !this.list.rowOf(uid)) ?? [];
    const rows = await Promise.all(fresh.map((match) => this.#compose(match)));
    this.list.put(...rows.flatMap((row) => (row && this.owns(row) ? row : [])));
  }

  async #compose({ uid }: MatchData): Promise<ConversationModel | undefined> {
    const conversation = (await imClient.getConversation(1, String(uid))) ?? undefined;
    const spoken = conversation && (await compositeImConversation(conversation));
    if (spoken) return spoken;
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    return user && new ImConversationPrivate(user, undefined, { since: this.#matches?.getMatchTime(uid) });
  }

  override owns(item: ConversationModel): boolean {
    return item.kind === 'private' && !!this.#matches?.checkUserIsInMacthList(item.targetUser.id);
  }
}
