import { friendAction } from '#/api/friend_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { isMap } from '#/base/record';
import { keyOf } from '#/features/chat/shown_conversations';
import { ConversationSource } from './conversation_source';

/** What the people in the list are to the user, also once that has changed. */
export class Relations extends ConversationSource {
  override onInit() {
    for (const event of ['user.followed', 'user.unfollowed', 'refresh_my_friends_list'] as const)
      this.listen(event, (uid) => void this.learn([uid]));
  }

  async learn(uids: readonly number[]) {
    const answer = await this.whileOpen(friendAction.doBatchGetRelationLevel(uids));
    const levels = answer?.read(({ relation_map: levels }) => (isMap(levels) ? levels : {}));
    if (!levels) return;
    UserRelationshipManager.instance.putUserRelationLevelMap(levels);
    for (const uid of uids) this.list.conversationItemMap.get(keyOf(1, uid))?.update();
  }
}
