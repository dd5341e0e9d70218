import { keepsOrder } from '#/features/room/moderation/keeps_order';
import type { RoomController } from '#/features/room/room_controller';
import type { RoomType } from '#/model/room_kind';
import { isManager, shouldShowMasterOperateBtn } from './conditions';
import { type Tool, tools } from './tools';

type Name = keyof typeof tools;
type Box = readonly Name[];

// Which tools each box has, and in which order.

const MANAGING: Box = ['hotPush', 'users', 'supervision', 'top', 'apprentice'];
const TASKS: Box = ['rewards', 'hostTasks', 'tasks'];
const SCENES: Box = ['toGeneral', 'toBirthday'];
const SONGS: Box = ['songModeOn', 'songModeOff', 'songSettings'];
const SEVEN = {
  tools: [...SONGS, 'notice', 'invite', 'redPacket', 'wishes', ...SCENES, 'beauty', ...MANAGING],
  activities: TASKS,
} satisfies Record<string, Box>;

/** The room's own box, which comes with the newer bottom bar. */
const roomBoxes: Partial<Record<RoomType, { tools: Box; activities: Box }>> = {
  LIVE: {
    tools: [
      'invite',
      'beauty',
      'wishes',
      'toPrivate',
      'toPrivateAsBefore',
      'toDate',
      ...SCENES,
      ...MANAGING,
      'exclusiveVip',
    ],
    activities: [...TASKS, 'becomeHost', 'exclusiveHost'],
  },
  PRIVATE: {
    tools: ['invite', 'wishes', 'beauty', ...MANAGING, 'exclusiveVip'],
    activities: [...TASKS, 'exclusiveHost'],
  },
  SEVENROOM: SEVEN,
  SEVENFRIEND: SEVEN,
  ROOM_COMPANY: { tools: ['beauty'], activities: [] },
};

const SUPERVISION: Box = ['supervision', 'top', 'apprentice'];
const OVERSIGHT: Box = [...SUPERVISION, 'users', 'exclusiveVip', 'taskCentre'];
const OTHERS: Box = ['hotPush', ...OVERSIGHT];
const SEVEN_HOST: Box = ['notice', 'invite', 'redPacket', 'wishes', ...SCENES, 'beauty', ...OTHERS];

/** The host's box, which comes with the older bottom bar. */
const hostBoxes: Partial<Record<RoomType, Box>> = {
  LIVE: ['invite', 'toPrivate', 'toPrivateAsBefore', 'beauty', 'wishes', ...SCENES, ...OTHERS],
  PRIVATE: ['invite', 'wishes', 'beauty', ...OTHERS],
  PRIVATEVOICE: ['invite', 'wishes', ...OVERSIGHT],
  SEVENROOM: SEVEN_HOST,
  SEVENFRIEND: SEVEN_HOST,
  VOICE: ['notice', 'invite', 'redPacket', 'wishes', ...SCENES, ...OTHERS],
  ANGEL: ['notice', 'invite', 'redPacket', 'beauty', ...OTHERS],
  ROOMPLAY: ['roomInfo', 'rules', 'notice', 'ownerTasks', 'beauty', ...OTHERS],
  ROOMCHAT: OVERSIGHT,
};
const GAMES: Partial<Record<RoomType, Box>> = { ROOMPLAY: ['wishHall'], ROOMCHAT: ['turntable', 'luckyKing'] };

const kindOf = ({ roomInfo }: RoomController) => roomInfo.roomType as RoomType;

const shown = (room: RoomController, names: Box = []): Tool[] =>
  names.map((name): Tool => tools[name]).filter((tool) => tool.isFor(room));

/** What the current user finds in the room's own box. */
export const roomTools = (room: RoomController): Record<'tools' | 'activities', Tool[]> => {
  const box = roomBoxes[kindOf(room)];
  return { tools: shown(room, box?.tools), activities: shown(room, box?.activities) };
};

/** What the current user finds in the host's box. */
export const hostTools = (room: RoomController): Record<'games' | 'tools', Tool[]> => ({
  games: shown(room, GAMES[kindOf(room)]),
  tools: shown(room, hostBoxOf(room)),
});

function hostBoxOf(room: RoomController): Box {
  if (room.kind.isKaraoke && !keepsOrder(room) && !isManager()) return []; // only the games
  const isSupervisor = isManager() || shouldShowMasterOperateBtn(room);
  if (room.role === 'audience' && isSupervisor) return SUPERVISION;
  return hostBoxes[kindOf(room)] ?? OTHERS;
}
