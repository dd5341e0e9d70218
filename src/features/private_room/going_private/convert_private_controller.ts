import { roomAction } from '#/api/room_action';
import { here } from '#/base/navigation';
import { isMap } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { RoomMessageCtrlType as Kind, PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { TrackConvertPrivate } from '#/features/room/track_convert_private';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { canPayPrivateMinute } from '../private_price';
import { PrivateConversion, type PrivateRequest } from './private_conversion';
import { wayIntoPrivateRoom } from './way_in';

/** For `transformRoom`, which allows one request at a time in a room. */
const [BEGINS, ENDS] = [1, 2];

interface Wish {
  /** With whom the user would like to go. */
  targetUser?: UserInfo;
  /** Without asking whether the user is sure. */
  autoAgree?: boolean;
}

/** Anybody in the room can ask. The host and the man on the mic, who would pay, have to agree. */
export class ConvertPrivateController extends PrivateConversion {
  protected override readonly kinds = {
    ask: Kind.newRequestToConvertPrivate,
    answer: Kind.newResponseToConvertPrivate,
    cancel: Kind.newCancelConvertPrivate,
    convert: Kind.newConvertToPrivate,
  };
  override readonly words = {
    title: '去专属私密房间约会',
    hostAsks: '是否同意转成专属私密房间',
    guestAsks: '申请去专属私密房间约会',
    hasRemark: true,
  };
  override readonly reactions = this.reactionsWith((message, { target_user: user }) =>
    this.receiveRequest(message, isMap(user) ? UserInfo.fromJson(user) : undefined),
  );

  override onInit() {
    this.listen('convert_private_room_msg_received', (message) =>
      attempt('follow the host', () => this.#follow(message)),
    );
  }

  async handleConvertPrivateBtnTap({ targetUser, autoAgree }: Wish = {}) {
    const isHere = here();
    const canPay = canPayPrivateMinute(this.roomInfo.creatorId, { byMembership: false });
    if (!(await ShowProgressHud.during(canPay)) || !isHere()) return;
    const title = this.#question + this.room.sayLove.transPrivateRoomHeartTips({ isNeedEncircle: true });
    if (autoAgree || (await showConfirmDialog({ title, confirmText: '确认' }))) await this.asking.run(targetUser);
  }

  get #question(): string {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!this.room.isOwner) return `是否确认去专属私密房约会？${isMan ? '前30秒免费' : ''}`;
    const hasGuests = this.room.onLiveUsersController.getOnLiveGuestCount() > 0;
    return `请确认是否将普通相亲房间转成专属私密房间${hasGuests ? '，并邀请麦上男女嘉宾' : ''}？`;
  }

  protected override async reserve() {
    const answer = await roomAction.transformRoom(BEGINS, this.roomInfo.liveId ?? '');
    const isTaken = !!this.request || answer.read(({ flag }) => flag === 1);
    if (isTaken) showToastWidget('当前其他用户正在申请，请稍后再试');
    return !isTaken;
  }
  protected override release() {
    void roomAction.transformRoom(ENDS, this.roomInfo.liveId ?? '');
  }

  override drop() {
    if (this.request?.needsMe) this.release();
    this.endRequest();
  }

  protected override get isHostAlone() {
    return !this.guests.man;
  }

  protected override peopleFor(sender: UserInfo, isFromMic: boolean): UserInfo[] {
    const { creator, creatorId } = this.roomInfo;
    const { man } = this.guests;
    const others = [sender.id !== creatorId && creator, isFromMic && man?.id !== sender.id && man];
    return [sender, ...others.filter((user) => !!user)];
  }

  /** Whether a strip tells the room that a viewer asks. */
  get isStripShown(): boolean {
    const { request } = this;
    return !!request && !request.isFromMic && !request.needsMe;
  }

  get #ways(): PrivateConversion[] {
    return [this, this.room.olderPrivateConversion];
  }

  /** The host converts the room, and invites the user to the private one soon. */
  get awaitsHost(): boolean {
    return !this.room.isOwner && this.#ways.some(({ isConverting }) => isConverting);
  }

  /** The host invites the user to her private room. */
  async #follow({ ctrlType, extra, rcMsg }: PrivateMessageCtrl) {
    if (ctrlType !== PrivateMessageCtrlType.inviteJoinPrivateRoom) return;
    const { creator, creatorId } = this.roomInfo;
    if (Number(rcMsg.senderUserId) !== creatorId || !this.#ways.some(({ mayFollow }) => mayFollow)) return;
    showToastWidget('即将进入专属相亲直播间，请稍候');
    const { roomId, liveId, roomType } = RoomInfo.fromJson(decodeExtraJson(extra));
    const next = new RoomInfo({ roomId, liveId, roomType, creator, owner: creatorId });
    const { followIntoPrivateRoom } = await wayIntoPrivateRoom.load();
    await followIntoPrivateRoom(this.room, next);
  }

  protected override genderCodeOf = ({ people }: PrivateRequest) => people.length;

  protected override onConverted({ isFromMic: isOnMic, people, sendUser }: PrivateRequest) {
    const { actionToken } = this.room.actionAgent;
    const uids = people.map(({ id }) => id);
    TrackConvertPrivate.trackAppointmentSuccessClick({ uids, isOnMic, role: sendUser.role ?? 0, actionToken });
  }
}
