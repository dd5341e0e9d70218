import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { mapsIn } from '#/base/record';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { HostInfoController } from '#/features/karaoke/follow_feature';
import type { ChatRoomController } from '#/features/karaoke/karaoke_feature';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { CoverChange, IN_REVIEW } from './cover_change';

/** Followers that the card loads. */
const FOLLOWERS = 10;

/** Who follows a room and who manages it. Chat rooms have requests of their own for this. */
export class RoomCard extends Controller {
  readonly chat: ChatRoomController | undefined;
  readonly follow: HostInfoController;
  readonly cover: CoverChange;
  /** Undefined until the server has told. */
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
    return isMe(this.room.roomInfo.creator?.id);
  }

  /** Without the owner. */
  get managers(): readonly UserInfo[] {
    return this.chat ? this.adminList : (this.room.auction?.auctionModel.role?.hostList ?? []);
  }

  #load() {
    void this.follow.load();
    void (this.chat ? this.#getChatRoomFollows() : this.#getUserList());
  }

  async #getChatRoomFollows() {
    const answer = await this.whileOpen(roomAction.getChatRoomAdminList(this.room.roomInfo));
    if (answer && answer.errorCode !== 0) toastFailure(answer);
    answer?.read(({ follow_num, admin_list }) => {
      this.followNum = Number(follow_num ?? 0);
      const users = mapsIn(admin_list).map((user) => ({ ...user, id: user.user_id }));
      this.adminList = readEach(users, UserInfo);
    });
    this.update();
  }

  async #getUserList() {
    const { liveId = '', creator } = this.room.roomInfo;
    const answer = await this.whileOpen(auctionAction.doGetAttentionList(liveId, 0, FOLLOWERS, creator?.id));
    if (answer && answer.errorCode !== 0) toastFailure(answer);
    answer?.read(({ list, total }) => {
      this.userList = readEach(list, UserInfo);
      this.followNum = Number(total ?? 0);
    });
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

/** The cover of a room that is open. */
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
