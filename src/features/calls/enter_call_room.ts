import { type CallOptions, companyAction } from '#/api/company_action';
import { repeated } from '#/api/request';
import { registry } from '#/base/controller';
import { isMap } from '#/base/record';
import { trackRoomCompanyStartCallResp } from '#/control/track/track_calls';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { videoConfigs } from '#/features/room/stream/video_size';
import { Dadavav } from '#/model/dadavav';
import { CompanyUser } from '#/model/listed_users';
import type { RoomInfo } from '#/model/room';
import { streamEngine } from '#/platform/stream/engine';
import { showToastWidget } from '#/utils/toast/toast_util';

interface Entry {
  /** False once the call is over. Checked after every wait. */
  isWanted?: () => boolean;
  /** Leaves the current room, once the new one is open. */
  leave?: () => Promise<unknown>;
}

/**
 * On the woman's phone: opens the room of the call and enters it. If that fails a toast tells why. `source`: "IM" for a call
 * from a chat, "LIVE" for a date from a live room.
 */
export async function openCompanyRoom(
  uid: number,
  source: string,
  { isWanted = () => true, leave, ...options }: CallOptions & Entry = {},
): Promise<boolean> {
  const turnOffDevices = wakeDevices();
  const answer = await repeated(() => companyAction.doStartCompanyCall(uid, source, options));
  const track = ({ roomId = '', liveId = '', creatorId }: Partial<RoomInfo> = {}) =>
    trackRoomCompanyStartCallResp({
      action_user_id: Dadavav.instance.currentLogonUser?.id,
      company_user_id: uid,
      room_id: roomId,
      live_id: liveId,
      owner_id: creatorId ?? 0,
      company_record_id: options.companyRecordId ?? '',
      resp_code: answer?.errorCode ?? -1,
      source,
    });
  const opened = answer?.read(({ room, company_user: user }) => {
    if (!isMap(room)) return;
    const controller = RoomController.joinRoomWithRoomInfoJson({ ...room, game_type: room.game_type || 'company' });
    return { controller, partner: CompanyUser.fromJson(user) };
  });
  if (!opened) {
    turnOffDevices();
    track();
    if (isWanted()) showToastWidget(answer?.errorMsg || '开启视频通话失败，请稍后重试');
    return false;
  }
  const { controller, partner } = opened;
  controller.atClose(turnOffDevices);
  if (isWanted()) await leave?.();
  const isIn = isWanted() && (await enter(controller, partner, controller.roomInfo.hostStreamId ?? ''));
  if (!isIn) turnOffDevices();
  track(controller.roomInfo);
  return isIn;
}

/**
 * Opens camera and microphone while the server creates the room. The result turns them off again, unless another room uses
 * them by then.
 */
function wakeDevices(): () => void {
  if (RoomAgent.hasLogonAnyZegoRoom || Dadavav.instance.isAway) return () => {};
  const { publisher } = streamEngine;
  publisher.setVideoConfig(videoConfigs.call());
  void publisher.enableCamera(true);
  void publisher.enableMic(true);
  return () => {
    if (RoomAgent.hasLogonAnyZegoRoom) return;
    void publisher.enableCamera(false);
    void publisher.enableMic(false);
    publisher.stopPreview();
  };
}

/** On the man's phone: enters `room` and publishes `streamId` there. */
export async function joinCompanyRoom(room: RoomInfo, streamId: string, isWanted = () => true): Promise<boolean> {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return false;
  await companyAction.doJoinCompanyCall(room.liveId ?? ''); // if the call is over, the room's heartbeat tells
  const partner = CompanyUser.fromJson({ ...me.toJson(), stream_id: streamId });
  const controller = new RoomController(room, 'guest', { jumpSource: 'live_room', entry: {} });
  return isWanted() && enter(controller, partner, streamId);
}

async function enter(room: RoomController, companyUser: CompanyUser, publishStreamId: string): Promise<boolean> {
  const { roomId } = room.roomInfo;
  registry.delete(RoomController, roomId);
  registry.put(room, roomId);
  const isIn = await jumpToRoom(room.roomInfo, 'live_room', { companyUser, publishStreamId });
  if (!isIn && registry.find(RoomController, roomId) === room) registry.delete(RoomController, roomId);
  return isIn;
}
