import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomFeature } from '#/features/room/room_feature';
import { PagePendants, PendantsAt } from './page_pendants';

/** What the server hangs in a room: its pendants, and whether a small web page floats there. */
export class RoomConfigController extends RoomFeature {
  /** None in calls. */
  roomWidgets?: PagePendants;

  override async onEntered() {
    if (this.kind.isCall) return;
    this.roomWidgets ??= this.own(new PagePendants(PendantsAt.room, this.roomInfo.roomType));
    this.update();
    await DorvZTConfigManager.instance.refresh('liveroom_webview');
    this.update();
  }
}
