import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { UserFlag } from '#/model/user_flag';
import { whenBack } from '#/utils/when_back';
import type { Reactions } from '../reactions';
import { RoomFeature } from '../room_feature';
import { roomViews } from '../shown_later';

const MINUTE = 60_000;
const HALF_AN_HOUR = 30 * MINUTE;
const OLD = 60;

/** Hints at the mic: offers to a guest who has been there for long, and what a host should know of a new one. */
export class RoomHints extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.leaveChatRoom]: ({ sender }) => this.#notices.get(sender.id)?.(),
  };

  /** By user id, what takes the notice about him out of the phone's bar. */
  readonly #notices = new Map<number, () => void>();
  #cancelOffer = () => {};
  #endReminder = () => {};

  override onInit() {
    this.listen('app_lifecycle_paused', () => this.#remind());
    this.listen('app_lifecycle_resumed', () => this.#endReminder());
  }

  /** Whoever leaves the app may take that for the end, and would pay for each further minute. */
  #remind() {
    const uid = this.roomInfo.creatorId ?? 0;
    const { isCall, isPrivate } = this.kind;
    if (!this.#isManOnMic || !(isCall || isPrivate)) return;
    const desc = '对方仍能听到你，时长继续计费。不想继续请回来结束';
    this.#endReminder = this.after(MINUTE, () => {
      this.#endReminder = whenBack(this, { uid, title: '你还在麦上', desc });
    });
  }

  get #isManOnMic(): boolean {
    return this.room.role === 'guest' && Dadavav.instance.currentLogonUser?.gender === Gender.male;
  }

  override onJoinLive() {
    if (!this.#isManOnMic || !this.kind.hasMatchmaker) return;
    this.#cancelOffer();
    this.#cancelOffer = this.after(HALF_AN_HOUR, () => {
      this.#cancelOffer = this.room.attention.whenFree(() => void this.#offerPrivateRoom());
    });
  }

  override onOffLive() {
    this.#cancelOffer();
    this.#endReminder();
  }

  async #offerPrivateRoom() {
    const linkCards = await roomAction.doGetLinkCardCount(1);
    if (linkCards === undefined || this.room.role !== 'guest' || !this.room.isRegistered) return;
    void roomViews.offerPrivateRoom(this.room, linkCards);
    maidianApi.upload('turn_private_prompt', 'click', { room_id: this.roomInfo.roomId });
  }

  override onSeatTaken({ publisher, republish }: LiveRoomOnLiveUser) {
    if (!this.room.isOwner || !publisher) return;
    if (hasDoubtfulAge(publisher)) this.#hintAtAge(publisher);
    if (!this.kind.isPrivate || republish || isMe(publisher.id)) return;
    const notice = { uid: publisher.id, title: '有人进入你的专属房间', desc: '对方能听到你，正在等你' };
    this.#notices.set(publisher.id, whenBack(this, notice)); // she has waited there alone
  }

  /** Only the host reads it. */
  #hintAtAge({ nick }: UserInfo) {
    const text = `上麦用户 ${nick}，年龄填写较大，请确认Ta的真实年龄。如果年龄填写有误，请提示用户修改。如果不修改，可能会影响到您的直播间人气哦～`;
    const fromUser = Dadavav.instance.currentLogonUser;
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ fromUser, time: Date.now(), text }));
  }
}

/** Many a wrong year of birth makes people old. His papers may say so, too. */
function hasDoubtfulAge({ age, realAge, userFlag }: UserInfo): boolean {
  const isProven = !!(userFlag & UserFlag.realName) && !(realAge > 0 && realAge < OLD);
  return age !== UNKNOWN_AGE && age > OLD && !isProven;
}
