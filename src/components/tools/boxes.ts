import type { RoomController } from '#/control/room/room_controller';
import type { RoomType } from '#/model/room_kind';
import { type Tool, tools } from './tools';

/**
 * What stands in which box, and in which order. A name without a line in `tools` is that of a tool still to come: with
 * its line it takes its place.
 */
const MANAGING = 'hotPush users supervision top apprentice';
const TASKS = 'rewards hostTasks tasks';
const SEVEN = {
  tools: `songModeOn songModeOff songSettings notice invite redPacket wishes toGeneral toBirthday beauty ${MANAGING}`,
  activities: TASKS,
};

/** The room's own box, for everybody. */
const roomBoxes: Partial<Record<RoomType, { tools: string; activities: string }>> = {
  LIVE: {
    tools: `invite beauty wishes toPrivate toPrivateAsBefore toDate toGeneral toBirthday ${MANAGING} exclusiveVip`,
    activities: `${TASKS} becomeHost exclusiveHost`,
  },
  PRIVATE: { tools: `invite wishes beauty ${MANAGING} exclusiveVip`, activities: `${TASKS} exclusiveHost` },
  SEVENROOM: SEVEN,
  SEVENFRIEND: SEVEN,
  ROOM_COMPANY: { tools: 'beauty', activities: '' },
};

const OVERSIGHT = 'supervision top apprentice users exclusiveVip taskCentre';
const OTHERS = `hotPush ${OVERSIGHT}`;

/** The host's box, in rooms with the older bar. */
const hostBoxes: Partial<Record<RoomType, string>> = {
  LIVE: `invite toPrivate toPrivateAsBefore beauty wishes toGeneral toBirthday ${OTHERS}`,
  PRIVATE: `invite wishes beauty ${OTHERS}`,
  PRIVATEVOICE: `invite wishes ${OVERSIGHT}`,
  SEVENROOM: `notice invite redPacket wishes toGeneral toBirthday beauty ${OTHERS}`,
  SEVENFRIEND: `notice invite redPacket wishes toGeneral toBirthday beauty ${OTHERS}`,
  VOICE: `notice invite redPacket wishes toGeneral toBirthday ${OTHERS}`,
  ANGEL: `notice invite redPacket beauty ${OTHERS}`,
  ROOMPLAY: `roomInfo rules notice ownerTasks beauty ${OTHERS}`,
  ROOMCHAT: OVERSIGHT,
};
const GAMES: Partial<Record<RoomType, string>> = { ROOMCHAT: 'turntable luckyKing' };

const kindOf = ({ roomInfo }: RoomController) => roomInfo.roomType as RoomType;

const shown = (room: RoomController, names = '') =>
  names
    .split(' ')
    .flatMap((name) => tools[name as keyof typeof tools] ?? [])
    .filter((tool) => tool.isFor(room));

/** What the user finds in the room's own box. */
export const roomTools = (room: RoomController): Record<'tools' | 'activities', Tool[]> => {
  const { tools, activities } = roomBoxes[kindOf(room)] ?? {};
  return { tools: shown(room, tools), activities: shown(room, activities) };
};

/** … and in the host's. */
export const hostTools = (room: RoomController): Record<'games' | 'tools', Tool[]> => ({
  games: shown(room, GAMES[kindOf(room)]),
  tools: shown(room, hostBoxes[kindOf(room)] ?? OTHERS),
});
