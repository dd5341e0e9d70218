import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomMsgNotice } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomFeature } from '../room_feature';

const PATIENCE = 180_000;

/** Reminds a matchmaker after three minutes without a woman on the mic what one would bring. */
export class RoomEmptySeat extends RoomFeature {
  #stopWaiting = () => {};

  override onEntered() {
    this.#wait();
  }
  override onSeatTaken({ pos }: LiveRoomOnLiveUser) {
    if (pos === Gender.female) this.#stopWaiting();
  }
  override onSeatLeft({ pos }: LiveRoomOnLiveUser) {
    if (pos === Gender.female) this.#wait();
  }

  #wait() {
    if (!this.room.isOwner || !this.kind.hasMatchmaker) return;
    this.#stopWaiting();
    this.#stopWaiting = this.after(PATIENCE, () => this.#hint());
  }

  #hint() {
    if (this.room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser) return; // there before the host
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    const text = '温馨提示：当有女嘉宾上麦时，系统将为您邀请更多男嘉宾';
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice({ time, text, isSystem: false }));
  }
}
