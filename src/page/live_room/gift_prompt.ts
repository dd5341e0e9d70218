import { Controller } from '#/base/controller';
import { showGiftTip } from '#/components/room/send_gift_tip';
import type { OnLiveUserChangedListener } from '#/control/room/people/on_live_users';
import type { RoomController } from '#/control/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomConfigModel } from '#/model/live_room_config';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { getGiftPrompts, setGiftPrompts } from '#/utils/prefs/live_room';

/** A man who stays in a room is offered to give something to the woman on its mic, a few times a day. */
export class GiftPrompt extends Controller implements OnLiveUserChangedListener {
  #disarm = () => {};

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    const { onLiveUsersController: seats, roomInfo, role } = this.room;
    if (role === 'host' || Dadavav.instance.currentLogonUser?.gender !== Gender.male) return;
    this.atClose(seats.registerOnLiveUserChangedListener(this));
    this.#arm(roomInfo.joinRoomConfig?.roomUserConfig);
  }

  /** On the mic himself he has other times. */
  onUserJoinLive(user: LiveRoomOnLiveUser) {
    const { joinRoomConfig } = this.room.roomInfo;
    if (isMe(user) && joinRoomConfig?.linkUserConfig) this.#arm(joinRoomConfig.linkUserConfig);
  }

  onUserOffLive(user: LiveRoomOnLiveUser) {
    if (isMe(user)) this.#disarm();
  }

  #arm({ delayDuration = 0, count = 0 }: Partial<LiveRoomConfigModel> = {}) {
    this.#disarm();
    if (delayDuration > 0 && getGiftPrompts() < count)
      this.#disarm = this.after(delayDuration * 1000, () => this.#offer(count));
  }

  #offer(most: number) {
    const { room } = this;
    const woman = room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser?.publisher;
    const [first, second] = room.roomInfo.joinRoomConfig?.roomUserConfig?.giftList ?? [];
    if (!woman?.id || !first || !second) return;
    showGiftTip(room, woman, [first, second]);
    setGiftPrompts(Math.min(Math.max(0, getGiftPrompts()) + 1, most));
  }
}

const isMe = ({ publisher }: LiveRoomOnLiveUser) => publisher?.id === Dadavav.instance.currentLogonUser?.id;
