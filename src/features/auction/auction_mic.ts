import type { ApiResponse } from '#/api/api_common';
import { type AuctionRole, auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { anew } from '#/base/shared';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { trackHostSeat, trackVipSeat, trackWishSeat } from '#/control/track/track_auction';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { prompt } from '#/features/room/prompt';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';
import { AuctionFeature } from './auction_feature';
import { openGiftWarpDialog } from './gift_prompt';

/** Why the server doesn't give the user a seat. */
enum Refusal {
  /** The user in the seat has given more. */
  outbid = 613,
  noGift = 622,
  noRealName = 750,
}

const isVip = (role: AuctionRole) => role.startsWith('v');
/** The server's number of a seat of honour; 0 for other seats. */
const positionOf = (role: AuctionRole) => (isVip(role) ? Number(role.slice(1)) : 0);
const has = (user: UserInfo | undefined, flag: UserFlag) => !!((user?.userFlag ?? 0) & flag);

/** The seats of a wish auction. The server assigns them. Users with a seat, and no others, are on the mic. */
export class AuctionMic extends AuctionFeature {
  /** One request at a time for each seat. */
  readonly seating = this.own(
    new Act((uid: number, role: AuctionRole, behavior: number) => this.#seat(uid, role, behavior), {
      to: (_uid, role) => role,
    }),
  );
  /** The part for which the user was last brought to the mic. Once for each: the user may want to leave the mic. */
  #broughtAs?: string;
  #promptCount = 0;

  get #round() {
    return this.auction.auctionModel.recordId;
  }

  // Seats.

  /** `behavior`: 1 for a user who was invited or accepted. Returns whether the user has the seat. */
  async handleUserJoinLive(uid: number, role: AuctionRole, { behavior = 0 } = {}): Promise<boolean> {
    const answer = await this.seating.run(uid, role, behavior);
    return answer?.errorCode === 0;
  }

  async #seat(uid: number, role: AuctionRole, behavior: number): Promise<ApiResponse | undefined> {
    const { auction, roomInfo } = this;
    const user = await UserCacheManager.instance.loadUserInfo(uid);
    if (has(user, UserFlag.administrator)) return refuse('督导无法上麦');
    if (role === 'host' && auction.checkUserIsAuctioneer(uid)) return refuse('已在许愿位');
    if (role === 'host' && auction.vipController.seatOf(uid)) return refuse('已在贵宾席');

    if (isMe(uid)) this.room.publishing.agree();
    const about = { pos: positionOf(role), behavior };
    const answer = await auctionAction.doUpdateRole('auction', 'add', uid, roomInfo.liveId ?? '', role, about);
    if (answer.errorCode !== 0) isMe(uid) ? this.#explain(answer) : toastFailure(answer);
    else if (isVip(role)) trackVipSeat(roomInfo, this.#round, uid, behavior);
    else if (role === 'auctioneer') trackWishSeat(roomInfo, this.#round, uid, 'taken');
    else trackHostSeat(roomInfo, this.#round, uid, 'taken');
    return answer;
  }

  /** Tells the user how to get the seat after all. */
  #explain(answer: ApiResponse) {
    const { errorCode, errorMsg = '', data } = answer;
    const missing = data?.diff_amount;
    if (errorCode === Refusal.noRealName) this.handleRealNameCertificatePrompt(true);
    else if (errorCode === Refusal.noGift)
      void openGiftWarpDialog(this.room, { message: errorMsg, button: '我要上位' });
    else if (errorCode === Refusal.outbid && missing != null) {
      const message = errorMsg.replaceAll('%d', String(missing));
      void openGiftWarpDialog(this.room, { message, button: '我要顶替' });
    } else toastFailure(answer);
  }

  /** Takes a user off a seat. */
  async handleUserOffLive(uid: number, role: AuctionRole, isOwnWish: boolean) {
    const { liveId = '' } = this.roomInfo;
    const answer = await auctionAction.doUpdateRole('auction', 'del', uid, liveId, role, { pos: positionOf(role) });
    if (answer.errorCode !== 0) return toastFailure(answer);
    if (role === 'auctioneer') trackWishSeat(this.roomInfo, this.#round, uid, isOwnWish ? 'left' : 'takenAway');
    if (role === 'host') trackHostSeat(this.roomInfo, this.#round, uid, 'left');
  }

  /** The user gives up all seats. A wish that is on offer keeps its auctioneer. */
  handleLeaveRoomOffLive() {
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    const { infoController: info, guestController: guests, vipController: vips } = this.auction;
    if (this.auction.checkUserIsAuctioneer(me) && !info.gift) {
      void this.handleUserOffLive(me, 'auctioneer', true);
      info.updateAuctioneer();
    }
    if (this.auction.checkUserIsHost(me)) {
      void this.handleUserOffLive(me, 'host', true);
      guests.updateHost();
    }
    const seat = vips.seatOf(me);
    if (seat) {
      void this.handleUserOffLive(me, seat, true);
      vips[seat] = undefined;
      vips.update();
    }
  }
  override onLeaving() {
    this.handleLeaveRoomOffLive();
  }

  // Streams.

  /** Brings the streams in line with the seats, after every change of these. */
  readonly handleUserNeedChangeStream = anew(() =>
    attempt('auction streams', async () => {
      if (!this.auction.isLoaded) return;
      await this.room.streamAgent.watching.followSeats((uid) => this.auction.checkUserHasSeat(uid));
      await this.#followOwnSeat();
    }),
  );

  async #followOwnSeat() {
    const { isOwner, mic } = this.room;
    const part = this.#ownPart;
    const isNew = part !== this.#broughtAs;
    this.#broughtAs = part;
    if (!part && mic.ownSeat) {
      Logger.info(`auction user ${Dadavav.instance.currentLogonUser?.id} stopSelfPublish`);
      await mic.handleGuestOffLive({ kickOffAlertStyle: 1 });
    }
    if (part && isNew && !isOwner && !mic.ownSeat) void this.#bringToMic(); // the owner's stream begins with the room
  }

  get #ownPart() {
    return this.auction.partOf(Dadavav.instance.currentLogonUser?.id);
  }

  /** Bidders have agreed by bidding. A user to whom the host has given a seat is asked first. */
  async #bringToMic() {
    if (this.#ownPart === 'bidder' || (await this.room.publishing.mayBeOnAir())) await this.startSelfPublish();
  }

  /** `showRealName`: asks for the real name also if that was done before. */
  async startSelfPublish({ showRealName = false } = {}) {
    const { room } = this;
    const me = Dadavav.instance.currentLogonUser;
    if (has(me, UserFlag.administrator)) return showToastWidget('督导无法上麦');
    if (this.#ownPart === 'bidder' && !has(me, UserFlag.realName)) {
      this.#broughtAs = undefined; // try again after the next bid: the user may be certified by then
      return this.handleRealNameCertificatePrompt(showRealName);
    }
    if (room.mic.ownSeat) return;
    room.publishing.agree();
    if (!(await permissionUtil.checkPublishPermission()))
      return showToastWidget('未开启相机和麦克风权限，无法开启直播');
    if (room.isOwner) return void room.publishing.startSelfPublish(this.roomInfo.hostStreamId ?? '', 0, 'host', false);
    if (await room.applying.requestJoinLive({ manual: true })) await room.mic.handleAudienceJoinLiveToGuest();
    room.applying.forgetApplicant(me);
  }

  /** The user may have lost the seat on the way to the mic. */
  override onJoinLive() {
    void this.handleUserNeedChangeStream();
  }
  /** The user has left the mic: a bid that still counts doesn't bring the user back. */
  override onOffLive() {
    this.handleLeaveRoomOffLive();
    this.#broughtAs = this.#ownPart;
  }

  /** The microphone of the wish seat: the auctioneer switches it, as do the owner and the host. */
  async handleMuted() {
    const user = this.room.checkUserOnLive(this.auction.infoController.auctioneer?.id);
    if (!user) return;
    const mute = !user.muted;
    if (!isMe(user.publisher?.id)) return void this.room.muting.sendMuteLiveCtrlMsg(user, mute);
    if (await this.room.muting.mutePublish(mute)) showToastWidget(mute ? '麦克风已关闭' : '麦克风已开启');
  }

  /** Without `showRealName`, asks once in a room. */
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

function refuse(why: string): undefined {
  showToastWidget(why);
}
