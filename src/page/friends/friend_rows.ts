import { type CloseFriend, FollowList, FriendListResponse, friendAction } from '#/api/friend_action';
import { toastFailure } from '#/api/request';
import type { Route } from '#/base/navigation';
import { Act } from '#/control/act';
import type { BadgeType } from '#/control/badge_manager';
import { PagedRows } from '#/control/paged_rows';
import { click } from '#/control/track/event';
import { FriendItemManager } from '#/control/user/friend_item_manager';
import { sendDeleteCloseFriendMsg } from '#/features/chat/send_cards';
import { FriendUserModel } from '#/model/listed_users';
import { LiveInfoModel } from '#/model/live_info';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

const PAGE = 20;

interface Relation {
  list: FollowList;
  badge: BadgeType;
  /** The toast after the user has ended the relation. */
  ended?: string;
}

const relations = {
  myFriends: { list: FollowList.friends, badge: 'contactFriend', ended: '删除好友成功' },
  myFollows: { list: FollowList.follows, badge: 'contactFollow', ended: '取消关注成功' },
  myFans: { list: FollowList.fans, badge: 'contactFans' },
} satisfies Record<string, Relation>;

export type FriendPageType = keyof typeof relations;

/** The user's friends, the people the user follows, or the fans. */
export class FriendRows extends PagedRows<FriendUserModel, true> {
  readonly #relation: Relation;
  /** Friends follow each other: unfollowing ends the friendship. */
  readonly removing = this.own(
    new Act(async ({ id }: UserInfo, question: Route) => {
      if (!(await friendAction.doPostCancleFollowWithUserId(id))) return;
      showToastWidget(this.#relation.ended ?? '');
      question.close();
    }),
  );

  constructor(type: FriendPageType) {
    super();
    this.#relation = relations[type];
  }

  override onInit() {
    super.onInit();
    this.listen('refresh_my_friends_list', () => void this.refresh());
    if (!this.#relation.ended) return;
    this.listen('user.unfollowed', (uid) => this.drop(uid));
    this.listen('user.followed', () => void this.refresh());
  }

  /** A page begins after the rows that are shown: people removed here are gone from the server's list as well. */
  protected override async load(isMore?: true) {
    const answer = await friendAction.doGetFriendList(isMore ? this.rows.length : 0, PAGE, this.#relation.list);
    const told = answer.read((all) => all);
    if (!told) return answer;
    if (!isMore) FriendItemManager.setRefreshEventTime(this.#relation.badge);
    return { items: readEach(told.list, FriendUserModel), next: told.hasmore === true ? (true as const) : undefined };
  }
}

/** A guest in a room is shown like a host who is live. */
function showInRoom(user: UserInfo) {
  const { liveinfo, inRoomInfo } = user;
  if (!liveinfo?.roomId && inRoomInfo?.roomId) user.liveinfo = LiveInfoModel.fromJson(inRoomInfo.toJson());
}

const trackDelete = click('closefriend_delete');

export class CloseFriendRows extends PagedRows<CloseFriend> {
  upperLimit = 300;
  /** With a membership, the user could have more close friends. */
  needOpenVip = false;
  /** The id of the friend whose card shows its delete button, or 0. */
  menuOf = 0;

  readonly following = this.own(
    new Act(
      async ({ id }: UserInfo) => {
        if (await friendAction.doPostFollowWithUserId(id)) showToastWidget('关注成功');
      },
      { to: ({ id }) => id },
    ),
  );
  readonly removing = this.own(
    new Act(async (user: UserInfo, question: Route) => {
      trackDelete();
      const answer = await friendAction.doUnFriend(user.id);
      if (answer.errorCode !== 0) return toastFailure(answer);
      this.drop(user.id);
      showToastWidget('删除密友成功');
      void sendDeleteCloseFriendMsg(user);
      question.close();
    }),
  );

  override onInit() {
    super.onInit();
    this.listen('refresh_my_friends_list', () => void this.refresh());
    this.listen('current_user_info.update', () => void this.refresh()); // a new membership raises the limit
    this.listen('user.followed', (uid) => this.#setFollowed(uid, 1));
    this.listen('user.unfollowed', (uid) => this.#setFollowed(uid, 0));
  }

  get isFull() {
    return this.isKnown && this.total >= this.upperLimit;
  }

  /** Shows the delete button on the card of this friend, or hides it. */
  toggleMenu(uid: number) {
    this.menuOf = this.menuOf === uid ? 0 : uid;
    this.update();
  }

  closeMenu() {
    this.menuOf = 0;
    this.update();
  }

  #setFollowed(uid: number, isFollow: number) {
    this.alter(uid, (friend) => Object.assign(friend, { isFollow }));
  }

  /** `timestamp`: of the page before. */
  protected override async load(timestamp?: number) {
    const start = timestamp === undefined ? 0 : this.rows.length;
    const answer = await friendAction.getMyRelationFriendsList(start, timestamp ?? 0);
    const about = answer.read((data) => FriendListResponse.fromJson(data));
    if (!about) return answer;
    for (const user of about.users) showInRoom(user);
    if (start === 0) FriendItemManager.setRefreshEventTime('contactMiFriend');
    this.upperLimit = about.upperLimit;
    this.needOpenVip = about.needOpenVip === 1;
    const hasMore = about.users.length > 0 && start + about.users.length < about.total;
    return { items: about.users, next: hasMore ? about.timestamp : undefined, total: about.total };
  }
}
