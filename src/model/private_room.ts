import { int, record } from '#/base/record';
import type { RoomKind } from './room_kind';

/** What the mic of a private room costs in diamonds a minute, and whether the first minute is free. */
export class PrivateRoomJoinLiveConfig extends record({
  privateRoomJoinLiveCost: int(20),
  privateRoomFirstMinuteFree: int(0),
  privateVoiceRoomJoinLiveCost: int(10),
  privateVoiceRoomFirstMinuteFree: int(0),
}) {
  minuteOf({ hasPictures }: RoomKind): number {
    return hasPictures ? this.privateRoomJoinLiveCost : this.privateVoiceRoomJoinLiveCost;
  }
}
