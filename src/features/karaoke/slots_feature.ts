import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { anew } from '#/base/shared';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whoever was given a slot has so long to reach the mic. Until then nobody else gets it. */
const ON_THE_WAY = 10_000;
const REAL_NAME = 750;

/** Where somebody is taken off the mic. */
type Place = 'user_card' | 'management' | 'item';

type Slots = Readonly<Record<string, UserInfo | undefined>>;

/**
 * The slots of a chat room. The server gives and takes them, and whoever has one is on the mic: the user's own stream
 * follows what the server tells. To seat somebody or to free a slot only asks for it.
 */
export class ChatRoomSlotController extends RoomFeature {
  /** Who has which, by the server's names for them. */
  liveSlot: Slots = {};
  /** Until when a slot is kept for whoever was given it, in milliseconds. */
  readonly #kept = new Map<string, number>();
  /** Who gives his slot back: until the server has said so, older news of it don't bring him back to the mic. */
  readonly #freed = new Set<number>();

  /** On the buttons that seat somebody, or take him off the mic. */
  readonly seating = this.own(new Act((user: UserInfo, slot: string) => this.#seat(user, slot), { to: idOf }));
  readonly freeing = this.own(new Act((user: UserInfo, slot: string) => this.#ask('del', user, slot), { to: idOf }));

  async #seat(user: UserInfo, slot: string) {
    const answer = await this.#ask('add', user, slot);
    const hasLeft = isMe(user.id) && !this.room.isRegistered;
    if (answer.errorCode === 0 && hasLeft) void this.#ask('del', user, slot);
    return answer;
  }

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
    if (!uid || this.#freed.has(uid)) return;
    return Object.keys(this.liveSlot).findLast((slot) => this.liveSlot[slot]?.id === uid);
  }

  /** Until the server has told who has a slot, nobody is without one. */
  readonly mayBeHeard = (uid: number | undefined) =>
    !Object.keys(this.liveSlot).length || this.slotUsers.some(({ id }) => id === uid);

  /** An empty one, or else one whose user has left the mic without a word: he may have lost his connection. */
  getNullSlot(): string | undefined {
    const slots = Object.keys(this.liveSlot).filter((slot) => (this.#kept.get(slot) ?? 0) < Date.now());
    const { isAway } = this.room.recovery;
    const isLeft = (slot: string) => !isAway && !this.room.checkUserOnLive(this.liveSlot[slot]?.id);
    const slot = slots.find((slot) => !this.liveSlot[slot]?.id) ?? slots.find(isLeft);
    if (!slot) Logger.info(`chat room get slot is null  liveSlot:${Object.keys(this.liveSlot)} `);
    return slot;
  }

  updateAllOnSlotUser(slots: Slots) {
    for (const [slot, user] of Object.entries(slots)) {
      const uid = user?.id || 0;
      if (uid === (this.liveSlot[slot]?.id || 0)) continue;
      if (uid) this.#kept.set(slot, Date.now() + ON_THE_WAY);
      else this.#kept.delete(slot);
    }
    this.liveSlot = slots;
    const seated = new Set(this.slotUsers.map(idOf));
    for (const uid of this.#freed) if (!seated.has(uid)) this.#freed.delete(uid);
    this.update();
    this.#follow();
    void attempt('streams of a chat room', () => this.room.streamAgent.watching.followSeats(this.mayBeHeard));
  }

  handleUserInfoUpdate(user: UserInfo) {
    const known = Object.entries(this.liveSlot).map(([slot, other]) => [slot, other?.id === user.id ? user : other]);
    this.liveSlot = Object.fromEntries(known);
    this.update();
  }

  // The user himself.

  /** Grows when he loses his slot: what was begun for it isn't wanted any more. */
  #losses = 0;
  /** He can't or doesn't want to speak. Nobody asks him twice about one slot. */
  #silentSlot?: string;

  #follow() {
    if (this.checkUserHasSlot(Dadavav.instance.currentLogonUser?.id)) void this.chatStartSelfPublish();
    else this.chatStopSelfPublish();
  }

  /** One way to the mic at a time. Whatever happens meanwhile, it looks again at its end. */
  readonly chatStartSelfPublish = anew(() => this.#comeToMic());

  /** He has a slot and will be heard there in a moment, or is already. */
  get isExpected(): boolean {
    const slot = this.getUserSlot(Dadavav.instance.currentLogonUser?.id);
    return slot !== undefined && slot !== this.#silentSlot;
  }

  /** He wants to be heard on his slot after all. */
  speakAfterAll() {
    this.room.publishing.agree();
    this.#silentSlot = undefined;
    return this.chatStartSelfPublish();
  }

  async #comeToMic() {
    const me = Dadavav.instance.currentLogonUser;
    const slot = this.getUserSlot(me?.id);
    if (!me || !slot || slot === this.#silentSlot || this.room.checkUserOnLive(me.id)) return;
    if (this.room.mic.lostSeat) return; // he comes back there by himself
    const losses = this.#losses;
    const isWanted = () => losses === this.#losses && this.room.isRegistered;
    const isWilling = await this.room.publishing.mayBeOnAir();
    const why = isWilling && (await whyNot(me));
    if (!isWanted()) return;
    if (!isWilling || why) {
      this.#silentSlot = slot;
      this.update();
      return void (why && showToastWidget(why, { duration: 3000 }));
    }
    const isOnMic = await (this.room.isOwner ? this.#publishAsOwner() : this.#publishAsGuest(isWanted));
    if (isOnMic || !isWanted()) return;
    await this.freeSlot(me);
    if (this.getUserSlot(me.id) !== slot) return;
    this.#silentSlot = slot; // the server doesn't take it back: he can speak there when he likes
    this.update();
  }

  #publishAsOwner() {
    const { publishing, hasSeletPushSwitch } = this.room;
    const { hostStreamId = '' } = this.roomInfo;
    return publishing.startSelfPublish(hostStreamId, 0, 'host', false, { isPush: hasSeletPushSwitch.value });
  }

  async #publishAsGuest(isWanted: () => boolean) {
    const { applying, mic } = this.room;
    const mayCome = await applying.requestJoinLive({ beInvitedByHost: true });
    return mayCome && isWanted() && mic.handleAudienceJoinLiveToGuest();
  }

  chatStopSelfPublish() {
    this.#losses++;
    this.#silentSlot = undefined;
    const { mic, publishing, role } = this.room;
    if (role === 'guest') return void mic.handleGuestOffLive({ hasLostSeat: true });
    const { ownSeat } = mic;
    if (!this.chatStartSelfPublish.isUnderWay() && !ownSeat) return;
    publishing.stopSelfPublish();
    mic.lostSeat = undefined; // or he would come back there without a slot
    if (ownSeat) showToastWidget('你已下麦');
  }

  /** He leaves, whatever he was here. */
  override onLeaving() {
    this.freeOwnSlot();
  }
  freeOwnSlot() {
    const me = Dadavav.instance.currentLogonUser;
    if (me) void this.freeSlot(me);
  }

  // Seating, and taking off the mic.

  /** Gives whether he has a slot now. If not, the user was told why. */
  async handleAcceptUserJoinLive(user: UserInfo): Promise<boolean> {
    const { id } = user;
    if (!id || this.seating.isUnderWay(id)) return false;
    Logger.info(`chat owner or host accept ${id} join live`);
    if (this.checkUserHasSlot(id)) {
      showToastWidget('用户已经在麦上');
      void this.room.applying.removeUserByJoinLiveList(id);
      return false;
    }
    const slot = this.getNullSlot();
    if (!slot) {
      showToastWidget('暂无空麦位');
      return false;
    }
    this.#kept.set(slot, Date.now() + ON_THE_WAY);
    if (isMe(id)) this.room.publishing.agree();
    const answer = await this.seating.run(user, slot);
    if (answer?.errorCode === 0) {
      void this.room.applying.removeUserByJoinLiveList(id);
      return true;
    }
    this.#kept.delete(slot);
    if (isMe(id)) this.room.publishing.isWilling = false;
    if (answer?.errorCode === REAL_NAME && isMe(id))
      this.room.newRequestJoinLiveUsersController.handleRealNameCertificatePrompt();
    else if (answer) toastFailure(answer);
    return false;
  }

  async freeSlot(user: UserInfo, { showToast = false, source }: { showToast?: boolean; source?: Place } = {}) {
    const slot = this.getUserSlot(user.id);
    if (!slot) return void (showToast && showToastWidget('当前用户已不在麦上'));
    this.#freed.add(user.id);
    const answer = await this.freeing.run(user, slot);
    if (answer?.errorCode === 0) {
      // He is heard until the app knows of it, and the message that tells it may come late.
      if (isMe(user.id)) void this.room.chatRoom?.handleGetChatRoomData();
      return source && trackOffLive[source](user);
    }
    this.#freed.delete(user.id);
    if (answer) toastFailure(answer);
  }

  async handleChatRoomUserOffLiveDialog(user: UserInfo, source: Place) {
    const title = `确定要${isMe(user.id) ? '' : '将该用户'}下麦么`;
    if (await askedBy(this, () => showConfirmDialog({ title }))) await this.freeSlot(user, { showToast: true, source });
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

/** Songs come with pictures: the phone counts them as the user's camera. */
async function whyNot({ userFlag = 0 }: UserInfo): Promise<string | undefined> {
  if (userFlag & UserFlag.administrator) return '督导无法上麦';
  if (!(await permissionUtil.checkPublishPermission())) return '未开启相机和麦克风权限，无法开启直播';
}
