import type { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { learn } from '#/base/learn';
import { mapsIn } from '#/base/record';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { HostInfoController } from '#/features/karaoke/follow_feature';
import type { ChatRoomController } from '#/features/karaoke/karaoke_feature';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { CoverChange, IN_REVIEW } from './cover_change';

/** So many followers the card asks for; the list behind it has them all. */
const FOLLOWERS = 10;

/** What the card of a room tells beside its record. Chat rooms keep their own count, and name their managers. */
export class RoomCard extends Controller {
  readonly chat: ChatRoomController | undefined;
  readonly follow: HostInfoController;
  readonly cover: CoverChange;
  /** Nothing until it is told. */
  followNum?: number;
  userList: readonly UserInfo[] = [];
  adminList: readonly UserInfo[];

  constructor(readonly room: RoomController) {
    super();
    this.chat = room.chatRoom;
    this.follow = this.chat?.hostInfo ?? this.own(new HostInfoController(room));
    this.cover = this.own(new CardCover(room));
    this.adminList = this.chat?.hostList ?? [];
  }

  override onInit() {
    this.#load();
  }

  get isOwner(): boolean {
    const { id } = this.room.roomInfo.creator ?? {};
    return isMe(id);
  }

  /** Who manages the room beside its owner. Nothing until it is told. */
  get managers(): readonly UserInfo[] | undefined {
    const { auction } = this.room;
    if (this.chat) return this.adminList;
    return auction?.isLoaded ? (auction.auctionModel.role?.hostList ?? []) : undefined;
  }

  #load() {
    void this.follow.load();
    void (this.chat ? this.#getChatRoomFollows() : this.#getUserList());
  }

  async #getChatRoomFollows() {
    const answer = await learn(this, roomAction.getChatRoomAdminList(this.room.roomInfo), (answer) => {
      answer.read(({ follow_num, admin_list }) => {
        this.followNum = Number(follow_num ?? 0);
        const users = mapsIn(admin_list);
        this.adminList = readEach(
          users.map((user) => ({ ...user, id: user.user_id })),
          UserInfo,
        );
      });
    });
    this.#told(answer);
  }

  async #getUserList() {
    const { liveId = '', creator } = this.room.roomInfo;
    const coming = auctionAction.doGetAttentionList(liveId, 0, FOLLOWERS, creator?.id);
    const answer = await learn(this, coming, (answer) => {
      answer.read(({ list, total }) => {
        this.userList = readEach(list, UserInfo);
        this.followNum = Number(total ?? 0);
      });
    });
    this.#told(answer);
  }

  #told(answer: ApiResponse) {
    if (this.closed) return;
    if (answer.errorCode !== 0) toastFailure(answer);
    this.update();
  }

  readonly postAttentionRoom = async () => {
    const follow = !this.follow.attentionStatus;
    if (!(await this.follow.set(follow))) return;
    if (follow) TrackChatRoom.trackChatRoomGuanzhu();
    else TrackChatRoom.trackChatRoomQuxiaoGuanzhu();
    this.#load();
  };
}

/** The picture of an open room. While it is looked at, only its owner sees the new one. */
class CardCover extends CoverChange {
  constructor(readonly room: RoomController) {
    super();
  }

  protected get roomType(): string {
    return this.room.roomInfo.roomType ?? '';
  }

  get isInReview(): boolean {
    return this.room.roomInfo.auditState === IN_REVIEW;
  }

  get picture(): string {
    const { originRoomPic, showRoomPic } = this.room.roomInfo;
    return (this.isInReview && originRoomPic) || showRoomPic;
  }

  protected onSent(url: string) {
    this.room.record.handleRoomInfoChanged({ originRoomPic: url, roomPicState: IN_REVIEW });
  }
}
