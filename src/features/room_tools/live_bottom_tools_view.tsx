import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { trackToolBoxClick, trackToolItemClickWithId, trackToolItemDisplay } from '#/control/track/track_tools';
import type { RoomController } from '#/features/room/room_controller';
import { opened } from '#/utils/dialog_util';
import { saveLiveRoomToolsReadRecordData } from '#/utils/prefs/live_room';
import { buildBoxTool, marksOf } from './room_box';
import { ToolsTitle, ToolTile } from './tool_tile';
import type { Tool } from './tools';

/** Opens the room's own tool box. */
export function showRoomTools(room: RoomController) {
  const { tools, activities } = buildBoxTool(room);
  const ids = (list: readonly Tool[]) => list.map(({ trackId }) => trackId);
  trackToolBoxClick(room.roomInfo);
  trackToolItemDisplay(room.roomInfo, ids(tools), ids(activities));
  const box = opened(() => showSheet((route) => <LiveBottomToolsView room={room} route={route} />, { full: true }));
  room.tools.boxOpened(box.close);
}

function LiveBottomToolsView({ room, route }: { room: RoomController; route: Route }) {
  useRedraw(room);
  useRedraw(room.tools);
  const box = buildBoxTool(room);
  const use = (tool: Tool, list: 'more_tool' | 'more_game') => {
    route.close();
    if (box.untried.has(tool.title)) saveLiveRoomToolsReadRecordData(tool.title);
    void room.tools.refreshRightTools();
    trackToolItemClickWithId(room.roomInfo, list, tool.trackId);
    tool.open(room);
  };
  const tile = (tool: Tool, size: number, list: 'more_tool' | 'more_game') => (
    <ToolTile
      key={tool.title + tool.icon} // the server may add one with the title of another
      {...tool}
      {...marksOf(room, box, tool)}
      size={size}
      width={CELL}
      onPress={() => use(tool, list)}
    />
  );
  return (
    <Panel foot={20}>
      {box.tools.length > 0 && (
        <>
          <ToolsTitle text="基础工具" />
          <View style={s.grid}>{box.tools.map((tool) => tile(tool, 36, 'more_tool'))}</View>
        </>
      )}
      {box.activities.length > 0 && (
        <>
          <ToolsTitle text="活动玩法" />
          <View style={s.grid}>{box.activities.map((tool) => tile(tool, 53, 'more_game'))}</View>
        </>
      )}
    </Panel>
  );
}

/** Five fit into a row. */
const CELL = 71;

const s = sheet({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10, rowGap: 10 },
});
