import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { trackHostTasksClick, trackWishToolClick } from '#/control/track/track_tools';
import { showHostTaskCenter } from '#/features/host_tasks/host_task_center';
import { followLink } from '#/features/links/follow';
import type { RoomController } from '#/features/room/room_controller';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomRemoteItemModel } from '#/model/room_tools';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Opens a tool that the server has added. */
export function openRemoteTool(room: RoomController, { jumpType, jumpUri, jumpUrl, height }: LiveRoomRemoteItemModel) {
  if (jumpType === 0) openPage(room, jumpUrl, height, { action_token: room.actionAgent.actionToken });
  else if (jumpUri) followLink(jumpUri);
  else showToastWidget('当前版本暂不支持打开此类型挂件，请升级版本后重试');
}

export function showTurntable(room: RoomController) {
  openPage(room, ConfigUrlTool.serviceUrl('/innerapp/halvinost-turntable/index.html#home'), 585);
  TrackChatRoom.trackChatRoomTurnTableBtnClick();
}

export function showLuckyKing(room: RoomController) {
  openPage(room, ConfigUrlTool.serviceUrl('/banner/202004/lucky-king/index.html?view_mode=half_screen'), 587);
  TrackChatRoom.trackChatRoomLuckyKingBtnClick();
}

function openPage({ roomInfo }: RoomController, url?: string, height?: number, more?: object) {
  const { liveId: live_id, roomId: room_id, roomType: room_type } = roomInfo;
  const queryParams = { live_id, room_id, room_type, ...more };
  void WebPageDialog.show(url ?? '', { height, canGoBack: false, queryParams });
}

/** Where the host edits the wish list. */
export function editWishes({ roomInfo: { liveId: live_id, roomId: room_id }, tools }: RoomController) {
  const about = { live_id, room_id, uid: Dadavav.instance.currentLogonUser?.id, is_new: 1 };
  const url = ConfigUrlTool.serviceUrl('/innerapp/wish-list/index.html#home', about);
  void WebPageDialog.show(url, { height: tools.isOpenNewSendMessageWrap ? 467 : 460, canGoBack: false });
  trackWishToolClick();
}

export function showHostTasks({ roomInfo }: RoomController) {
  const { rewardCenterEnable, rewardCenterUrl } = DorvZTConfigManager.instance;
  if (!rewardCenterEnable) return void showHostTaskCenter();
  trackHostTasksClick(roomInfo);
  void WebPageDialog.show(ConfigUrlTool.serviceUrl(rewardCenterUrl), { height: 505 });
}

/** The page from which administrators of the app supervise the room. */
export function supervise({ roomInfo: { liveId, roomId, creatorId } }: RoomController) {
  const about = { liveId, roomId, id: String(creatorId) };
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp/manage-tool/index.html', about));
}
