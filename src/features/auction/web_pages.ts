import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackAuctionRules } from '#/control/track/track_auction';
import type { RoomController } from '#/features/room/room_controller';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';

export const hasRules = () => !!DorvZTConfigManager.instance.explainUrl;

/** The rules of wish auctions. */
export function showRoomExplain() {
  trackAuctionRules();
  void WebPageDialog.show(ConfigUrlTool.serviceUrl(DorvZTConfigManager.instance.explainUrl), { height: 505 });
}

/** The best bidders of all rooms. */
export function showRankPage({ roomInfo }: RoomController) {
  const about = { uid: Dadavav.instance.currentLogonUser?.id, live_id: roomInfo.liveId, game: 'auction' };
  const url = ConfigUrlTool.serviceUrl(DorvZTConfigManager.instance.auctionRankUrl, about);
  void WebPageDialog.show(url, { height: 605 });
}
