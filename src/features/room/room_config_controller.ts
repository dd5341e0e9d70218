import { configAction } from '#/api/config_action';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { DuvarurModel } from '#/model/pendant';
import { readEach } from '#/utils/read_each';
import type { RoomController } from './room_controller';

/** The buttons of activities that hang in a room. */
export class RoomConfigController extends Controller {
  /** Those that are valid when they are loaded, in the server's order. */
  roomWidgets: DuvarurModel[] = [];

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    this.listen('update_guanjian', () => void this.loadRoomWidgetsData());
  }

  /** An answer without any leaves the old ones. What the private room's web page is told comes along. */
  async loadRoomWidgetsData() {
    const [answer] = await Promise.all([
      configAction.doGetRoomWidgets(this.room.roomInfo.roomType ?? '', 0),
      DorvZTConfigManager.instance.refresh('liveroom_webview'),
    ]);
    const list = answer.read((data) => data.list);
    if (Array.isArray(list) && list.length) {
      const now = Math.trunc(Date.now() / 1000);
      this.roomWidgets = readEach(list, DuvarurModel).filter((widget) => widget.isShownAt(now));
    }
    this.update();
  }
}
