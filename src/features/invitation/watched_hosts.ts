import { RoomFeature } from '#/features/room/room_feature';
import { keepWatchedHost } from '#/utils/prefs/live_room';

/** Milliseconds after which somebody hasn't only looked in. */
const STAYED = 60_000;

/** Hosts in whose rooms the user has stayed may tell him when they are live again. */
export class WatchedHosts extends RoomFeature {
  override onEntered() {
    this.after(STAYED, () => keepWatchedHost(this.roomInfo.creatorId));
  }
}
