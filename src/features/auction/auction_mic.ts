import type { ApiResponse } from '#/api/api_common';
import { type AuctionRole, auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { anew } from '#/base/shared';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { trackHostSeat, trackVipSeat, trackWishSeat } from '#/control/track/track_auction';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { prompt } from '#/features/room/prompt';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';
import { openGiftWarpDialog } from './gift_prompt';

/** The bid is lower than that of the user in the seat, there is none, or the user's real name isn't verified. */
enum Refusal {
  outbid = 613,
  noGift = 622,
  noRealName = 750,
}

const isVip = (role: AuctionRole) => role.startsWith('v');
/** The server's number of a seat of honour; 0 for other seats. */
const positionOf = (role: AuctionRole) => (isVip(role) ? Number(role.slice(1)) : 0);
const has = (user: UserInfo | undefined, flag: UserFlag) => !!((user?.userFlag ?? 0) & flag);

/** The seats of a wish auction. The server assigns them; the users' streams follow. */
export class AuctionMic extends RoomFeature {
  /** One at a time for each seat. */
  readonly seating = this.own(
    new Act((uid: number, role: AuctionRole, behavior: number) => this.#seat(uid, role, behavior), {
      to: (_uid, role) => role,
    }),
  );
  /** The role for which the microphone was last opened. It opens by itself once for each; after that the user does it. */
  #broughtAs = '';
  #promptCount = 0;

  get #auction() {
    return this.room.auction;
  }

  // Seats.

  /** `behavior`: 1 where somebody was invited or accepted. Gives whether the seat is his; who else sits there learns it. */
  async handleUserJoinLive(uid: number, role: AuctionRole, { behavior = 0 } = {}): Promise<boolean> {
    const answer = await this.seating.run(uid, role, behavior);
    return answer?.errorCode === 0;
  }

  async #seat(uid: number, role: AuctionRole, behavior: number): Promise<ApiResponse | undefined> {
    const auction = this.#auction;
    const { liveId = '' } = this.roomInfo;
    const isHere = here();
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    const refuse = (why: string) => void showToastWidget(why);
    if (has(user, UserFlag.administrator)) return refuse('督导无法上麦') as undefined;
    if (role === 'host' && auction?.checkUserIsAuctioneer(uid)) return refuse('已在许愿位') as undefined;
    if (role === 'host' && auction?.vipController.seatOf(uid)) return refuse('已在贵宾席') as undefined;
    const isOwn = isMe(uid);
    if (isOwn) this.room.publishing.agree();
    const answer = await auctionAction.doUpdateRole('auction', 'add', uid, liveId, role, {
      pos: positionOf(role),
      behavior,
    });
    if (answer.errorCode !== 0) isOwn ? this.#explain(answer, isHere) : toastFailure(answer);
    else {
      if (isOwn) this.#broughtAs = '';
      if (isVip(role)) trackVipSeat(this.roomInfo, this.#round, uid, behavior);
      if (role === 'auctioneer') trackWishSeat(this.roomInfo, this.#round, uid, '1');
      if (role === 'host') trackHostSeat(this.roomInfo, this.#round, uid, '0');
      if (isOwn && !this.room.isRegistered) this.#giveBack(uid, role); // he has left meanwhile
    }
    return answer;
  }

  /** What the user himself can do for a seat. */
  #explain({ errorCode, errorMsg = '', data }: ApiResponse, isHere: () => boolean) {
    const missing = data?.diff_amount;
    const message = missing == null ? errorMsg : errorMsg.replaceAll('%d', String(missing));
    if (!isHere()) toastFailure({ errorMsg: message });
    else if (errorCode === Refusal.noRealName) this.handleRealNameCertificatePrompt(true);
    else if (errorCode === Refusal.noGift) void openGiftWarpDialog(this.room, { message, button: '我要上位' });
    else if (errorCode === Refusal.outbid && missing != null)
      void openGiftWarpDialog(this.room, { message, button: '我要顶替' });
    else toastFailure({ errorMsg });
  }

  /** Takes somebody off his seat. */
  async handleUserOffLive(uid: number, role: AuctionRole, isOwnWish: boolean) {
    const { liveId = '' } = this.roomInfo;
    const answer = await auctionAction.doUpdateRole('auction', 'del', uid, liveId, role, { pos: positionOf(role) });
    if (answer.errorCode === 0) this.#trackLeft(uid, role, isOwnWish);
    else toastFailure(answer);
  }

  #trackLeft(uid: number, role: AuctionRole, isOwnWish: boolean) {
    if (role === 'auctioneer') trackWishSeat(this.roomInfo, this.#round, uid, isOwnWish ? '2' : '3');
    if (role === 'host') trackHostSeat(this.roomInfo, this.#round, uid, '1');
  }

  get #round() {
    return this.#auction?.auctionModel.recordId ?? '0';
  }

  /** The seats that the user can leave. Only a wish that is on offer, and a bid, keep their people. */
  get ownSeats(): readonly AuctionRole[] {
    const auction = this.#auction;
    const uid = Dadavav.instance.currentLogonUser?.id;
    const seats: (AuctionRole | false | undefined)[] = [
      auction?.checkUserIsAuctioneer(uid) && !auction.infoController.gift && 'auctioneer',
      auction?.checkUserIsHost(uid) && 'host',
      auction?.vipController.seatOf(uid),
    ];
    return seats.flatMap((seat) => seat || []);
  }

  /** Whoever goes gives his seats back. */
  handleLeaveRoomOffLive() {
    const uid = Dadavav.instance.currentLogonUser?.id;
    for (const seat of this.ownSeats) if (uid) this.#giveBack(uid, seat);
  }

  #giveBack(uid: number, role: AuctionRole) {
    const { liveId = '' } = this.roomInfo;
    void auctionAction.doUpdateRole('auction', 'del', uid, liveId, role, { pos: positionOf(role) });
    this.#trackLeft(uid, role, true);
    this.#auction?.empty(role);
  }

  /** His seat may have gone while he came. */
  override onJoinLive() {
    void this.handleUserNeedChangeStream();
  }
  override onOffLive() {
    this.handleLeaveRoomOffLive();
    this.#broughtAs = this.#ownPart || this.#broughtAs; // a bid that still counts doesn't open the microphone again
  }
  override onLeaving() {
    this.handleLeaveRoomOffLive();
  }

  // Streams.

  /** Another round gives a bidder another part. */
  get #ownPart(): string {
    const part = this.#auction?.partOf(Dadavav.instance.currentLogonUser?.id) ?? '';
    return part === 'bidder' ? `${part} ${this.#round}` : part;
  }

  /** After every change of the seats: those who have one are heard, and nobody else. */
  readonly handleUserNeedChangeStream = anew(() =>
    attempt('auction streams', async () => {
      if (!this.room.isRegistered || !this.#auction?.isLoaded) return;
      await this.room.streamAgent.watching.followSeats((uid) => !!this.#auction?.checkUserHasSeat(uid));
      await this.#followOwnSeat();
    }),
  );

  async #followOwnSeat() {
    const { isOwner, mic, onLiveUsersController } = this.room;
    const part = this.#ownPart;
    const isNew = part !== this.#broughtAs;
    this.#broughtAs = part;
    if (!part) return this.#fallSilent();
    // The owner comes with his room, and a user whose connection was lost comes back by himself.
    const comesAnyway = isOwner || !!mic.lostSeat;
    if (isNew && !comesAnyway && !onLiveUsersController.getSelfOnLiveUser()) void this.#bringToMic();
  }

  async #fallSilent() {
    if (!this.room.mic.ownSeat) return;
    Logger.info(`auction user ${Dadavav.instance.currentLogonUser?.id} stopSelfPublish`);
    await this.room.mic.handleGuestOffLive({ hasLostSeat: true });
  }

  /** A bidder has agreed by bidding. Other seats are given by the host, so their user is asked unless he wanted it. */
  async #bringToMic() {
    if (this.#isBidder || (await this.room.publishing.mayBeOnAir()))
      await this.startSelfPublish({ showRealName: false });
  }

  get #isBidder(): boolean {
    return this.#ownPart.startsWith('bidder');
  }

  /** The user has a seat and wants to be heard. */
  async startSelfPublish({ showRealName = true } = {}) {
    const { room } = this;
    const me = Dadavav.instance.currentLogonUser;
    if (has(me, UserFlag.administrator)) return showToastWidget('督导无法上麦');
    if (this.#isBidder && !has(me, UserFlag.realName)) {
      this.#broughtAs = ''; // he comes once he is certified
      return this.handleRealNameCertificatePrompt(showRealName);
    }
    if (room.onLiveUsersController.getSelfOnLiveUser() || room.mic.joinLiveToGuestInProgress) return;
    room.publishing.agree();
    const isWanted = room.publishing.untilOffLive();
    const stillSits = () => isWanted() && !!this.#ownPart;
    if (!(await permissionUtil.checkPublishPermission()))
      return showToastWidget('未开启相机和麦克风权限，无法开启直播');
    if (!stillSits()) return;
    if (room.isOwner) return void room.publishing.startSelfPublish(this.roomInfo.hostStreamId ?? '', 0, 'host', false);
    const isAsked = await room.applying.requestJoinLive({ beInvitedByHost: true });
    if (isAsked && stillSits()) await room.mic.handleAudienceJoinLiveToGuest();
    room.applying.forgetApplicant(me); // whatever came of it, he doesn't wait any more
  }

  /** The microphone of the wish seat: its user's own, or one that the owner or the host opens and closes. */
  async handleMuted() {
    const user = this.room.checkUserOnLive(this.#auction?.infoController.auctioneer?.id);
    if (!user) return;
    const mute = !user.muted;
    if (!isMe(user.publisher?.id)) return void this.room.muting.sendMuteLiveCtrlMsg(user, mute);
    if (await this.room.muting.mutePublish(mute)) showToastWidget(mute ? '麦克风已关闭' : '麦克风已开启');
  }

  /** Without `showRealName`, it asks once in a room. */
  handleRealNameCertificatePrompt(showRealName: boolean) {
    if (this.#promptCount && !showRealName) return;
    Logger.info(
      `auction show real name dialog showRealNameCertificateCount:${this.#promptCount} showRealName:${showRealName}`,
    );
    this.#promptCount++;
    const ask = () => this.room.newRequestJoinLiveUsersController.handleRealNameCertificatePrompt();
    if (showRealName) ask();
    else prompt(ask, this);
  }
}
