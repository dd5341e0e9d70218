import { int, record } from '#/base/record';

/** What the mic of a private room costs in diamonds a minute, and whether the first minute is free. */
export class PrivateRoomJoinLiveConfig extends record({
  privateRoomJoinLiveCost: int(20),
  privateRoomFirstMinuteFree: int(0),
  privateVoiceRoomJoinLiveCost: int(10),
  privateVoiceRoomFirstMinuteFree: int(0),
}) {}
