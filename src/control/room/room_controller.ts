import { Controller } from '#/base/controller';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';

/** 0 is success. */
export interface RegisterRoomControllerResult {
  errorCode: number;
  errorMsg: string;
}

export interface LeaveRoomOptions {
  /** The page ends too. */
  inDispose?: boolean;
  /** Whether its host closes the room by leaving it. */
  needCloseRoom?: boolean;
}

/** An open room. It stands in the registry by its room id, and in `RoomAgent` while the user is in the room. */
export abstract class RoomController extends Controller {
  /** When joining began, in milliseconds; -1 before. */
  joinRoomTimestamp = -1;
  /** Holds the token that the server gave to whoever is in the room. */
  abstract readonly actionAgent: { readonly actionToken: string };

  constructor(
    public roomInfo: RoomInfo,
    public role: RoomUserRole,
  ) {
    super();
  }

  /** `skipJoin`: the server has let the user in already. */
  abstract joinRoom(role: RoomUserRole, actionToken: string, skipJoin: boolean): Promise<RegisterRoomControllerResult>;

  /**
   * Undoes what joining has reached so far and takes the room out of `RoomAgent`. Where joining runs on meanwhile, it is
   * called once more afterwards. It leaves alone what belongs to another controller that has the room by now.
   */
  abstract leaveRoom(options?: LeaveRoomOptions): Promise<boolean>;

  /** The seat of somebody on the mic. */
  abstract checkUserOnLive(uid: number): LiveRoomOnLiveUser | undefined;
  abstract checkUserInRoom(uid: number): boolean;
}
