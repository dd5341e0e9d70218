import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/features/room/room_controller';
import type { LiveRoomRemoteItemModel } from '#/model/room_tools';
import { getLiveRoomToolsReadRecordData } from '#/utils/prefs/live_room';
import { roomTools } from './boxes';
import { type Tool, tools } from './tools';
import { openRemoteTool } from './web_tools';

export interface ToolBox {
  tools: readonly Tool[];
  activities: readonly Tool[];
  /** Titles with a dot until the user has tapped them: activities, and tools that the server has added. */
  untried: ReadonlySet<string>;
}

/** The room's own box, with the tools that the server adds. */
export function buildBoxTool(room: RoomController): ToolBox {
  const own = roomTools(room);
  const told = toldOf(room);
  const added = addedTo(room, told?.tool);
  const activities = merged(own.activities, addedTo(room, told?.activity));
  const untried = new Set([...activities, ...added].map(({ title = '' }) => title));
  for (const title of getLiveRoomToolsReadRecordData()) untried.delete(title);
  return { tools: merged(own.tools, added), activities, untried };
}

/** The mark at a tool: a number, or else a dot. */
export function marksOf(room: RoomController, { untried }: ToolBox, tool: Tool) {
  const count = tool.count?.(room) ?? 0;
  return { count, hasNews: !count && (!!tool.hasNews?.() || untried.has(tool.title)) };
}

/** Whether any tool in the box has a mark. */
export const hasMarks = (room: RoomController, box: ToolBox) =>
  [...box.tools, ...box.activities].some((tool) => {
    const { count, hasNews } = marksOf(room, box, tool);
    return count > 0 || hasNews;
  });

function toldOf({ roomInfo }: RoomController) {
  const { onoff, roomToolInfoMap } = DorvZTConfigManager.instance.liveRoomZtConfigToolsInfo ?? {};
  return onoff === 1 ? roomToolInfoMap?.[roomInfo.roomType ?? ''] : undefined;
}

const addedTo = (room: RoomController, items: readonly (LiveRoomRemoteItemModel | undefined)[] = []) =>
  items
    .filter((item) => item !== undefined)
    .filter((item) => !room.tools.isClosedGame(item.title ?? '') && ['all', room.role].includes(item.role));

/** Each goes to its place, or to the end if the list is shorter. */
function merged(own: readonly Tool[], added: readonly LiveRoomRemoteItemModel[]): Tool[] {
  const all = [...own];
  for (const item of added) all.splice(item.pos, 0, toolOf(item));
  return all;
}

function toolOf(item: LiveRoomRemoteItemModel): Tool {
  const { title = '', picUrl = '', trackId = numberOf(title) } = item;
  return { title, icon: picUrl, trackId, isFor: () => true, open: (room) => openRemoteTool(room, item) };
}

const numberOf = (title: string) => Object.values(tools).find((tool) => tool.title === title)?.trackId ?? -1;
