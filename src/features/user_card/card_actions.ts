import { blindBarAction } from '#/api/blind_bar_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackFollow } from '#/control/track/track_follow';
import { befriend } from '#/features/chat/relation/limit_prompts';
import { CornerManager } from '#/features/clubs/club_manager';
import { applyTo, tellClubRefusal } from '#/features/clubs/membership';
import { showAddFriend } from '#/features/room/add_friend';
import { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserCard } from './user_card';

declare module '#/base/events' {
  interface AppEvents {
    /** To address the user in the chat of a room, or of the club or group with this id. */
    notice_user_in_msg: { roomId: string; user: UserInfo };
  }
}

/** What the buttons at the card's foot do. */
export class CardActions extends Controller {
  /** Followed on this card: only then it offers to unfollow. */
  followedHere = false;
  /** The club of the room's host. Undefined if the user is a member. */
  club?: Group;
  readonly follow = this.own(new Act((follows: boolean) => (follows ? this.#follow() : this.#unfollow())));

  constructor(readonly card: UserCard) {
    super();
  }

  override onInit() {
    this.listen('gift_send_modal_toggle', () => void this.#onGiftSent());
    const { isOwn, isInLiveRoom, roomInfo, userInfo } = this.card;
    if (!isOwn && isInLiveRoom && roomInfo?.creatorId === userInfo.id) void this.#findClub();
  }

  /** Not before the relation has loaded. */
  get canAddFriend(): boolean {
    return this.card.isFriend === false && !isProfitHidden();
  }

  get canGive(): boolean {
    return !!(this.card.roomController ?? this.card.giveGift);
  }

  noticeUser() {
    const { card } = this;
    const roomId = card.roomInfo?.roomId ?? (card.groupId > 0 ? String(card.groupId) : '');
    card.leave();
    emiter.emit('notice_user_in_msg', { roomId, user: card.userInfo });
  }

  sendGift() {
    const { roomController, giveGift, userInfo } = this.card;
    this.card.leave();
    if (roomController) roomController.gifts.handleOpenGiftWallToSendGiftToUser(userInfo);
    else giveGift?.(userInfo);
  }

  /** In a room, new friends are also offered a private room. */
  addFriends() {
    const { roomController, userInfo, route } = this.card;
    const from = 'user_message_card';
    route.close();
    if (roomController) void showAddFriend(userInfo, roomController, from);
    else void befriend(userInfo, from);
  }

  /** Asks to join the host's club. */
  async join(club: Group) {
    const isHere = here();
    const answer = await applyTo(club);
    if (!answer) return;
    const { errorCode: result, errorMsg: result_msg } = answer;
    if (result === 0) showToastWidget('申请成功');
    else tellClubRefusal(answer, isHere);
    maidianApi.upload('bar_list_click_join', 'click', { result, result_msg, position: 'card' });
  }

  async #findClub() {
    const answer = await blindBarAction.doGetUserHasGroup(this.card.userInfo.id);
    const gid = answer.readOr(0, (club) => (club.audit === 1 ? Number(club.gid) : 0));
    if (!gid || CornerManager.instance.getCorner(gid)) return;
    this.club = new Group({ gid });
    this.update();
  }

  async #follow() {
    const { card } = this;
    const isDone = await friendAction.doPostFollowWithUserId(card.userInfo.id);
    trackFollow(card.position, isDone);
    if (!isDone) return;
    showToastWidget('关注成功');
    this.#setFollow(true);
  }

  async #unfollow() {
    if (!(await friendAction.doPostCancleFollowWithUserId(this.card.userInfo.id))) return;
    showToastWidget('取消关注成功');
    this.#setFollow(false);
  }

  #setFollow(follows: boolean) {
    this.followedHere = follows;
    this.card.relate({ isFollow: follows });
  }

  /** A gift may have made the two friends. */
  async #onGiftSent() {
    const { card } = this;
    if (await friendAction.isFriend(card.userInfo.id, false)) card.relate({ isFriend: true });
  }
}
