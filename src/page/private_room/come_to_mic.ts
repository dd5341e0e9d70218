import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { jumpUtil } from '#/components/open_person';
import { trackRequestJoinLive } from '#/control/track/track_room';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { MicRefusal, REAL_NAME_FIRST } from '#/features/room/mic/mic_refusals';
import { NOT_BILLED } from '#/features/room/parts/mic';
import { leaveRoomPages } from '#/features/room/room_pages';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { PrivateRoomState } from './private_room_state';

const TAKEN = '麦上已经有其他嘉宾，请退出直播间后重新申请上麦，上麦成功后开始计费！';

/** Brings the guest to the mic. If that fails, the guest leaves the room, and a toast tells why. */
export async function comeToMic(page: PrivateRoomState) {
  const { room, props } = page;
  const { roomId = '', liveId = '' } = room.roomInfo;
  const { user } = props.roomUser;
  const { hasPictures } = room.kind;
  const isHere = () => !page.closed && room.isRegistered;

  const isPermitted = await room.publishing.obtainPublishPermission(hasPictures);
  if (!isHere()) return;
  const devices = hasPictures ? '相机和麦克风' : '麦克风';
  if (!isPermitted) return leave(page, `未开启${devices}权限，无法成功上麦，请开启权限后再申请`, 10_000);
  if (!room.onLiveUsersController.getFreeSeats(user).length) return leave(page, TAKEN);
  void room.sending.sendJoinRoomCtrlMsg(props.sourceParam, props.jumpSource);

  const seat = await room.recovery.checkUserShouldRepublish(user.id);
  if (seat?.streamId) {
    // The app was closed while the guest was on the mic, and the seat is still there.
    const { streamId, seat: position = 0 } = seat;
    const how = { republish: true };
    if (isHere() && (await room.publishing.startSelfPublish(streamId, position, 'guest', hasPictures, how))) return;
    void roomAction.doEndLink(roomId, liveId, streamId);
    return isHere() ? leave(page, NOT_BILLED, 4000) : undefined;
  }

  if (!isHere()) return;
  const asked = await roomAction.doRequestJoinLive(roomId, liveId, true);
  if (!isHere()) return;
  if (asked.errorCode !== 0) return explain(page, asked);
  trackRequestJoinLive(room.roomInfo, props.jumpSource ?? '', !props.beInvitedByHost);
  const isOnMic = await room.mic.handleAudienceJoinLiveToGuest({ askedAt: props.requestTime });
  if (!isOnMic && isHere()) await leave(page);
}

async function leave(page: PrivateRoomState, why?: string, duration = 3000) {
  await page.room.leaveSoon();
  if (why) showToastWidget(why, { duration });
  page.close();
}

type Refusal = Awaited<ReturnType<typeof roomAction.doRequestJoinLive>>;

/** The server doesn't let the user apply. */
async function explain(page: PrivateRoomState, { errorCode: code, errorMsg: message, isUnknown }: Refusal) {
  Logger.warning(`request join private live failed with code: ${code}, error msg: ${message}`);
  const say = () => showToastWidget(message, { duration: 3000 });
  if (code === MicRefusal.noPhone || code === MicRefusal.noRealName) {
    await page.room.leaveSoon();
    leaveRoomPages();
    if (code === MicRefusal.noPhone) return withPhone('room_apply', say);
    showToastWidget(REAL_NAME_FIRST, { duration: 10_000 });
    return jumpUtil.jumpToAttestPage();
  }
  say();
  const isTaken = !isUnknown && code !== MicRefusal.noMoney;
  await leave(page, isTaken ? TAKEN : undefined);
}
