import { sources } from '#/api/fetcher';
import { type Controller, registry, type Type } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Inbox } from '#/control/message/inbox';
import { isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { Listeners } from './listeners';
import type { RegisterRoomControllerResult, RoomController } from './room_controller';

interface CurrentUserLiveStatusChangedListener {
  onCurrentUserJoinLive?(): void;
  onCurrentUserOffLive?(): void;
}

const registered = new Map<string, RoomController>();
const joined = new Map<string, RoomController>();

/** The rooms that are open: one, or two for a moment while the user swipes from one to the next. */
export const RoomAgent = {
  /** By room id: from the moment at which joining begins until the room is left. Events of streams go by it. */
  registeredRoomControllerMap: registered as ReadonlyMap<string, RoomController>,
  /** Those that have been joined. Messages go by it. */
  joinedRoomControllerMap: joined as ReadonlyMap<string, RoomController>,
  /** The app is in the streaming room of one of them. */
  hasLogonAnyZegoRoom: false,

  /** Joins a room. One that can't be joined stays registered until it is left. */
  async registerRoomController(
    controller: RoomController,
    actionToken = '',
    skipJoin = false,
  ): Promise<RegisterRoomControllerResult> {
    const { roomId, liveId } = controller.roomInfo;
    if (!roomId) return { errorCode: -1, errorMsg: '传入直播间参数异常' };
    if (registered.has(roomId)) {
      Logger.info(`reentry register room roomId: ${roomId}, live id: ${liveId}`);
      return { errorCode: -1, errorMsg: '重复加入同一个直播间' };
    }
    registered.set(roomId, controller);
    Logger.info(`register room controller: ${roomId}`);

    const result = await join(controller, actionToken, skipJoin);
    if (result.errorCode !== 0 || !RoomAgent.isRegistered(controller)) return result;
    joined.set(roomId, controller);
    Logger.info(`joined room controller: ${roomId}`);
    return result;
  },

  unregisterRoomController(controller: RoomController) {
    for (const rooms of [joined, registered])
      for (const [roomId, other] of rooms) if (other === controller) rooms.delete(roomId);
    Logger.info(`remove room controller: ${controller.roomInfo.roomId}`);
  },

  /** Tells whether there was a room to leave, joined or about to be. */
  async leaveAllRoom({ deleteRoomController = false } = {}): Promise<boolean> {
    const rooms = [...registered];
    for (const [roomId, controller] of rooms) {
      if (RoomAgent.isRegistered(controller)) await leave(controller);
      if (deleteRoomController) registry.delete(controller.constructor as Type<RoomController>, roomId);
    }
    return rooms.length > 0;
  },

  /** The room that the user entered last and is still in. */
  getLatestJoinRoom: () => latestOf(joined),
  getLatestRegisterRoom: () => latestOf(registered),

  /** Whether it is still this controller that has its room. */
  isRegistered: (controller: Controller) => [...registered.values()].some((other) => other === controller),
  checkRoomRegistered: (roomId: string) => registered.has(roomId),
  checkUserInRoom: (roomId: string) => joined.get(roomId),

  /**
   * The seat of a user who is on the mic in a room that the logged-in user has joined. The logged-in user's own seat counts also
   * while the connection is lost.
   */
  checkUserOnLiveInRoom(uid: number | undefined): LiveRoomOnLiveUser | undefined {
    if (!uid) return;
    for (const controller of joined.values()) {
      const seat = isMe(uid) ? controller.mic.ownSeat : controller.checkUserOnLive(uid);
      if (seat) return seat;
    }
  },

  /** Listeners that are called when the logged-in user comes to a mic or leaves it. */
  ownMic: new Listeners<CurrentUserLiveStatusChangedListener>(),
};

async function join(
  controller: RoomController,
  actionToken: string,
  skipJoin: boolean,
): Promise<RegisterRoomControllerResult> {
  try {
    return await controller.joinRoom(controller.role, actionToken, skipJoin);
  } catch (error) {
    Logger.error(`join room ${controller.roomInfo.roomId} failed with ${error}`);
    return { errorCode: -1, errorMsg: '网络异常' };
  }
}

/** Unregisters the room even if the server is slow or leaving fails: the next room can be entered at once. */
async function leave(controller: RoomController) {
  await controller.leaveSoon();
  RoomAgent.unregisterRoomController(controller);
}

/** The room whose joining began last; of two that began together, the first. */
function latestOf(rooms: ReadonlyMap<string, RoomController>): RoomController | undefined {
  let latest: RoomController | undefined;
  for (const controller of rooms.values())
    if (!latest || controller.joinRoomTimestamp > latest.joinRoomTimestamp) latest = controller;
  return latest;
}

// What requests and messages need to know of rooms.
sources.latestRoom = () => RoomAgent.getLatestJoinRoom()?.roomInfo;
sources.isInLatestRoom = (uid) => RoomAgent.getLatestJoinRoom()?.checkUserInRoom(uid) ?? false;
Inbox.slots.isInRoom = (roomId) => RoomAgent.getLatestJoinRoom()?.roomInfo.roomId === roomId;
