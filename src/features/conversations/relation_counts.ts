import { friendAction } from '#/api/friend_action';
import { imAction } from '#/api/im_action';
import { learn } from '#/base/learn';
import { nav } from '#/base/navigation';
import { int, record } from '#/base/record';
import { untilAnswered, untilDone } from '#/control/until_told';
import { countDynamicUnread } from '#/features/moments/count_notices';
import { VisitorNumModel } from '#/model/relation';
import { ConversationSource } from './conversation_source';
import { ImConversationFollow, ImConversationLikedMe, ImConversationVisitor, pageOf } from './models';

/** Who follows the user, looks at him or says hello. Where the server doesn't answer, the rows keep what they had. */
export class RelationCounts extends ConversationSource {
  override onInit() {
    this.listen('like_me_message', () => void untilAnswered(this, () => this.handleUpdateLikeMessage()));
    this.listen('conversation.unhidden', (uid) => void this.#unhide(uid));
    for (const event of ['follow_me_message', 'visitor_message'] as const)
      this.listen(event, () => void untilAnswered(this, () => this.countVisitors()));
    this.listen('fetch-all-badge-count', () => void this.onLoad());
  }

  override async onLoad() {
    const answers = await Promise.all([this.countVisitors(), this.handleUpdateLikeMessage()]);
    return answers.every((answer) => !answer || answer.errorCode === 0);
  }

  override onMessagesSkipped() {
    void untilDone(this, countDynamicUnread);
    return this.onLoad();
  }

  override onHidden() {
    return this.handleUpdateLikeMessage();
  }

  /** Somebody has looked at the user or follows him. */
  async countVisitors() {
    return learn(this.list, friendAction.doGetUserRelationBadgeCount(), (answer) => {
      const counts = answer?.read((data) => VisitorNumModel.fromJson(data));
      if (!counts) return;
      const { followMeNum, newFollowMeList, newFollowMeTimeStamp, visitorNum, newVisitorTimeStamp } = counts;
      const fresh = isOpen('follow') ? 0 : followMeNum;
      this.list.put(
        new ImConversationFollow(fresh, newFollowMeTimeStamp * 1000, newFollowMeList),
        new ImConversationVisitor(visitorNum, newVisitorTimeStamp * 1000, counts),
      );
    });
  }

  /** The user has answered: who has greeted him isn't told among the greetings any more. */
  async #unhide(uid: number) {
    await untilAnswered(this, () => imAction.removeHideUser(uid));
    await this.handleUpdateLikeMessage();
  }

  /** Somebody has said hello, or the user has answered. */
  async handleUpdateLikeMessage() {
    return learn(this.list, friendAction.doGetHideUserList(0, 20, -1), (answer) => {
      const greetings = answer.read((data) => Greetings.fromJson(data));
      if (!greetings) return;
      const { unReadTot, tot, newTimestamp } = greetings;
      this.list.put(new ImConversationLikedMe(isOpen('likedMe') ? 0 : unReadTot, newTimestamp * 1000, tot));
    });
  }
}

/** The time is in seconds. */
class Greetings extends record({ unReadTot: int(0), tot: int(0), newTimestamp: int(0) }) {}

/** The user looks at them right now. */
const isOpen = (kind: 'follow' | 'likedMe') => nav.stack.findLast(({ isPage }) => isPage)?.name === pageOf(kind);
