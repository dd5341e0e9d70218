import { roomAction } from '#/api/room_action';
import { trackJoinRoom } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { UserFlag } from '#/model/user_flag';
import { getIsNewUser } from '#/utils/prefs/login';
import { showToastWidget } from '#/utils/toast/toast_util';
import { isNewbieNow } from '../parts/mic';
import { RoomAgent } from '../room_agent';
import type { RoomPageState } from './room_page_state';

/** Enters the room of a page: first its streams, then everything that can wait. */
export async function joinRoom(page: RoomPageState) {
  const { room, props } = page;
  const { roomInfo, jumpSource = '', actionToken, skipJoinMorvaRoom } = props;
  const result = await RoomAgent.registerRoomController(room, actionToken, skipJoinMorvaRoom);
  trackJoinRoom(roomInfo, result, jumpSource, room.onlineUsersController.allOnlineUsers.length);
  if (page.closed) return;
  if (result.errorCode !== 0) {
    showToastWidget(`进入直播间失败：${result.errorMsg}`);
    await room.leaveRoom();
    return page.failed(result.errorMsg);
  }
  if (!room.isRegistered) return; // left again meanwhile
  const playing = room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  page.entered();

  await playing;
  page.settled();
  if (room.isRegistered) await page.takePart();
}

/** Starts the host's stream. Others return to a seat that they still have, and are announced. */
export async function takePart(page: RoomPageState) {
  const { room, props } = page;
  if (props.roomUser.role === 'host') {
    if (await room.publishing.startSelfPublish(room.roomInfo.hostStreamId ?? '', 0, 'host', room.kind.hasPictures))
      return;
    await room.leaveRoom();
    return page.close();
  }
  await room.mic.whileComing(() => returnToMic(page));
  await announce(page);
  if (props.beInvitedByHost && room.isRegistered) void room.micCard.acceptInvitation();
}

/** A guest who enters the room again may still have a seat. Takes it, or gives it up. */
async function returnToMic({ room, props: { roomUser } }: RoomPageState) {
  const { roomId = '', liveId = '' } = room.roomInfo;
  const seat = await room.recovery.checkUserShouldRepublish(roomUser.user.id);
  if (!seat || !room.isRegistered) return;
  const { streamId = '', seat: position = 0, endTime: freeTicketEndTime } = seat;
  if (!room.applying.checkUserCanJoinLiveDirectly(roomUser.user)) {
    showToastWidget('很抱歉，麦上已有其他嘉宾，请重新申请上麦');
  } else if (streamId) {
    const how = { republish: true, freeTicketEndTime, isNewbie: await isNewbieNow() };
    if (await room.publishing.startSelfPublish(streamId, position, 'guest', room.kind.hasPictures, how)) return;
  }
  void roomAction.doEndLink(roomId, liveId, streamId);
}

/** Tells the others in the room that the user has come. Administrators stay unnoticed. */
export async function announce({ room, props: { sourceParam, jumpSource } }: RoomPageState) {
  if (Dadavav.instance.isAdminUser()) return;
  const { userFlag = 0 } = Dadavav.instance.currentLogonUser ?? {};
  await room.sending.sendJoinRoomCtrlMsg(sourceParam, jumpSource, {
    isNewbie: getIsNewUser() && !!(userFlag & UserFlag.newUser),
  });
}
