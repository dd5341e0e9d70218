import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { Controller, registry } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { nav, type Route } from '#/base/navigation';
import { untilTold } from '#/control/until_told';
import { mayKickOut } from '#/features/room/moderation/keeps_order';
import { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import { relationOf } from '#/model/relation';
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
  /** How something is given to him here, where that isn't a room. */
  giveGift?: (to: UserInfo) => void;
}

/** An open card: who looks at whom, and where. What it offers follows from that. */
export class UserCard extends Controller {
  readonly fromPage: string;
  readonly groupId: number;
  readonly groupOwnerId: number;
  readonly showUserMessageModalType: ShowUserMessageModalType;
  readonly giveGift?: (to: UserInfo) => void;
  /** Whether the two are close friends. Nothing before the server has told; so with the next. */
  isFriend?: boolean;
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

  /** The user looks at himself. */
  get isOwn(): boolean {
    return isMe(this.userInfo.id);
  }

  /** Where a matchmaker brings people together, in contrast to where they meet by themselves. */
  get isInLiveRoom(): boolean {
    return this.fromPage === 'live_room' && !this.roomInfo?.kind.isKaraoke;
  }

  /** The user keeps order here, and has a right over the one who is shown. */
  get isRoomManager(): boolean {
    const { roomController: room } = this;
    return !!room && mayKickOut(room, this.userInfo);
  }

  /** All that is done about somebody in a room goes through it. There is none once the user has left. */
  get roomController(): RoomController | undefined {
    return this.roomInfo && registry.find(RoomController, this.roomInfo.roomId);
  }

  /** Where the one who is shown sits on the mic. */
  get seat() {
    return this.roomController?.checkUserOnLive(this.userInfo.id);
  }

  /** What the statistics call the place. */
  get position(): string {
    if (this.roomInfo?.kind.isKaraoke) return 'chat_room_card';
    if (this.showUserMessageModalType === ShowUserMessageModalType.Corner) return 'bar_card';
    return this.fromPage === 'live_room' ? 'video_card' : '';
  }

  /** Back to the page, also from a list where the card was opened; to the chat of a club, which may be a sheet itself. */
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

  /** What the user, or a gift of his, has changed. */
  relate(between: Pick<UserCard, 'isFriend' | 'isFollow'>) {
    change(this, () => Object.assign(this, between));
    this.update();
  }

  async #judgeRelation() {
    const ask = async () => (this.isOwn ? relationOf() : friendAction.doGetRelationLevel(this.userInfo.id));
    const relation = await learn(this, untilTold(this, ask), (relation) => {
      if (relation) Object.assign(this, { isFriend: relation.flag1, isFollow: relation.isFollowing });
    });
    if (!relation || this.closed) return;
    if (!this.isFollow) maidianApi.upload('follow_button_show', 'visit', { position: this.position });
    this.update();
  }

  /** Messages and lists tell only a part of some people. */
  async #getNewUserInfo() {
    const { userInfo } = this;
    const user = await untilTold(this, () => userAction.doGetOtherUserInfo(userInfo.id));
    if (!user) return;
    if (!userInfo.canUsedDirectly) Object.assign(userInfo, user);
    else if (user.niceNumberData) userInfo.niceNumberData = user.niceNumberData;
    this.update();
  }
}
