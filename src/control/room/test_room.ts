import { vi } from 'vitest';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import type { Stream } from '#/platform/stream/types';
import { RoomAgent } from './room_agent';
import { type LeaveRoomOptions, type RegisterRoomControllerResult, RoomController } from './room_controller';

let now = 0;

/** A room for tests, without server, streams and messages. Each call of `joinRoom` begins a moment after the last. */
export function testRoom(about: Partial<RoomInfo>) {
  const room = new RoomController(
    new RoomInfo({ roomType: 'LIVE', liveId: `${about.roomId}01`, ...about }),
    'audience',
  );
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

/** A room that the user is in, with no service behind it. On the mic are those whose streams are given. */
export async function enteredRoom(about: Partial<RoomInfo> = {}, streams: Stream[] = []) {
  vi.spyOn(streamEngine.room, 'login').mockResolvedValue({ code: 0, streams });
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(ConnectionStatus.Connecting);
  const room = new RoomController(new RoomInfo({ roomId: 'r1', liveId: 'l1', roomType: 'LIVE', ...about }), 'audience');
  await RoomAgent.registerRoomController(room, '', true);
  return room;
}

export const stream = (uid: number, pos: number, streamId = `stream of ${uid}`): Stream => ({
  userId: String(uid),
  userName: `U${uid}`,
  streamId,
  extraInfo: JSON.stringify({ pos }),
});
