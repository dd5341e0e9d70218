import { Dadavav } from '#/model/dadavav';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { UserFlag } from '#/model/user_flag';
import { RoomFeature } from '../room_feature';

const OLD = 60;

/** Tells the host of guests on the mic whose age looks wrong. Only the host reads it. */
export class RoomDoubtfulAges extends RoomFeature {
  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    if (!this.room.isOwner || !publisher || !isDoubtful(publisher)) return;
    const text = `上麦用户 ${publisher.nick}，年龄填写较大，请确认Ta的真实年龄。如果年龄填写有误，请提示用户修改。如果不修改，可能会影响到您的直播间人气哦～`;
    const fromUser = Dadavav.instance.currentLogonUser;
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ fromUser, time: Date.now(), text }));
  }
}

/** Over 60 in the profile, unless the identity documents confirm it. */
function isDoubtful({ age, realAge, userFlag }: UserInfo): boolean {
  const isProven = !!(userFlag & UserFlag.realName) && !(realAge > 0 && realAge < OLD);
  return age !== UNKNOWN_AGE && age > OLD && !isProven;
}
