import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import {
  TrackRenewMaidian,
  trackLinkCardLimitClick,
  trackLinkCardLimitShow,
  trackLinkCardRenewSuccessful,
} from '#/control/track/track_room';
import { type Reactions, toMe } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { noBalance, noMoney, spend } from '#/features/wallet/spend';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** How many seconds before the end the strips appear. */
const LAST = 120;
/** How long the host reads of the reward, in milliseconds. */
const THANKS = 3000;

const renewal = new Act(
  ({ liveId = '', roomId = '', creatorId }: RoomInfo, guest: LiveRoomOnLiveUser) =>
    spend(`link card of ${guest.streamId}`, DorvZTConfigManager.instance.renewCost, () =>
      roomAction.continueLink(liveId, guest.streamId, creatorId, roomId),
    ),
  { to: (_room, { streamId }) => streamId },
);

/** A new male user with a free card for the mic may stay there for some minutes, or pays to stay without a limit. */
export class RoomCardRenewal extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.renewSuccessByNewBie]: toMe(() => this.handleSetNewbieRenewSuccess()),
  };

  /** Seconds left, during the last two minutes. */
  remaining?: number;
  /** The guest has just paid, which earns the host a reward. */
  isRewarded = false;
  readonly renewal = renewal;
  /** The end time for which the statistics were told last. */
  #endTime = 0;
  /** The user has paid to stay. A lost connection brings the seat back with its old end time, which no longer counts. */
  #hasPaid = false;

  override onEntered() {
    if (this.kind.hasMatchmaker) this.every(1000, () => this.#tick());
  }

  override onJoinLive() {
    this.#hasPaid = false;
  }

  /** The guest with such a card, if it is the user or sits in the user's own room. */
  get guest(): LiveRoomOnLiveUser | undefined {
    const guest = this.room.onLiveUsersController.onLiveItems[Gender.male]?.onLiveUser;
    const isLimited = guest?.isNewBie && guest.freeTicketEndTime > 0 && guest.publisher?.gender === Gender.male;
    const isMine = isMe(guest?.publisher?.id);
    return isLimited && (isMine || (this.room.isOwner && guest.useFreeTicket)) ? guest : undefined;
  }

  #tick() {
    if (this.guest && this.#hasPaid) this.guest.freeTicketEndTime = 0;
    const { guest } = this;
    if (guest && guest.freeTicketEndTime !== this.#endTime) this.#track(guest);
    const now = Dadavav.instance.getServerTimestampInSeconds();
    const left = guest && Math.max(0, guest.freeTicketEndTime - now);
    if (guest && left === 0 && !this.room.isOwner && !renewal.isUnderWay(guest.streamId)) this.#end(guest);
    this.#show(left && left <= LAST ? left : undefined);
  }

  #show(remaining: number | undefined) {
    if (remaining === this.remaining) return;
    this.remaining = remaining;
    this.update();
  }

  #track({ freeTicketEndTime }: LiveRoomOnLiveUser) {
    this.#endTime = freeTicketEndTime;
    if (this.room.isOwner) TrackRenewMaidian.trackRenewRewardShow(freeTicketEndTime);
    else trackLinkCardLimitShow();
  }

  #end(guest: LiveRoomOnLiveUser) {
    guest.freeTicketEndTime = 0;
    void this.room.mic.handleGuestOffLive();
    showToastWidget('上麦体验已结束，可以重新申请上麦');
  }

  /** The user pays to stay on the mic without a limit. */
  async renew() {
    const { guest } = this;
    const isHere = here();
    const answer = guest && (await renewal.run(this.roomInfo, guest));
    if (!answer) return;
    trackLinkCardLimitClick();
    if (answer === noBalance || answer.errorCode === noMoney.errorCode) {
      showToastWidget('余额不足请充值');
      if (isHere()) void showChargeDialog();
    } else if (answer.errorCode !== 0) toastFailure(answer);
    else this.#stay();
  }

  #stay() {
    this.#hasPaid = true;
    this.#tick();
    showToastWidget('续费成功，本次上麦不限时');
    trackLinkCardRenewSuccessful();
  }

  /** For the host: the guest has paid. */
  handleSetNewbieRenewSuccess() {
    const { guest } = this;
    if (!guest) return;
    guest.freeTicketEndTime = 0;
    this.remaining = undefined;
    this.isRewarded = true;
    this.update();
    this.after(THANKS, () => {
      this.isRewarded = false;
      this.update();
    });
    TrackRenewMaidian.trackRenewRewardReceive();
  }
}
