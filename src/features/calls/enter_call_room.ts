import { companyAction } from '#/api/company_action';
import { repeated, toastFailure } from '#/api/request';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { isMap } from '#/base/record';
import { trackRoomCompanyStartCallResp } from '#/control/track/track_calls';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { recordOfNew } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { videoConfigs } from '#/features/room/stream/video_size';
import { Dadavav } from '#/model/dadavav';
import { CompanyUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { streamEngine } from '#/platform/stream/engine';
import { showToastWidget } from '#/utils/toast/toast_util';

type Start = Parameters<typeof companyAction.doStartCompanyCall>;

interface Entry {
  /** False once the call is over. Checked after every wait. */
  isWanted?: () => boolean;
  /** Leaves her present room, once the new one is open. */
  leave?: () => Promise<unknown>;
}

/** On the woman's phone: opens the room of the call and enters it. If that fails a toast tells why. */
export async function openCompanyRoom(
  uid: number,
  source: Start[1],
  { isWanted = () => true, leave, ...options }: Start[2] & Entry = {},
): Promise<boolean> {
  const rest = wakeDevices();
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
  const opened = answer?.read(({ room, company_user: partner }) => {
    if (!isMap(room)) return;
    const controller = RoomController.joinRoomWithRoomInfoJson({ ...room, game_type: room.game_type || 'company' });
    return { controller, partner: CompanyUser.fromJson(partner) };
  });
  if (!opened) {
    rest();
    track();
    if (isWanted()) showToastWidget(answer?.errorMsg || '开启视频通话失败，请稍后重试');
    return false;
  }
  const { controller, partner } = opened;
  controller.atClose(rest); // she may hang up before its streams are there
  if (isWanted()) await leave?.();
  const isIn = isWanted() && (await enter(controller, partner, controller.roomInfo.hostStreamId ?? ''));
  if (!isIn) rest();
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

/** On the man's phone: enters `room` and publishes `streamId` there. If that fails a toast tells why. */
export async function joinCompanyRoom(
  room: RoomInfo,
  streamId: string,
  { isWanted = () => true }: Pick<Entry, 'isWanted'> = {},
) {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return false;
  const { roomId = '', liveId = '', creatorId } = room;
  const [joining, first] = await Promise.all([
    companyAction.doJoinCompanyCall(liveId),
    roomAction.doGetRoomBasicInfo(roomId, liveId),
  ]);
  if (!joining) return false;
  // Without an answer he goes on: the room's heartbeat tells if the call is over.
  if (joining.errorCode !== 0 && !joining.isUnknown) {
    if (isWanted()) toastFailure(joining);
    return false;
  }
  const about = first.errorCode === ROOM_IS_GONE ? await recordOfNew(room) : first;
  const told = about.read((data) => RoomInfo.fromJson(data));
  if (!about.isUnknown && !(told?.kind.isCall && told.creatorId === creatorId)) {
    // The room must be a call with the same woman.
    void roomAction.doLeaveRoom(roomId, liveId, 0, told?.creatorId ?? creatorId, 0, 0, 0);
    showToastWidget('视频通话连接失败，请重新发起视频通话');
    return false;
  }
  const partner = CompanyUser.fromJson({ ...me.toJson(), stream_id: streamId });
  const controller = new RoomController(room, 'guest', { jumpSource: 'live_room', entry: {} });
  return isWanted() && enter(controller, partner, streamId);
}

/** The page finds the room's controller by the room's id. */
async function enter(room: RoomController, companyUser: CompanyUser, publishStreamId: string): Promise<boolean> {
  const { roomId } = room.roomInfo;
  registry.delete(RoomController, roomId);
  registry.put(room, roomId);
  room.publishing.agree(); // the call was his yes
  const isIn = await jumpToRoom(room.roomInfo, 'live_room', { companyUser, publishStreamId });
  if (!isIn && registry.find(RoomController, roomId) === room) registry.delete(RoomController, roomId);
  return isIn;
}
