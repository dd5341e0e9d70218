import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { w } from '#/base/screen';
import { untilTold } from '#/control/until_told';
import { Comments } from '#/features/moments/comments';
import { isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';

declare module '#/base/events' {
  interface AppEvents {
    /** The page of a moment that was opened from its author's list has closed. */
    refreshTimelineData: undefined;
  }
}

/** Scrolled this far, the author's name on the card is out of sight. */
const CARD = 80;

export class MomentPageState extends Controller {
  readonly comments: Comments;
  isScrolled = false;
  /** The user didn't follow the author when the page opened. */
  showsFollow = false;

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
    if (!this.isOwn && moment.user?.id) {
      void friendAction.addVisitorsRecords([moment.user.id], 'C');
      void this.#learnRelation();
    }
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
    const isScrolled = offset > w(CARD);
    if (isScrolled === this.isScrolled) return;
    this.isScrolled = isScrolled;
    this.update();
  };

  async #learnRelation() {
    const { moment } = this;
    const relation = await untilTold(this, () => friendAction.doGetRelationLevel(moment.user?.id));
    if (!relation) return;
    moment.followedUser = relation.isFollowing;
    this.showsFollow = !relation.isFollowing;
    this.update();
  }
}
