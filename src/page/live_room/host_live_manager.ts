import { Controller } from '#/base/controller';
import type { OnLiveUserChangedListener } from '#/control/room/people/on_live_users';
import type { RoomController } from '#/control/room/room_controller';
import { Gender } from '#/model/gender';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { Dadavav } from '#/utils/dadavav';

const LIMIT = 180_000;

/** Whoever hosts a live room for three minutes without a woman on the mic reads what her coming would bring. */
export class HostLiveManager extends Controller implements OnLiveUserChangedListener {
  #endTimer = () => {};

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    const { onLiveUsersController: seats, roomInfo, isOwner } = this.room;
    if (!isOwner || roomInfo.roomType !== 'LIVE') return;
    this.atClose(seats.registerOnLiveUserChangedListener(this));
    if (!seats.onLiveItems[Gender.female]?.onLiveUser) this.#startTimer();
  }

  onUserJoinLive({ pos }: LiveRoomOnLiveUser) {
    if (pos === Gender.female) this.#endTimer();
  }

  onUserOffLive({ pos }: LiveRoomOnLiveUser) {
    if (pos === Gender.female) this.#startTimer();
  }

  #startTimer() {
    this.#endTimer();
    this.#endTimer = this.after(LIMIT, () => {
      const fromUser = Dadavav.instance.currentLogonUser;
      const time = Dadavav.instance.getServerTimestampInMilliseconds();
      const text = '温馨提示：当有女嘉宾上麦时，系统将为您邀请更多男嘉宾';
      this.room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ fromUser, time, text }));
    });
  }
}
