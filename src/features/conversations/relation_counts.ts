import { friendAction } from '#/api/friend_action';
import { imAction } from '#/api/im_action';
import { nav } from '#/base/navigation';
import { int, record } from '#/base/record';
import { countDynamicUnread } from '#/features/moments/count_notices';
import { VisitorNumModel } from '#/model/relation';
import { ConversationSource } from './conversation_source';
import { ImConversationFollow, ImConversationLikedMe, ImConversationVisitor, pageOf } from './models';

/** Who has followed, visited or greeted the user. */
export class RelationCounts extends ConversationSource {
  override onInit() {
    this.listen('like_me_message', () => void this.handleUpdateLikeMessage());
    this.listen('conversation.unhidden', (uid) => void this.#unhide(uid));
    for (const event of ['follow_me_message', 'visitor_message'] as const)
      this.listen(event, () => void this.countVisitors());
    this.listen('fetch-all-badge-count', () => void this.onLoad());
  }

  override async onLoad() {
    const answers = await Promise.all([this.countVisitors(), this.handleUpdateLikeMessage()]);
    return answers.every((answer) => !answer || answer.errorCode === 0);
  }

  override async onMessagesSkipped() {
    const areTold = await Promise.all([countDynamicUnread(), this.onLoad()]);
    return areTold.every((isTold) => isTold);
  }

  override onHidden() {
    return this.handleUpdateLikeMessage();
  }

  async countVisitors() {
    const answer = await friendAction.doGetUserRelationBadgeCount();
    const counts = answer?.read((data) => VisitorNumModel.fromJson(data));
    if (counts) {
      const { followMeNum, newFollowMeList, newFollowMeTimeStamp, visitorNum, newVisitorTimeStamp } = counts;
      const fresh = isOpen('follow') ? 0 : followMeNum;
      this.list.put(
        new ImConversationFollow(fresh, newFollowMeTimeStamp * 1000, newFollowMeList),
        new ImConversationVisitor(visitorNum, newVisitorTimeStamp * 1000, counts),
      );
    }
    return answer;
  }

  /** The user has answered a greeting: it doesn't count as one any more. */
  async #unhide(uid: number) {
    await imAction.removeHideUser(uid);
    await this.handleUpdateLikeMessage();
  }

  /** Counts the greetings that the user hasn't answered. */
  async handleUpdateLikeMessage() {
    const answer = await friendAction.doGetHideUserList(0, 20, -1);
    const greetings = answer.read((data) => Greetings.fromJson(data));
    if (greetings) {
      const { unReadTot, tot, newTimestamp } = greetings;
      this.list.put(new ImConversationLikedMe(isOpen('likedMe') ? 0 : unReadTot, newTimestamp * 1000, tot));
    }
    return answer;
  }
}

/** The time is in seconds. */
class Greetings extends record({ unReadTot: int(0), tot: int(0), newTimestamp: int(0) }) {}

/** The page that lists them is on top. */
const isOpen = (kind: 'follow' | 'likedMe') => nav.stack.findLast(({ isPage }) => isPage)?.name === pageOf(kind);
