import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { Controller, registry } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { mayKickOut } from '#/features/room/moderation/keeps_order';
import { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

export enum ShowUserMessageModalType {
  /** Of a member of a club. */
  Corner,
  /** In rooms, and everywhere else. */
  LiveRoom,
  /** In the chat of a group. */
  Group,
}

/** Where a card was opened. */
export interface CardPlace {
  fromPage?: string;
  /** Of the club or group, with its owner. */
  groupId?: number;
  groupOwnerId?: number;
  showUserMessageModalType?: ShowUserMessageModalType;
  /** Opens the gifts for the shown user where there is no room. */
  giveGift?: (to: UserInfo) => void;
}

/** An open card: whom it shows, and where. What it offers follows from that. */
export class UserCard extends Controller {
  readonly fromPage: string;
  readonly groupId: number;
  readonly groupOwnerId: number;
  readonly showUserMessageModalType: ShowUserMessageModalType;
  readonly giveGift?: (to: UserInfo) => void;
  // The relation of the two, undefined until it has loaded.
  /** They are close friends. */
  isFriend?: boolean;
  /** The user follows the shown one. */
  isFollow?: boolean;

  constructor(
    readonly route: Route,
    readonly userInfo: UserInfo,
    readonly roomInfo?: RoomInfo,
    place: CardPlace = {},
  ) {
    super();
    this.fromPage = place.fromPage ?? 'live_room';
    this.groupId = place.groupId ?? 0;
    this.groupOwnerId = place.groupOwnerId ?? 0;
    this.showUserMessageModalType = place.showUserMessageModalType ?? ShowUserMessageModalType.LiveRoom;
    this.giveGift = place.giveGift;
  }

  /** The user's own card. */
  get isOwn(): boolean {
    return isMe(this.userInfo.id);
  }

  /** The bar of live rooms has other buttons than that of chat rooms, groups and clubs. */
  get isInLiveRoom(): boolean {
    return this.fromPage === 'live_room' && !this.roomInfo?.kind.isKaraoke;
  }

  /** The user may mute, kick out and block the shown user here. */
  get isRoomManager(): boolean {
    const { roomController: room } = this;
    return !!room && mayKickOut(room, this.userInfo);
  }

  /** Undefined outside rooms, and once the user has left. */
  get roomController(): RoomController | undefined {
    return this.roomInfo && registry.find(RoomController, this.roomInfo.roomId);
  }

  /** The seat of the shown user on the mic. */
  get seat() {
    return this.roomController?.checkUserOnLive(this.userInfo.id);
  }

  /** What the statistics call the place. */
  get position(): string {
    if (this.roomInfo?.kind.isKaraoke) return 'chat_room_card';
    if (this.showUserMessageModalType === ShowUserMessageModalType.Corner) return 'bar_card';
    return this.fromPage === 'live_room' ? 'video_card' : '';
  }

  /** Closes the card with the lists below it, so that the page is free. The chat of a club may be a sheet itself: it stays. */
  leave() {
    if (this.groupId > 0) this.route.close();
    else if (this.route.isCurrent) nav.popUntil(({ isPage }) => isPage);
  }

  override onInit() {
    this.listen('current_user_info.update', ({ portrait, nick, gender }) => {
      if (!this.isOwn) return;
      Object.assign(this.userInfo, { portrait, nick, gender });
      this.update();
    });
    void this.#judgeRelation();
    void this.#getNewUserInfo();
    if (this.isRoomManager) void this.roomController?.chatRoom?.managers.confirm(this.userInfo);
  }

  relate(between: Pick<UserCard, 'isFriend' | 'isFollow'>) {
    Object.assign(this, between);
    this.update();
  }

  async #judgeRelation() {
    const relation = this.isOwn ? undefined : await friendAction.doGetRelationLevel(this.userInfo.id);
    const isFollow = !!relation?.isFollowing;
    if (!isFollow) maidianApi.upload('follow_button_show', 'visit', { position: this.position });
    this.relate({ isFriend: !!relation?.isCloseFriend, isFollow });
  }

  /** Messages and lists hold only part of some users' records. */
  async #getNewUserInfo() {
    const { userInfo } = this;
    const user = await userAction.doGetOtherUserInfo(userInfo.id);
    if (!user) return;
    if (!userInfo.canUsedDirectly) Object.assign(userInfo, user);
    else if (user.niceNumberData) userInfo.niceNumberData = user.niceNumberData;
    this.update();
  }
}
