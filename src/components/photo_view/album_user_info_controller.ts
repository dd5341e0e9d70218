import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { trackFollow } from '#/control/track/track_follow';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

export type RightItemShowType = 'sayHi' | 'sendMsg' | 'follow';

const TITLES: Record<RightItemShowType, string> = { sayHi: '打招呼', sendMsg: '发消息', follow: '关注' };

/** What the current user may do about the one whose photos he sees. Pages find it while the photos are open. */
export class AlbumUserInfoController extends Controller {
  isFollowing = false;
  maySendMessage = false;
  readonly follow = this.own(new Act(() => this.#follow()));

  constructor(public user: UserInfo) {
    super();
  }

  override onInit() {
    void this.isFollowed();
  }

  async isFollowed() {
    const relation = await this.whileOpen(friendAction.doGetRelationLevel(this.user.id));
    if (!relation) return;
    this.isFollowing ||= relation.isFollowing;
    this.maySendMessage = relation.flag1 || relation.isMutualFriend;
    if (!this.isFollowing) maidianApi.upload('follow_button_show', 'visit', { position: 'photo' });
    this.update();
  }

  async followUser() {
    if (!this.isFollowing) await this.follow.run();
  }

  async #follow() {
    const isDone = await friendAction.doPostFollowWithUserId(this.user.id);
    trackFollow('photo', isDone);
    if (!isDone) return;
    this.isFollowing = true;
    showToastWidget('关注成功');
    this.update();
  }

  /** The user as he is after a greeting. */
  updateUserInfo(user: UserInfo | undefined) {
    if (user?.id !== this.user.id) return;
    this.user = user;
    this.update();
  }

  get getRightItemShowType(): RightItemShowType {
    if (this.maySendMessage) return 'sendMsg';
    if (!this.isFollowing) return 'follow';
    return this.user.isLike === 0 ? 'sayHi' : 'sendMsg';
  }

  get rightItemTitle() {
    return TITLES[this.getRightItemShowType];
  }
}
