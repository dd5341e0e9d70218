import { vi } from 'vitest';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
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
