import { afterEach, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { privateVipAction } from '#/api/private_vip_action';
import { ConfirmJoinLiveResponse } from '#/api/room/mic';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { permissionUtil } from '#/components/permission_util';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import type { Stream, StreamPublisher } from '#/platform/stream/types';
import * as toasts from '#/utils/toast/toast_util';
import * as prompts from './prompt';
import { RoomAgent } from './room_agent';
import { type LeaveRoomOptions, type RegisterRoomControllerResult, RoomController } from './room_controller';

let now = 0;

/** Nobody ends them where no page shows them, and each would go on asking the server: in the next tests, too. */
const rooms = new Set<RoomController>();
afterEach(() => {
  for (const room of rooms) room.end();
  rooms.clear();
});

/** A room for tests, without server, streams and messages. Each call of `joinRoom` begins a moment after the last. */
export function testRoom(about: Partial<RoomInfo>) {
  const room = new RoomController(
    new RoomInfo({ roomType: 'LIVE', liveId: `${about.roomId}01`, ...about }),
    'audience',
  );
  rooms.add(room);
  return Object.assign(room, {
    joinRoom: vi.fn(async (): Promise<RegisterRoomControllerResult> => {
      room.joinRoomTimestamp = ++now;
      return { errorCode: 0, errorMsg: '' };
    }),
    leaveRoom: vi.fn(async (_options?: LeaveRoomOptions) => {
      RoomAgent.unregisterRoomController(room);
      return true;
    }),
    sit(uid: number) {
      const publisher = new UserInfo({ id: uid });
      const [seat] = room.onLiveUsersController.onLiveItems;
      seat?.handleUserOnLive(new LiveRoomOnLiveUser(undefined, publisher, room.roomInfo, `stream of ${uid}`));
    },
  });
}

/** A room that the user is in, and would be on its mic, with no service behind it. There are those whose streams are given. */
export async function enteredRoom(
  about: Partial<RoomInfo> = {},
  streams: Stream[] = [],
  role: RoomUserRole = 'audience',
) {
  vi.spyOn(streamEngine.room, 'login').mockResolvedValue({ code: 0, streams });
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(ConnectionStatus.Connecting);
  const room = new RoomController(new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE', ...about }), role);
  rooms.add(room);
  vi.spyOn(room.messageAgent, 'whenJoined').mockResolvedValue(true);
  room.publishing.isWilling = true;
  await RoomAgent.registerRoomController(room, '', true);
  return room;
}

export const stream = (uid: number, pos: number, streamId = `stream of ${uid}`): Stream => ({
  userId: String(uid),
  userName: `U${uid}`,
  streamId,
  extraInfo: JSON.stringify({ pos }),
});

export type PublishStep = 'enableCamera' | 'createPreview' | 'startPreview' | 'enableMic' | 'start';

/** A phone for tests. It tells what of it is in use, and something may happen while a step of publishing is under way. */
export function testPhone() {
  const inUse = new Set<string>();
  const meanwhile: Partial<Record<PublishStep, () => unknown>> = {};
  const answers: Partial<Record<PublishStep, unknown[]>> = {};
  const { publisher, room } = streamEngine;
  const step = (name: PublishStep, uses: string, answer: unknown) =>
    vi.spyOn(publisher, name as 'enableMic').mockImplementation(async (on) => {
      await meanwhile[name]?.();
      const told = answers[name]?.shift() ?? answer;
      if (on === false) inUse.delete(uses);
      else if (told !== false && told !== -1) inUse.add(uses);
      return told as never;
    });
  const end = (name: keyof StreamPublisher, ...uses: string[]) =>
    vi.spyOn(publisher, name as 'stop').mockImplementation(() => {
      for (const use of uses) inUse.delete(use);
      if (!inUse.has('preview') && !inUse.has('stream')) inUse.clear();
    });
  step('enableCamera', 'camera', true);
  step('createPreview', 'texture', 5);
  step('startPreview', 'preview', true);
  step('enableMic', 'microphone', true);
  step('start', 'stream', true);
  end('stop', 'stream');
  end('stopPreview', 'preview');
  end('destroyPreview', 'preview', 'texture');
  vi.spyOn(publisher, 'updateExtraInfo').mockResolvedValue(true);
  vi.spyOn(room, 'logout').mockImplementation(async () => {
    inUse.clear();
    return true;
  });
  return { inUse, meanwhile, answers };
}

/** The services around a room for tests: the server knows who is on the mic, and all that the app says is noted. */
export function testServices() {
  const server = { isLinked: false, link: { streamId: 'mine', position: 2 } as Partial<ConfirmJoinLiveResponse> };
  const said: [kind: string, target: string, extra: Json][] = [];
  const toast: string[] = [];
  const ok = async () => new ApiResponse(0, undefined, {} as Json);
  vi.spyOn(roomAction, 'doConfirmJoinLive').mockImplementation(async () => {
    const link = new ConfirmJoinLiveResponse({ errorCode: 0, ...server.link });
    server.isLinked = link.errorCode === 0;
    return link;
  });
  vi.spyOn(roomAction, 'doEndLink').mockImplementation(async () => {
    server.isLinked = false;
    return ok();
  });
  vi.spyOn(roomAction, 'doLeaveRoom').mockImplementation(async () => {
    server.isLinked = false;
    return ok();
  });
  vi.spyOn(userAction, 'doCheckUserInGroup').mockImplementation(ok);
  vi.spyOn(privateVipAction, 'doCheckVipMatchmaker').mockImplementation(ok);
  vi.spyOn(roomAction, 'doRequestJoinLive').mockResolvedValue({ errorCode: 0, errorMsg: '' });
  vi.spyOn(roomAction, 'doPostMuteStatus').mockImplementation(ok);
  vi.spyOn(roomAction, 'getRoomRequestJoinLiveList').mockImplementation(ok);
  vi.spyOn(roomAction, 'doReportLiveStatusException').mockResolvedValue(null);
  vi.spyOn(activityAction, 'doCuteNewSign').mockResolvedValue(null);
  vi.spyOn(activityAction, 'doGetNewUserChargeGiftBagInfo').mockImplementation(ok);
  vi.spyOn(userAction, 'doQueryCanEval').mockImplementation(ok);
  vi.spyOn(payAdapter, 'renewWhenCalm').mockReturnValue();
  vi.spyOn(permissionUtil, 'checkPublishPermission').mockResolvedValue(true);
  vi.spyOn(permissionUtil, 'checkAudioPublishPermission').mockResolvedValue(true);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void toast.push(String(message)));
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, _room, content) => {
    const { ctrl, target, extra } = JSON.parse(JSON.parse(content.encode()).body ?? '{}');
    if (ctrl !== undefined) said.push([RoomMessageCtrlType[ctrl] ?? '', target, JSON.parse(extra)]);
    return { messageUId: `sent ${said.length}` } as ImMessage;
  });
  return { server, said, toast };
}

/** Whatever waits for a free moment comes at once. */
export const promptAtOnce = () =>
  vi.spyOn(prompts, 'prompt').mockImplementation((show) => {
    show();
    return () => {};
  });
