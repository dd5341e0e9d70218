import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { Gender } from '#/model/gender';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import { roomViews } from '../room_views';
import type { OffLive } from './leaving';
import { RoomMuting } from './muting';

const HALF_AN_HOUR = 30 * 60_000;
/** A bit of a user's flags. */
const REAL_NAME = 4;
const UNKNOWN = 999;
const OLD = 60;

/** Hints at the mic: offers to a guest who has been there for long, and what a host should know of a new one. */
export abstract class RoomTimers extends RoomMuting {
  #cancelOffer = () => {};

  override async handleAudienceJoinLiveToGuest(): Promise<boolean> {
    const isOnMic = await super.handleAudienceJoinLiveToGuest();
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (isOnMic && isMan && this.roomInfo.roomType === 'LIVE') {
      this.#cancelOffer();
      this.#cancelOffer = this.after(HALF_AN_HOUR, () => void this.#offerPrivateRoom());
    }
    return isOnMic;
  }

  override handleGuestOffLive(why?: OffLive): Promise<void> {
    this.#cancelOffer();
    return super.handleGuestOffLive(why);
  }

  async #offerPrivateRoom() {
    const linkCards = await roomAction.doGetLinkCardCount(1);
    if (this.role !== 'guest' || !this.isRegistered || !roomViews.offerPrivateRoom) return;
    roomViews.offerPrivateRoom(this.roomInfo, linkCards);
    maidianApi.upload('turn_private_prompt', 'click', { room_id: this.roomInfo.roomId });
  }

  protected override onJoinLive(user: LiveRoomOnLiveUser) {
    super.onJoinLive(user);
    if (this.isOwner && user.publisher && hasDoubtfulAge(user.publisher)) this.#hintAtAge(user.publisher);
  }

  /** Only the host reads it. */
  #hintAtAge({ nick }: UserInfo) {
    const text = `上麦用户 ${nick}，年龄填写较大，请确认Ta的真实年龄。如果年龄填写有误，请提示用户修改。如果不修改，可能会影响到您的直播间人气哦～`;
    const fromUser = Dadavav.instance.currentLogonUser;
    this.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ fromUser, time: Date.now(), text }));
  }
}

/** Many a wrong year of birth makes people old. His papers may say so, too. */
function hasDoubtfulAge({ age, realAge, userFlag }: UserInfo): boolean {
  const isProven = !!(userFlag & REAL_NAME) && !(realAge > 0 && realAge < OLD);
  return age !== UNKNOWN && age > OLD && !isProven;
}
