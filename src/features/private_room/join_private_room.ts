/*
 * Brings an accepted guest into a private room, starting from the host's answer or from a direct
 * call. An answer is matched with the user's own requests, confirmed if needed and handed to
 * `joinPrivateRoom`, which admits one join at a time through `isJoining`. `openPrivateRoom` then
 * leaves other rooms, asks the server, registers the controller and opens the page. Any room left
 * on the way isn't restored if the server refuses.
 */
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { int, record, text } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { checkBeforeJumpToRoom, reasonOf, refuse } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { closeRoomPages, openRoomPage, type RoomArgs } from '#/features/room/room_pages';
import { endWithPage } from '#/features/room/unentered';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { forSameUser } from '#/utils/same_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

interface PrivateJoin {
  /** Its details are loaded first if it doesn't name its host. */
  room: RoomInfo;
  jumpSource: string;
  /** When the user asked or was invited, in milliseconds. */
  requestTime: number;
  sourceParam?: string;
  actionToken?: string;
}

/**
 * Shared by all callers in the app. Calls that come while it is set are dropped, not queued.
 */
let isJoining = false;

/** Takes an accepted guest into a private room. One join runs at a time. Gives whether the page has opened. */
export async function joinPrivateRoom(join: PrivateJoin): Promise<boolean> {
  const { room, jumpSource, requestTime, sourceParam, actionToken } = join;
  const { roomId, liveId } = room;
  Logger.info(`join private room ${roomId}, live id: ${liveId}, jump source: ${jumpSource}, asked at ${requestTime}`);
  if (isJoining) {
    Logger.info('wait current join action complete, skip this join action.');
    return false;
  }
  isJoining = true;
  try {
    // A room with a known host counts as fresh. One built from ids alone does not.
    if (!(await checkBeforeJumpToRoom(room, { isFresh: room.creatorId > 0 }))) return false;
    // The `await` matters: without it `finally` would clear `isJoining` while the join still runs,
    // and a rejection would miss the `catch`.
    return await openPrivateRoom(room, 'audience', jumpSource, actionToken, {
      be_invited_by_host: true,
      jump_source: jumpSource,
      request_time: requestTime,
      ...(sourceParam && { source_param: sourceParam }),
      ...(actionToken && { action_token: actionToken }),
    });
  } catch (error) {
    Logger.error(`join private room id: ${roomId}, live id: ${liveId} failed with ${error}`);
    return false;
  } finally {
    // Runs after early returns and errors too; otherwise one failed join would block all later
    // ones.
    isJoining = false;
  }
}

/** Has the server let the user in, and then opens the page. */
export async function openPrivateRoom(
  room: RoomInfo,
  role: RoomUserRole,
  jumpSource: string,
  actionToken?: string,
  more: Partial<RoomArgs> = {},
): Promise<boolean> {
  const { roomId, liveId } = room;
  // Without both ids the server can't be asked, and the user stays in the present room.
  if (!roomId || !liveId) return false;
  // Leaving comes first, so the join is sent only once the other rooms have been left.
  const enter = async () => {
    await RoomAgent.leaveAllRoom();
    return roomAction.doJoin(roomId, liveId, jumpSource, { actionToken });
  };
  const answer = await ShowProgressHud.during(forSameUser(enter()));
  const me = Dadavav.instance.currentLogonUser;
  // Ends without a message, unlike a refusal by the server below.
  if (!answer || !me) return false;
  const controller = RoomController.joinRoomWithResponse(answer, jumpSource);
  if (!controller) {
    // The former room was left in `enter`, so its pages have nothing behind them any more.
    closeRoomPages();
    return refuse(`进入直播间失败：${reasonOf(answer, '网络请求出错')}`);
  }
  // Must come before the `put`, or it would remove the new controller.
  registry.delete(RoomController, roomId); // of a former visit
  registry.put(controller, roomId);
  if (more.be_invited_by_host) controller.publishing.agree();
  privateRoomRequests.settle(roomId);
  // `more` can replace the room or the user, but not `skip_join_morva_room`, which comes last: the
  // user has already joined above.
  const args = { room_info: controller.roomInfo, room_user: { user: me, role }, ...more, skip_join_morva_room: true };
  // Not awaited, so the result is true while the page is still open, and `isJoining` is free
  // again.
  void endWithPage(controller, openRoomPage(args));
  return true;
}

/** The answer of a host's app to a guest's request for the mic. */
class HostAnswer extends record({
  roomId: text(''),
  liveId: text(''),
  /** 0 refused, 1 accepted, 2 received: the host has still to decide. */
  responseCode: int(0),
  jumpSource: text(''),
  requestTime: int(-1),
  /** 1: the guest comes from the live room that was turned into this one. */
  convertPrivate: int(0),
  inviteSource: text(''),
}) {}

/** Ignores answers to requests that this user hasn't sent. */
export async function handleResponseJoinPrivateMsgReceived({ ctrlType, extra = '', rcMsg }: PrivateMessageCtrl) {
  if (ctrlType !== PrivateMessageCtrlType.responseJoinPrivateRoom) return;
  Logger.info(`receive join private live room response msg from ${rcMsg.senderUserId}, with extra: ${extra}`);
  if (Dadavav.instance.isAdminUser()) return Logger.info('admin user skip response to join private room ctrl msg');
  const answer = readAnswer(extra);
  if (!answer) return;
  const { roomId, liveId, responseCode, convertPrivate, requestTime, inviteSource: sourceParam } = answer;
  // Room and sender must both match a request; an answer for the right room from another user is
  // dropped.
  if (!privateRoomRequests.has(roomId, Number(rcMsg.senderUserId)))
    return Logger.warning('nobody was asked for what is answered');

  // Returns before `settle`, so the request stays open for the later answer with 0 or 1.
  if (responseCode === 2) return showToastWidget('红娘/月老已收到你的上麦申请，请等待TA同意');
  // Unknown codes leave the request open as well.
  if (responseCode !== 0 && responseCode !== 1) return;
  // Read before the request is settled, as it decides below whether the user is asked once more.
  const isWaiting = privateRoomRequests.isWaiting(roomId);
  privateRoomRequests.settle(roomId);
  if (responseCode === 0) return showToastWidget('红娘/月老已拒绝你的上麦申请');
  const question = { title: '红娘/月老已同意你的上麦申请，现在上麦吗？', confirmText: '上麦' };
  // A user who is still waiting goes straight in; another one has to confirm first.
  if (!isWaiting && !(await showConfirmDialog(question))) return;
  const jumpSource = convertPrivate === 1 ? 'turn_private' : answer.jumpSource;
  // The room carries only its two ids, so its details are loaded during the join.
  void joinPrivateRoom({ room: new RoomInfo({ roomId, liveId }), jumpSource, requestTime, sourceParam });
}

/**
 * Gives undefined if the text can't be decoded. An empty `extra` isn't valid JSON, so it is logged
 * and ends here too.
 */
function readAnswer(extra: string): HostAnswer | undefined {
  try {
    return HostAnswer.fromJson(JSON.parse(extra));
  } catch (error) {
    Logger.error(`decode responseJoinPrivateRoom extra failed with ${error}`);
  }
}
