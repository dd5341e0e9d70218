import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { learn } from '#/base/learn';
import { untilTold } from '#/control/until_told';
import { Comments } from '#/features/moments/comments';
import { isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';

declare module '#/base/events' {
  interface AppEvents {
    /** A moment that was opened from its author's own list is closed. */
    refreshTimelineData: undefined;
  }
}

/** From here on, in points, the author's card is out of sight. */
const CARD = 80;

export class MomentPageState extends Controller {
  readonly comments: Comments;
  isScrolled = false;
  /** The user can follow the author, or has done so here. */
  showsFollow = false;
  #commentsWhenCovered = 0;

  constructor(
    readonly moment: DynamicInfo,
    readonly fromPage: string,
  ) {
    super();
    this.comments = this.own(new Comments(moment));
  }

  get isOwn() {
    return isMe(this.moment.user?.id);
  }

  override onInit() {
    const { fromPage, moment } = this;
    void this.#visit();
    void this.#learnRelation();
    this.listen('user.followed', (uid) => uid === moment.user?.id && this.#follows(true));
    this.listen('user.unfollowed', (uid) => uid === moment.user?.id && this.#follows(false));
    maidianApi.upload('feed_show_details', 'visit', {
      feed_id: moment.id,
      token: moment.token,
      publisher_id: String(moment.user?.id ?? ''),
      from_page: fromPage,
    });
  }

  override onClose() {
    if (this.fromPage === 'user_index') emiter.emit('refreshTimelineData');
  }

  readonly scrolled = (offset: number) => {
    if (offset > CARD === this.isScrolled) return;
    this.isScrolled = !this.isScrolled;
    this.update();
  };

  readonly covered = () => {
    this.#commentsWhenCovered = this.moment.commentNum;
  };

  /** Over the photos, the user may have written a comment. */
  readonly uncovered = () => {
    if (this.moment.commentNum !== this.#commentsWhenCovered) void this.comments.refresh();
    this.update();
  };

  /** Tells the server, and learns what others have done since the list was loaded. */
  async #visit() {
    const { moment } = this;
    await learn(moment, this.whileOpen(dynamicAction.doGetDynamicDetail(moment.id)), (now) => {
      if (!now) return;
      const { commentNum, isLike, likeList, likeNum, viewNum } = now;
      Object.assign(moment, { commentNum, isLike, likeList, likeNum, viewNum });
      this.update();
    });
    if (!this.isOwn && moment.user?.id) await friendAction.addVisitorsRecords([moment.user.id], 'C');
  }

  async #learnRelation() {
    if (this.isOwn) return;
    const relation = await untilTold(this, () => friendAction.doGetRelationLevel(this.moment.user?.id));
    if (!relation) return;
    this.showsFollow ||= !relation.isFollowing;
    this.update();
  }

  #follows(isFollowed: boolean) {
    this.moment.followedUser = isFollowed;
    this.showsFollow ||= !isFollowed;
    this.update();
  }
}
