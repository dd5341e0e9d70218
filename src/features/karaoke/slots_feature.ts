import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The server's refusal: the user's real name isn't certified. */
const REAL_NAME = 750;

/** The place where the user taps to take another one off the mic. */
type Place = 'user_card' | 'management' | 'item';

type Slots = Readonly<Record<string, UserInfo | undefined>>;

/**
 * The slots of a chat room. The server gives and takes them, and everybody with a slot is on the mic: the user's own
 * stream follows what the server tells. Seating a user or freeing a slot only sends a request.
 */
export class ChatRoomSlotController extends RoomFeature {
  /** The users by slot, in the server's order. */
  liveSlot: Slots = {};

  /** For the buttons that seat a user, or take one off the mic. */
  readonly seating = this.own(new Act((user: UserInfo, slot: string) => this.#ask('add', user, slot), { to: idOf }));
  readonly freeing = this.own(new Act((user: UserInfo, slot: string) => this.#ask('del', user, slot), { to: idOf }));

  #ask(op: 'add' | 'del', { id }: UserInfo, slot: string) {
    const { liveId = '', gameType = '' } = this.roomInfo;
    return auctionAction.doUpdateRole(gameType, op, id, liveId, null, { slot });
  }

  /** In the order of the slots. */
  get slotUsers(): UserInfo[] {
    return Object.values(this.liveSlot).filter((user) => !!user?.id) as UserInfo[];
  }

  checkUserHasSlot(uid: number | undefined): boolean {
    return this.getUserSlot(uid) !== undefined;
  }

  getUserSlot(uid: number | undefined): string | undefined {
    return uid ? Object.keys(this.liveSlot).findLast((slot) => this.liveSlot[slot]?.id === uid) : undefined;
  }

  /** An empty one, or else one whose user isn't on the mic. */
  getNullSlot(): string | undefined {
    const slots = Object.keys(this.liveSlot);
    const userOf = (slot: string) => this.liveSlot[slot]?.id;
    const free = slots.find((slot) => !userOf(slot)) ?? slots.find((slot) => !this.room.checkUserOnLive(userOf(slot)));
    if (!free) Logger.info(`chat room get slot is null  liveSlot:${slots} `);
    return free;
  }

  /** Only a new slot brings the user to the mic: after a refusal, not each message asks for the microphone again. */
  updateAllOnSlotUser(slots: Slots) {
    const me = Dadavav.instance.currentLogonUser?.id;
    const hadSlot = this.checkUserHasSlot(me);
    this.liveSlot = slots;
    this.update();
    if (!this.checkUserHasSlot(me)) this.chatStopSelfPublish();
    else if (!hadSlot) void this.chatStartSelfPublish();
  }

  handleUserInfoUpdate(user: UserInfo) {
    const known = Object.entries(this.liveSlot).map(([slot, other]) => [slot, other?.id === user.id ? user : other]);
    this.liveSlot = Object.fromEntries(known);
    this.update();
  }

  // The user's own stream.

  async chatStartSelfPublish() {
    const me = Dadavav.instance.currentLogonUser;
    const { mic, publishing } = this.room;
    if (!me || this.room.checkUserOnLive(me.id) || mic.lostSeat) return; // a lost seat is taken again by itself
    if (Dadavav.instance.isAdminUser()) return showToastWidget('督导无法上麦');
    if (!(await publishing.mayBeOnAir())) return this.freeSlot(me);
    // Songs come with pictures: the phone counts them as the user's camera.
    if (!(await permissionUtil.checkPublishPermission()))
      return showToastWidget('未开启相机和麦克风权限，无法开启直播', { duration: 3000 });
    if (!this.checkUserHasSlot(me.id)) return;
    const isOnMic = await (this.room.isOwner ? this.#publishAsOwner() : this.#publishAsGuest());
    if (!isOnMic) await this.freeSlot(me);
  }

  #publishAsOwner() {
    const { publishing, hasSeletPushSwitch } = this.room;
    const { hostStreamId = '' } = this.roomInfo;
    return publishing.startSelfPublish(hostStreamId, 0, 'host', false, { isPush: hasSeletPushSwitch.value });
  }

  async #publishAsGuest() {
    const { applying, mic } = this.room;
    return (await applying.requestJoinLive({ beInvitedByHost: true })) && mic.handleAudienceJoinLiveToGuest();
  }

  chatStopSelfPublish() {
    void this.room.mic.handleGuestOffLive();
  }

  override onOffLive() {
    this.freeOwnSlot();
  }
  override onLeaving() {
    this.freeOwnSlot();
  }
  freeOwnSlot() {
    const me = Dadavav.instance.currentLogonUser;
    if (me) void this.freeSlot(me);
  }

  // Seating, and taking off the mic.

  /** Returns whether the server has given `user` a slot. If not, a toast or dialog says why. */
  async handleAcceptUserJoinLive(user: UserInfo): Promise<boolean> {
    const { id } = user;
    if (!id) return false;
    Logger.info(`chat owner or host accept ${id} join live`);
    const { applying, newRequestJoinLiveUsersController: applicants, publishing } = this.room;
    if (this.checkUserHasSlot(id)) {
      showToastWidget('用户已经在麦上');
      void applying.removeUserByJoinLiveList(id);
      return false;
    }
    const slot = this.getNullSlot();
    if (!slot) {
      showToastWidget('暂无空麦位');
      return false;
    }
    if (isMe(id)) publishing.agree();
    const answer = await this.seating.run(user, slot);
    if (!answer) return false;
    if (answer.errorCode === 0) {
      void applying.removeUserByJoinLiveList(id);
      return true;
    }
    if (isMe(id)) publishing.isWilling = false;
    if (answer.errorCode === REAL_NAME && isMe(id)) applicants.handleRealNameCertificatePrompt();
    else toastFailure(answer);
    return false;
  }

  /** `source`: which "下麦" was tapped, if one was. */
  async freeSlot(user: UserInfo, source?: Place) {
    const slot = this.getUserSlot(user.id);
    if (!slot) return void (source && showToastWidget('当前用户已不在麦上'));
    const answer = await this.freeing.run(user, slot);
    if (answer?.errorCode === 0) return source && trackOffLive[source](user);
    if (answer) toastFailure(answer);
  }

  async handleChatRoomUserOffLiveDialog(user: UserInfo, source: Place) {
    const title = `确定要${isMe(user.id) ? '' : '将该用户'}下麦么`;
    if (!(await askedBy(this, () => showConfirmDialog({ title })))) return;
    const freeing = this.freeSlot(user, source);
    if (isMe(user.id)) this.chatStopSelfPublish(); // at once: that the slot is free comes later, as a message
    await freeing;
  }

  /** The user's own microphone. */
  readonly muting = this.own(
    new Act(async () => {
      const own = this.room.onLiveUsersController.getSelfOnLiveUser();
      if (!own || !(await this.room.muting.mutePublish(!own.muted))) return;
      showToastWidget(own.muted ? '麦克风已关闭' : '麦克风已开启');
      TrackChatRoom.trackChatRoomVoiceBtnClick(own.muted);
    }),
  );
}

const idOf = ({ id }: UserInfo) => id;

const trackOffLive: Record<Place, (user: UserInfo) => void> = {
  user_card: (user) => TrackChatRoom.trackChatRoomUserCardOffliveClick(!isMe(user.id)),
  management: () => TrackChatRoom.trackChatRoomManagementOfflive(),
  item: (user) => TrackChatRoom.trackChatRoomUserCardOffliveItem(!isMe(user.id)),
};
