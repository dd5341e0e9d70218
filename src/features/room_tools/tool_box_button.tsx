import { useRedraw } from '#/base/controller';
import { BarButton, BarPlace } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { keepsOrder } from '#/features/room/moderation/keeps_order';
import type { RoomController } from '#/features/room/room_controller';
import { useFinishedTask } from '#/features/room_entries/welfare_center';
import { showHostTools } from './anchor_tools';
import { hostTools } from './boxes';
import { canUseBeauty, hasRoomBox, isManager, shouldShowMasterOperateBtn } from './conditions';
import { useBoxGuide } from './guides';
import { showRoomTools } from './live_bottom_tools_view';
import { buildBoxTool, hasMarks } from './room_box';

function ToolBoxButton({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.tools);
  return hasRoomBox(room) ? <RoomToolsWidget room={room} /> : <HostToolsWidget room={room} />;
}

function showTools(room: RoomController) {
  void room.tools.refreshRightTools();
  if (hasRoomBox(room)) showRoomTools(room);
  else showHostTools(room);
}

export const toolViews = { bottomBar: ToolBoxButton, barOrder: 20 } satisfies FeatureViews;

const look = { name: '工具箱', picture: 'live_room_emoji_tools', guard: 'own' } as const;

function RoomToolsWidget({ room }: RoomViewProps) {
  useFinishedTask();
  const box = buildBoxTool(room);
  const bubble = useBoxGuide(room, box);
  if (!box.tools.length && !box.activities.length) return null;
  return <BarButton {...look} hasNews={hasMarks(room, box)} bubble={bubble} onPress={() => showTools(room)} />;
}

function HostToolsWidget({ room }: RoomViewProps) {
  const hasNews = useFinishedTask();
  useRedraw(room.chatRoom); // its managers change
  if (hasHostTools(room)) return <BarButton {...look} hasNews={hasNews} onPress={() => showTools(room)} />;
  return room.kind.isKaraoke && !room.tools.openGames && <BarPlace />; // its games are likely to bring the button
}

/** Beside the host, supervisors and mentors have the box, guests for the beauty filter, and chat rooms for their games. */
function hasHostTools(room: RoomController): boolean {
  const { role, kind } = room;
  if (role === 'host' || kind.hasAuction || keepsOrder(room) || isManager() || shouldShowMasterOperateBtn(room))
    return true;
  if (role === 'guest' && (kind.hasMatchmaker || (kind.hasPictures && canUseBeauty(room)))) return true;
  return hostTools(room).games.length > 0;
}
