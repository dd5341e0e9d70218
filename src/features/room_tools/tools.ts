import { nav } from '#/base/navigation';
import { trackBeautyClick } from '#/control/track/track_room';
import { trackNoticeClick, trackTaskCentre } from '#/control/track/track_tools';
import { hasRules, showRoomExplain } from '#/features/auction/web_pages';
import { adjustBeauty } from '#/features/beauty/adjust_beauty';
import { showHostInviteSheet } from '#/features/host_invite/host_invite_sheet';
import { showHotPushCards } from '#/features/hot_push/hot_push_card_dialog';
import { askForPrivateRoom } from '#/features/private_room/going_private/go_private';
import { showRedPacketSheet } from '#/features/red_packets/send_red_packet';
import { showRoomHarassmentList } from '#/features/room/moderation/harassment_sheet';
import { keepsOrder } from '#/features/room/moderation/keeps_order';
import { showApprenticeSheet } from '#/features/room/moderation/manage_apprentice';
import { showRoomTopSheet } from '#/features/room/moderation/room_top_sheet';
import type { RoomController } from '#/features/room/room_controller';
import { showEditAuctionNotice } from '#/features/room/texts/edit_auction_notice';
import { showEditRoomNotice } from '#/features/room/texts/edit_room_notice';
import { showRoomInfoCard } from '#/features/room_card/room_info_card';
import { isFemaleRoleTimeTask, showDurationTask } from '#/features/room_entries/duration_task';
import { showSingerSettings } from '#/features/song_requests/singer_settings';
import { canTurnSongs, turnSongs } from '#/features/song_requests/song_mode';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomScene } from '#/model/room_scene';
import { askToChangeScene } from './change_scene';
import {
  canEditNotice,
  canGiveRedPackets,
  canGoOnDate,
  canGoPrivate,
  canUseBeauty,
  currentUserIsHost,
  currentUserIsOrdinary,
  currentUserIsRole,
  hasFinishedTask,
  hasMembers,
  isCreatorInLiveRoom,
  isInScene,
  isManager,
  isOfferedVip,
  isOpen,
  shouldShowMasterOperateBtn,
} from './conditions';
import { editWishes, showHostTasks, showLuckyKing, showTurntable, supervise } from './web_tools';

type Room = RoomController;

export interface Tool {
  /** Shown below the icon. The phone remembers by it whether the user has tried the tool. */
  title: string;
  icon: string;
  /** In the statistics; -1 for none. */
  trackId: number;
  isFor: (room: Room) => boolean;
  open: (room: Room) => unknown;
  /** A number at the icon. */
  count?: (room: Room) => number;
  /** A dot at the icon. */
  hasNews?: () => boolean;
  /** The host's box stays open below what the tool opens. */
  leavesOpen?: boolean;
}

const { general, birthday } = RoomScene;
const changeBeauty = ({ role }: Room) => {
  trackBeautyClick(role, Dadavav.instance.currentLogonUser?.gender ?? Gender.unknown);
  void adjustBeauty('AnchorTools');
};
const editNotice = (room: Room) => {
  const { noticeTitle: title, notice } = room.auction?.auctionModel ?? {};
  if (room.auction) void showEditAuctionNotice(room, { title, notice });
  else void showEditRoomNotice(room);
  trackNoticeClick();
};
const useHotPushCard = (room: Room) => {
  void showHotPushCards(room);
  trackNoticeClick();
};
/** The host sends the two guests on a date, a guest asks the other one. */
const askForDate = (room: Room) => {
  const { isOwner, convertCompanyController: date, onLiveUsersController } = room;
  const other = Dadavav.instance.currentLogonUser?.gender === Gender.female ? Gender.male : Gender.female;
  const seat = isOwner ? undefined : onLiveUsersController.onLiveItems[other];
  void date.onConvertCompanyRoomBtnTap(seat, { isOnSeat: false });
};
const showTaskCentre = ({ roomInfo }: Room) => nav.push('/personal/taskCenter', { live_id: roomInfo.liveId });
const showDailyTasks = (room: Room) => {
  void showTaskCentre(room);
  trackTaskCentre('fangjian');
};

const OVER_BOX = { leavesOpen: true };

