import { prompt } from '#/features/room/prompt';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomConfigModel } from '#/model/live_room_config';
import { getGiftPrompts, setGiftPrompts } from '#/utils/prefs/live_room';
import { showGiftTip } from './send_gift_tip';

/**
 * Suggests to a male user who stays in a live room to send a gift to the woman on its mic, a few times a day. If the
 * server has configured guides for the room, it stays silent: they suggest gifts, too.
 */
export class RoomGiftPrompt extends RoomFeature {
  #disarm = () => {};

  override onEntered() {
    this.#arm(this.roomInfo.joinRoomConfig?.roomUserConfig);
  }

  /** On the mic the server sets other times. */
  override onJoinLive() {
    const { linkUserConfig } = this.roomInfo.joinRoomConfig ?? {};
    if (linkUserConfig) this.#arm(linkUserConfig);
  }
  override onOffLive() {
    this.#disarm();
  }
  override onLeaving() {
    this.#disarm();
  }

  #arm({ delayDuration = 0, count = 0 }: Partial<LiveRoomConfigModel> = {}) {
    this.#disarm();
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!isMan || this.room.role === 'host' || !this.kind.hasMatchmaker) return;
    if (delayDuration <= 0 || getGiftPrompts() >= count) return;
    this.#disarm = this.after(delayDuration * 1000, () => {
      this.#disarm = prompt(() => this.#offer(count), this);
    });
  }

  #offer(most: number) {
    const { room } = this;
    const woman = room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser?.publisher;
    const [first, second] = room.roomInfo.joinRoomConfig?.roomUserConfig?.giftList ?? [];
    if (room.guides.config || !woman?.id || !first || !second) return;
    showGiftTip(room, woman, [first, second]);
    setGiftPrompts(Math.min(Math.max(0, getGiftPrompts()) + 1, most));
  }
}
