import type { ApiResponse } from '#/api/api_common';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { forSameUser } from '#/utils/same_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomAgent } from './room_agent';
import { backToRoomPage } from './room_pages';

/**
 * Whether the user can go to this room; if not, the user is told why. Brings the record up to date in place, unless the
 * server has just told of the room (`isFresh`): it may be of another kind than its card said.
 */
export async function checkBeforeJumpToRoom(room: RoomInfo, { isFresh = false } = {}): Promise<boolean> {
  if (RoomAgent.checkUserInRoom(room.roomId ?? '')) {
    backToRoomPage();
    return refuse('你已在此直播间');
  }
  return !isKeptByMic() && (isFresh || refresh(room));
}

/** Whether the user is on a mic. */
export const isUserOnLive = () => !!ownSeat();

const ownSeat = () => RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);

/** The same, and tells the user that it keeps them from going elsewhere. */
export function isKeptByMic(): boolean {
  const seat = ownSeat();
  if (!seat) return false;
  const isHost = seat.publisher?.id === seat.roomInfo?.creatorId;
  Logger.info(`current user ${seat.publisher?.nick} is on live for ${isHost ? 'host' : 'guest'}, skip this invite`);
  showToastWidget(isHost ? '你当前正在开播，请关播后再前往围观' : '你当前正在上麦，请下麦后再前往围观');
  return true;
}

async function refresh(room: RoomInfo): Promise<boolean> {
  const asked = roomAction.doGetRoomBasicInfo(room.roomId ?? '', room.liveId ?? '');
  const answer = await ShowProgressHud.during(forSameUser(asked));
  if (!answer) return false;
  room.isOver = answer.errorCode === ROOM_IS_GONE;
  const now = answer.read((data) => RoomInfo.fromJson(data));
  if (!now?.roomId) return refuse(reasonOf(answer, '读取直播间信息失败，请稍后重试'));
  const { roomId, roomType, owner, roomName, liveId, auditState, roomPic, originRoomPic, hostStreamId } = now;
  Object.assign(room, { roomId, roomType, owner, roomName, liveId, auditState, roomPic, originRoomPic, hostStreamId });
  if (room.creator?.id !== room.creatorId) {
    const parts = { weeklyGiftRankFlag: 1, guardFlag: 1, source: 'check_before_join_room' };
    room.creator = await UserCacheManager.instance.loadUserInfo(room.creatorId, parts);
  }
  return true;
}

/** Tells the user why the room doesn't open. */
export function refuse(why: string): false {
  showToastWidget(why);
  return false;
}

/** The server's own words; where it didn't answer, others. */
export const reasonOf = ({ errorCode, errorMsg }: ApiResponse, otherwise: string) =>
  (errorCode > 0 && errorMsg) || otherwise;
