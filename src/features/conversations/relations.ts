import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { ConversationSource } from './conversation_source';

/** The relations between the users in the list and the logged-in user. */
export class Relations extends ConversationSource {
  override onInit() {
    for (const event of ['user.followed', 'user.unfollowed', 'refresh_my_friends_list'] as const)
      this.listen(event, (uid) => void this.learn([uid]));
  }

  async learn(uids: readonly number[]) {
    await UserRelationshipManager.instance.learnLevels(uids);
    for (const uid of uids) this.list.rowOf(uid)?.update();
  }
}
