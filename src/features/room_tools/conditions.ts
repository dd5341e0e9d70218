import { BadgeManager } from '#/control/badge_manager';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { beautySettings } from '#/features/beauty/beauty_settings';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav, isMe } from '#/model/dadavav';
import type { RoomScene } from '#/model/room_scene';

type Room = RoomController;

// Who finds a tool in a room's boxes.
export const currentUserIsHost = ({ role }: Room) => role === 'host';
const currentUserIsInLiveOrGuest = ({ role }: Room) => role !== 'audience';
export const isCreatorInLiveRoom = ({ isOwner }: Room) => isOwner;
/** In an auction its owner and its host; the role in the room says nothing there. */
export const canEditNotice = (room: Room) => room.auction?.checkUserLeads() ?? currentUserIsHost(room);
/** The newer bottom bar opens the room's own tool box, the older one the host's. */
export const hasRoomBox = ({ tools }: Room) => tools.isOpenNewSendMessageWrap;
/** With the older bottom bar guests and viewers have a button of their own for them. */
export const canGiveRedPackets = (room: Room) => currentUserIsHost(room) || hasRoomBox(room);
export const isInScene = (scene: RoomScene) => (room: Room) => currentUserIsHost(room) && room.roomScene === scene;
export const isOpen = (game: string) => (room: Room) => !room.tools.isClosedGame(game);
/** `isNewer`: the configuration chooses between two ways to ask for a private room. */
export const canGoPrivate = (isNewer: boolean) => (room: Room) =>
  currentUserIsInLiveOrGuest(room) && !isProfitHidden() && DorvZTConfigManager.instance.isUseNewTurnPrivate === isNewer;
/** Two users leave the mic for a room of their own; only some hosts allow that. */
export const canGoOnDate = (room: Room) =>
  currentUserIsInLiveOrGuest(room) &&
  !isProfitHidden() &&
  room.convertCompanyController.isHostInWhiteList &&
  DorvZTConfigManager.instance.convertCompanyEntryEnabled;
/** Where the host sells memberships, others are offered one, and the host has a page about the members. */
export const isOfferedVip = (room: Room) => room.membership.vipMatchmakerPermission && !currentUserIsHost(room);
export const hasMembers = (room: Room) => room.membership.vipMatchmakerPermission && currentUserIsHost(room);
/** An administrator of the app. */
export const isManager = () => Dadavav.instance.isAdminUser();
/** The mentor of the room's owner. */
export const shouldShowMasterOperateBtn = ({ roomInfo: { creator } }: Room) => isMe(creator?.recommendUid);

export const currentUserIsRole = () => Dadavav.instance.isMatchmaker();
export const currentUserIsOrdinary = () => !currentUserIsRole();
export const hasFinishedTask = () => BadgeManager.instance.getBadgeCount('taskFinished') > 0;

export function canUseBeauty(room: Room): boolean {
  if (room.kind.isCall) return true;
  if (room.auction) return room.auction.checkUserIsAuctioneer(Dadavav.instance.currentLogonUser?.id);
  return currentUserIsInLiveOrGuest(room) && hasBeautyOnMic(room);
}

/**
 * With the app's own filter matchmakers have the tool, and everybody else if the configuration says so. Without it only
 * matchmakers do, in the room's own box.
 */
const hasBeautyOnMic = (room: Room) =>
  beautySettings.enableBeauty
    ? currentUserIsRole() || DorvZTConfigManager.instance.enableBeautyToAllUsers
    : currentUserIsRole() && hasRoomBox(room);
