/*
 * Keeps the relation between the person looking and the owner of the photos, and derives from it
 * the one step that the button offers. A request at init fills the two flags, and events keep
 * isFollowing and the like up to date; changes end in update(). Following only sends the request:
 * isFollowing turns when 'user.followed' arrives, not when the request returns.
 */
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { trackFollow } from '#/control/track/track_follow';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

export type RightItemShowType = 'sayHi' | 'sendMsg' | 'follow';

const TITLES: Record<RightItemShowType, string> = { sayHi: '打招呼', sendMsg: '发消息', follow: '关注' };

/** The relation to the user whose photos are open, and the next step that it allows. Pages find it in the registry. */
export class AlbumUserInfoController extends Controller {
  isFollowing = false;
  maySendMessage = false;
  readonly follow = this.own(new Act(() => this.#follow()));

  constructor(readonly user: UserInfo) {
    super();
  }

  override onInit() {
    this.listen('user.followed', (uid) => uid === this.user.id && this.#follows(true)); // here, or on the profile
    this.listen('user.unfollowed', (uid) => uid === this.user.id && this.#follows(false));
    this.listen('thumbsUpSuccess', ({ userId }) => {
      if (userId === this.user.id) this.user.isLike = 1;
      this.update();
    });
    void this.#loadRelation();
  }

  #follows(isFollowing: boolean) {
    this.isFollowing = isFollowing;
    this.update();
  }

  async #loadRelation() {
    const relation = await friendAction.doGetRelationLevel(this.user.id);
    // Without an answer both flags keep what they had, which at the start leads to 'follow'.
    if (relation) {
      this.isFollowing = relation.isFollowing;
      this.maySendMessage = relation.isCloseFriend || relation.isMutualFriend;
    }
    if (!this.isFollowing) maidianApi.upload('follow_button_show', 'visit', { position: 'photo' });
    this.update();
  }

  async followUser() {
    if (!this.isFollowing) await this.follow.run();
  }

  async #follow() {
    const isDone = await friendAction.doPostFollowWithUserId(this.user.id);
    trackFollow('photo', isDone);
    if (isDone) showToastWidget('关注成功');
  }

  /**
   * Friends who may write get 'sendMsg' whatever the other values are. Otherwise following comes
   * first, then the like: followed with isLike 0 gives 'sayHi', and once thumbsUpSuccess has set
   * it to 1, 'sendMsg'.
   */
  get getRightItemShowType(): RightItemShowType {
    if (this.maySendMessage) return 'sendMsg';
    if (!this.isFollowing) return 'follow';
    return this.user.isLike === 0 ? 'sayHi' : 'sendMsg';
  }

  get rightItemTitle() {
    return TITLES[this.getRightItemShowType];
  }
}
