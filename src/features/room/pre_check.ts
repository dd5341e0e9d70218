import type { ApiResponse } from '#/api/api_common';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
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
 * Whether the user can leave for this room from where he is; if not, he has been told why. It brings the record up to
 * date in place: the room may be of another kind than its card said. `isFresh`: the server has just told of it. `isNew`:
 * see `recordOfNew`.
 */
export async function checkBeforeJumpToRoom(room: RoomInfo, { isFresh = false, isNew = false } = {}): Promise<boolean> {
  if (RoomAgent.checkUserInRoom(room.roomId ?? '')) {
    backToRoomPage();
    return refuse('你已在此直播间');
  }
  if (isKeptByMic()) return false;
  return isFresh || ((await refresh(room, isNew)) && !isKeptByMic()); // he may have come to a mic meanwhile
}

/** Through it leads each way into a room: one entry runs at a time. */
export const entrance = { isTaken: false };

/** Rooms of which the server hasn't told whether they are still there. */
const unanswered = new WeakSet<RoomInfo>();

/**
 * Whether a room is over that the user has just failed to enter. It may also be that he is there already, on a mic or on
 * his way, or that he has thought better of it once the server had told of the room.
 */
export const isOver = (room: RoomInfo) =>
  !room.creatorId &&
  !unanswered.has(room) &&
  !entrance.isTaken &&
  !RoomAgent.checkUserInRoom(room.roomId ?? '') &&
  !isUserOnLive();

/** Whether the user is on the mic of a room where he is. */
export const isUserOnLive = () => !!ownSeat();

const ownSeat = () => RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);

/** The same, where that keeps him from going elsewhere: then he has been told so. */
export function isKeptByMic(): boolean {
  const seat = ownSeat();
  if (!seat) return false;
  const isHost = seat.publisher?.id === seat.roomInfo?.creatorId;
  Logger.info(`current user ${seat.publisher?.nick} is on live for ${isHost ? 'host' : 'guest'}, skip this invite`);
  showToastWidget(isHost ? '你当前正在开播，请关播后再前往围观' : '你当前正在上麦，请下麦后再前往围观');
  return true;
}

/** In milliseconds. */
const [PAUSE, LATE] = [500, 5000];

/** The record of a room that has just been opened for the user: it isn't over where busy servers don't know of it yet. */
export async function recordOfNew({ roomId = '', liveId = '' }: RoomInfo): Promise<ApiResponse> {
  const end = Date.now() + LATE;
  for (;;) {
    const answer = await roomAction.doGetRoomBasicInfo(roomId, liveId);
    if (answer.errorCode !== ROOM_IS_GONE || Date.now() > end) return answer;
    await new Promise((go) => setTimeout(go, PAUSE));
  }
}

async function refresh(room: RoomInfo, isNew: boolean): Promise<boolean> {
  const asked = isNew ? recordOfNew(room) : roomAction.doGetRoomBasicInfo(room.roomId ?? '', room.liveId ?? '');
  const answer = await ShowProgressHud.during(forSameUser(asked));
  if (!answer) return false;
  if (answer.isUnknown) unanswered.add(room);
  if (answer.errorCode === ROOM_IS_GONE) emiter.emit('room_is_over', room.roomId ?? '');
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

/** Says why the user stays where he is. */
export function refuse(why: string): false {
  showToastWidget(why);
  return false;
}

/** The server's own words; where it didn't answer, others. */
export const reasonOf = ({ errorCode, errorMsg }: ApiResponse, otherwise: string) =>
  (errorCode > 0 && errorMsg) || otherwise;
