import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { trackHostToolsClick } from '#/control/track/track_tools';
import type { RoomController } from '#/features/room/room_controller';
import { opened } from '#/utils/dialog_util';
import { hostTools } from './boxes';
import { ToolsTitle, ToolTile } from './tool_tile';
import type { Tool } from './tools';

/** Opens the host's tool box. */
export function showHostTools(room: RoomController) {
  const box = opened(() => showSheet((route) => <AnchorTools room={room} route={route} />, { full: true }));
  room.tools.boxOpened(box.close);
  trackHostToolsClick(room.roomInfo);
}

function AnchorTools({ room, route }: { room: RoomController; route: Route }) {
  useRedraw(room);
  useRedraw(room.tools);
  useRedraw(room.chatRoom);
  const { games, tools } = hostTools(room);
  return (
    <Panel foot={16}>
      <Section title="玩法" tools={games} size={53} {...{ room, route }} />
      <Section title="基础工具" tools={tools} size={36} {...{ room, route }} />
    </Panel>
  );
}

interface SectionProps {
  title: string;
  tools: readonly Tool[];
  size: number;
  room: RoomController;
  route: Route;
}

function Section({ title, tools, size, room, route }: SectionProps) {
  if (!tools.length) return null;
  return (
    <>
      <ToolsTitle text={title} />
      <View style={s.tiles}>
        {tools.map((tool) => (
          <ToolTile
            key={tool.icon} // two tools have the same title
            {...tool}
            count={tool.count?.(room) ?? 0}
            hasNews={!!tool.hasNews?.()}
            size={size}
            width={75}
            onPress={() => {
              if (!tool.leavesOpen) route.close();
              tool.open(room);
            }}
          />
        ))}
      </View>
    </>
  );
}

const s = sheet({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 10 },
});
