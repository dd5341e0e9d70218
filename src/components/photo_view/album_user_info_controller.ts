import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { Act } from '#/control/act';
import { trackFollow } from '#/control/track/track_follow';
import { untilTold } from '#/control/until_told';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

export type RightItemShowType = 'sayHi' | 'sendMsg' | 'follow';

const TITLES: Record<RightItemShowType, string> = { sayHi: '打招呼', sendMsg: '发消息', follow: '关注' };

/** What the current user may do about the one whose photos he sees. Pages find it while the photos are open. */
export class AlbumUserInfoController extends Controller {
  isFollowing = false;
  maySendMessage = false;
  readonly follow = this.own(new Act(() => this.#follow()));

  constructor(readonly user: UserInfo) {
    super();
  }

  override onInit() {
    this.listen('user.followed', (uid) => uid === this.user.id && this.#follows(true)); // here, or on his page
    this.listen('user.unfollowed', (uid) => uid === this.user.id && this.#follows(false));
    this.listen('thumbsUpSuccess', ({ userId }) => {
      if (userId === this.user.id) this.user.isLike = 1;
      this.update();
    });
    void this.isFollowed();
  }

  #follows(isFollowing: boolean) {
    change(this, () => Object.assign(this, { isFollowing }));
    this.update();
  }

  async isFollowed() {
    const ask = () =>
      learn(this, friendAction.doGetRelationLevel(this.user.id), (relation) => {
        if (!relation) return;
        this.isFollowing = relation.isFollowing;
        this.maySendMessage = relation.flag1 || relation.isMutualFriend;
      });
    if (!(await untilTold(this, ask))) return;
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

  get getRightItemShowType(): RightItemShowType {
    if (this.maySendMessage) return 'sendMsg';
    if (!this.isFollowing) return 'follow';
    return this.user.isLike === 0 ? 'sayHi' : 'sendMsg';
  }

  get rightItemTitle() {
    return TITLES[this.getRightItemShowType];
  }
}
