import { vi } from 'vitest';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { RoomAgent } from './room_agent';
import { type LeaveRoomOptions, type RegisterRoomControllerResult, RoomController } from './room_controller';

/** A room for tests, without server, streams and messages. Each call of `joinRoom` begins a moment after the last. */
export class TestRoom extends RoomController {
  static #now = 0;
  readonly actionAgent = { actionToken: '' };
  readonly #seats: LiveRoomOnLiveUser[] = [];

  constructor(about: Partial<RoomInfo>) {
    super(new RoomInfo({ roomType: 'LIVE', liveId: `${about.roomId}01`, ...about }), 'audience');
  }

  joinRoom = vi.fn(async (): Promise<RegisterRoomControllerResult> => {
    this.joinRoomTimestamp = ++TestRoom.#now;
    return { errorCode: 0, errorMsg: '' };
  });

  leaveRoom = vi.fn(async (_options?: LeaveRoomOptions) => {
    RoomAgent.unregisterRoomController(this);
    return true;
  });

  sit(uid: number) {
    this.#seats.push(new LiveRoomOnLiveUser(undefined, new UserInfo({ id: uid }), this.roomInfo, `stream of ${uid}`));
  }

  checkUserOnLive = (uid: number) => this.#seats.find(({ publisher }) => publisher?.id === uid);
  checkUserInRoom = (uid: number) => !!this.checkUserOnLive(uid);
}
