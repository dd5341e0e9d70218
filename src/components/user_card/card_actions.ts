import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { showAddFriend } from '#/components/room/add_friend';
import { Act } from '#/control/act';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserCard } from './user_card';

declare module '#/base/events' {
  interface AppEvents {
    /** To address somebody in the chat of a room, or of the club or group with this id. */
    notice_user_in_msg: { roomId: string; user: UserInfo };
  }
}

/** What anybody can do about the one who is shown. */
export class CardActions extends Controller {
  /** The user has followed him on this card, and may think better of it. */
  followedHere = false;
  readonly follow = this.own(new Act((follows: boolean) => (follows ? this.#follow() : this.#unfollow())));

  constructor(readonly card: UserCard) {
    super();
  }

  override onInit() {
    this.listen('gift_send_modal_toggle', () => void this.#onGiftSent());
  }

  /** Friends are made by a gift. */
  get canAddFriend(): boolean {
    return this.card.isFriend === false && !!this.card.roomController && !isProfitHidden();
  }

  noticeUser() {
    const { card } = this;
    const roomId = card.roomInfo?.roomId ?? (card.groupId > 0 ? String(card.groupId) : '');
    card.leave();
    emiter.emit('notice_user_in_msg', { roomId, user: card.userInfo });
  }

  sendGift() {
    const { roomController, userInfo } = this.card;
    this.card.leave();
    roomController?.gifts.handleOpenGiftWallToSendGiftToUser(userInfo);
  }

  addFriends() {
    const { roomController, userInfo, route } = this.card;
    route.close();
    if (roomController) void showAddFriend(userInfo, roomController, 'user_message_card');
  }

  async #follow() {
    const { card } = this;
    const tell = (result: string) =>
      maidianApi.upload('follow_button_click', 'visit', { position: card.position, result });
    if (await friendAction.doPostFollowWithUserId(card.userInfo.id)) {
      showToastWidget('关注成功');
      this.#setFollow(true);
      tell('success');
      return;
    }
    const me = Dadavav.instance.currentLogonUser;
    if (me?.defaultPortrait === 1 || me?.isAvatarInReview) tell('head');
  }

  async #unfollow() {
    if (!(await friendAction.doPostCancleFollowWithUserId(this.card.userInfo.id))) return;
    showToastWidget('取消关注成功');
    this.#setFollow(false);
  }

  #setFollow(follows: boolean) {
    this.followedHere = follows;
    this.card.isFollow = follows;
    this.card.update();
  }

  /** A gift may have made the two friends. */
  async #onGiftSent() {
    const { card } = this;
    const isFriend = await this.whileOpen(friendAction.isFriend(card.userInfo.id, false));
    if (isFriend === undefined) return;
    Logger.info(`user: ${card.userInfo.id} is friend: ${isFriend}`);
    card.isFriend = isFriend;
    card.update();
  }
}
