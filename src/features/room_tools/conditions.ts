import { BadgeManager } from '#/control/badge_manager';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { beautySettings } from '#/features/beauty/beauty_settings';
import { keepsOrder } from '#/features/room/moderation/keeps_order';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomScene } from '#/model/room_scene';

type Room = RoomController;

// To whom a room shows a tool.
export const currentUserIsHost = ({ role }: Room) => role === 'host';
const currentUserIsInLiveOrGuest = ({ role }: Room) => role !== 'audience';
export const isCreatorInLiveRoom = ({ isOwner }: Room) => isOwner;
/** Whoever leads an auction is its guest to the streams. */
export const canEditNotice = (room: Room) => room.auction?.checkUserLeads() ?? currentUserIsHost(room);
/** Beside the host's box, the others have a button for it. */
export const canGiveRedPackets = (room: Room) => currentUserIsHost(room) || room.tools.isOpenNewSendMessageWrap;
export const isInScene = (scene: RoomScene) => (room: Room) => currentUserIsHost(room) && room.roomScene === scene;
export const isOpen = (game: string) => (room: Room) => !room.tools.isClosedGame(game);
/** `isNewer`: the way in which this app asks for it, if the server wants that. */
export const canGoPrivate = (isNewer: boolean) => (room: Room) =>
  currentUserIsInLiveOrGuest(room) && !isProfitHidden() && DorvZTConfigManager.instance.isUseNewTurnPrivate === isNewer;
/** With somebody from the mic, where the server trusts the host with it. */
export const canGoOnDate = (room: Room) =>
  currentUserIsInLiveOrGuest(room) &&
  !isProfitHidden() &&
  room.convertCompanyController.isHostInWhiteList &&
  DorvZTConfigManager.instance.convertCompanyEntryEnabled;
/** The host sells memberships: others are offered one, and she looks after her members. */
export const isOfferedVip = (room: Room) => room.membership.vipMatchmakerPermission && !currentUserIsHost(room);
export const hasMembers = (room: Room) => room.membership.vipMatchmakerPermission && currentUserIsHost(room);
/** An administrator of the app. */
export const isManager = () => Dadavav.instance.isAdminUser();
/** He has brought the host here, and looks after her. */
export const shouldShowMasterOperateBtn = ({ roomInfo: { creator } }: Room) => isMe(creator?.recommendUid);

export const currentUserIsRole = () => Dadavav.instance.isMatchmaker();
export const currentUserIsOrdinary = () => !currentUserIsRole();
/** Not for those who only look after a room; in one where people sing, only for whoever has a say there. */
export function hasTaskCentre(room: Room): boolean {
  const overseesHere = isManager() || shouldShowMasterOperateBtn(room);
  if (room.role === 'audience' && overseesHere) return false;
  return !room.kind.isKaraoke || keepsOrder(room) || isManager();
}
export const hasFinishedTask = () => BadgeManager.instance.getBadgeCount('taskFinished') > 0;

/** A woman on the mic. */
export function isFemaleRoleTimeTask(room: Room): boolean {
  const me = Dadavav.instance.currentLogonUser;
  return me?.role === 0 && me.gender === Gender.female && !!room.checkUserOnLive(me.id);
}

/** Where the app has no filter of its own, matchmakers find it in the room's box all the same. */
export function canUseBeauty(room: Room): boolean {
  if (room.kind.isCall) return true;
  if (room.auction)
    return beautySettings.enableBeauty && room.auction.checkUserIsAuctioneer(Dadavav.instance.currentLogonUser?.id);
  if (!currentUserIsInLiveOrGuest(room)) return false;
  if (!beautySettings.enableBeauty) return currentUserIsRole() && room.tools.isOpenNewSendMessageWrap;
  return currentUserIsRole() || DorvZTConfigManager.instance.enableBeautyToAllUsers;
}
