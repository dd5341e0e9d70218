import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Opens a room's page. Gives whether it did; if not, the user has been told why. No kind of room has a page yet. */
export async function jumpToRoom(_room: RoomInfo, _source: string, _options: { actionToken?: string } = {}) {
  showToastWidget('暂不支持该直播间类型，请升级到最新版本');
  return false;
}