/** All tools of the boxes: title, icon, number in the statistics, who has it, what it does. `boxes.ts` has their order. */
export const tools = {
  invite: tool('邀请', 'room_ic_invite', 0, currentUserIsHost, (room) => showHostInviteSheet(room)),
  beauty: tool('美颜', 'room_ic_beauty', 1, canUseBeauty, changeBeauty),
  notice: tool('编辑公告', 'room_ic_notice_big', -1, canEditNotice, editNotice),
  roomInfo: tool('房间信息', 'room_ic_room_info', -1, () => true, showRoomInfoCard),
  rules: tool('玩法说明', 'room_ic_auction_explain', -1, hasRules, showRoomExplain, OVER_BOX),
  redPacket: tool('红包', 'live_room_tool_redbag', -1, canGiveRedPackets, (room) => showRedPacketSheet.run(room)),
  wishes: tool('心愿单', 'wish_list', 2, currentUserIsHost, editWishes),
  songModeOn: tool('点歌模式开', 'live_room_tool_open_sing', -1, canTurnSongs(false), turnSongs),
  songModeOff: tool('点歌模式关', 'live_room_tool_close_sing', -1, canTurnSongs(true), turnSongs),
  songSettings: tool(
    '点歌设置',
    'live_room_tool_sing_set',
    -1,
    ({ songRequests }) => !!songRequests,
    showSingerSettings,
  ),
  toPrivate: tool('去专属', 'convert_to_private_tools', 3, canGoPrivate(true), askForPrivateRoom, OVER_BOX),
  toPrivateAsBefore: tool('转专属房', 'convert_to_private_tools', 3, canGoPrivate(false), askForPrivateRoom),
  toDate: tool('去约会', 'convert_to_company_tools', 12, canGoOnDate, askForDate),
  toGeneral: tool('转普通房', 'convert_to_birthday_light', 4, isInScene(birthday), askToChangeScene(general)),
  toBirthday: tool('转生日房', 'convert_to_birthday_black', 5, isInScene(general), askToChangeScene(birthday)),

  // Keeping order.
  hotPush: tool('热推卡', 'hot_push_card_icon', 6, isCreatorInLiveRoom, useHotPushCard, {
    count: (room) => room.tools.hotPushCards,
  }),
  users: tool('用户管理', 'manager_user', 7, keepsOrder, showRoomHarassmentList),
  supervision: tool('督导管理', 'manager_operation', 8, isManager, supervise),
  top: tool('房间置顶', 'manager_stick', 9, isManager, showRoomTopSheet),
  apprentice: tool('徒弟管理', 'manager_master', 10, shouldShowMasterOperateBtn, showApprenticeSheet),

  // Memberships with a matchmaker.
  exclusiveVip: tool(
    '专属会员',
    'manager_private_vip',
    11,
    hasMembers,
    () => nav.push('/matchmaker_exclusive_vip'),
    OVER_BOX,
  ),
  exclusiveHost: tool('专属红娘', 'live_room_tool_one_vip_icon', 3, isOfferedVip, ({ follows }) =>
    follows.handlePrivateVipLiveRoomBtnTap(),
  ),

  // Tasks, and what they bring.
  rewards: tool('奖励中心', 'live_room_role_reward_icon', 8, currentUserIsHost, showTaskCentre),
  hostTasks: tool('红娘任务', 'live_room_role_host_task_icon', 1, currentUserIsRole, showHostTasks),
  tasks: tool('任务中心', 'live_room_audi_task_icon', 0, currentUserIsOrdinary, showHostTasks, {
    hasNews: hasFinishedTask,
  }),
  ownerTasks: tool('任务中心', 'room_ic_host_task', -1, isCreatorInLiveRoom, showHostTasks),
  becomeHost: tool('申请红娘', 'live_room_tool_female_liveduration_icon', 2, isFemaleRoleTimeTask, showDurationTask),
  taskCentre: tool('任务中心', 'task_red', -1, () => true, showDailyTasks, {
    ...OVER_BOX,
    hasNews: hasFinishedTask,
  }),

  // Games.
  /** Names the game of an auction room; there is nothing to open. */
  wishHall: tool(
    '心愿大厅',
    'auction_icon',
    -1,
    () => true,
    () => {},
    OVER_BOX,
  ),
  turntable: tool('甜蜜转盘', 'chat_room_turntable', -1, isOpen('甜蜜转盘'), showTurntable),
  luckyKing: tool('谁是幸运王', 'chat_room_egg', -1, isOpen('谁是幸运王'), showLuckyKing),
};

function tool(
  title: string,
  picture: string,
  trackId: number,
  isFor: Tool['isFor'],
  open: Tool['open'],
  marks: Pick<Tool, 'count' | 'hasNews' | 'leavesOpen'> = {},
): Tool {
  return { title, icon: `images/${picture}.png`, trackId, isFor, open, ...marks };
}
