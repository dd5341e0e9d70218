import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { UserFlag } from '#/model/user_flag';
import { RoomFeature } from '../room_feature';
import { roomViews } from '../shown_later';

const HALF_AN_HOUR = 30 * 60_000;
const OLD = 60;

/** Offers a private room to a man who has been on the mic for long, and tells the host of guests whose age looks wrong. */
export class RoomHints extends RoomFeature {
  #cancelOffer = () => {};

  override onJoinLive() {
    const isManOnMic = this.room.role === 'guest' && Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!isManOnMic || !this.kind.hasMatchmaker) return;
    this.#cancelOffer();
    this.#cancelOffer = this.after(HALF_AN_HOUR, () => void this.#offerPrivateRoom());
  }

  override onOffLive() {
    this.#cancelOffer();
  }

  async #offerPrivateRoom() {
    const linkCards = await roomAction.doGetLinkCardCount(1);
    if (linkCards === undefined || this.room.role !== 'guest' || !this.room.isRegistered) return;
    void roomViews.offerPrivateRoom(this.room, linkCards);
    maidianApi.upload('turn_private_prompt', 'click', { room_id: this.roomInfo.roomId });
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    if (this.room.isOwner && publisher && hasDoubtfulAge(publisher)) this.#hintAtAge(publisher);
  }

  /** Only the host reads it. */
  #hintAtAge({ nick }: UserInfo) {
    const text = `上麦用户 ${nick}，年龄填写较大，请确认Ta的真实年龄。如果年龄填写有误，请提示用户修改。如果不修改，可能会影响到您的直播间人气哦～`;
    const fromUser = Dadavav.instance.currentLogonUser;
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ fromUser, time: Date.now(), text }));
  }
}

/** Over 60 in the profile, unless the identity documents confirm it. */
function hasDoubtfulAge({ age, realAge, userFlag }: UserInfo): boolean {
  const isProven = !!(userFlag & UserFlag.realName) && !(realAge > 0 && realAge < OLD);
  return age !== UNKNOWN_AGE && age > OLD && !isProven;
}
