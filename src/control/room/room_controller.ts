import type { ApiResponse } from '#/api/api_common';
import { StreamFailure } from '#/api/room/live_state';
import { roomAction } from '#/api/room_action';
import { RoomSendMessageController } from '#/control/message/room_send_message_controller';
import { isMap, type Json } from '#/model/record';
import { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { trackLeaveRoom } from '#/utils/track/track_room';
import './callbacks';
import { RoomCommands } from './controller/commands';
import { RoomHostInviteListController } from './people/host_invite_lists';
import { RoomNewRequestJoinLiveUsersController } from './people/new_request_join_live_users';
import { RoomOnLiveUsersController } from './people/on_live_users';
import { RoomOnlineUsersController } from './people/online_users';
import { RoomRequestJoinLiveUsersController } from './people/request_join_live_users';
import { RoomActionAgent } from './room_action_agent';
import { RoomAgent } from './room_agent';
import { RoomConfigController } from './room_config_controller';
import { RoomMessageAgent } from './room_message_agent';
import { RoomMessageController } from './room_message_controller';
import { RoomStreamAgent } from './stream/room_stream_agent';
import { wearDecorations } from './wear_decorations';
import { addWelcomeMsg } from './welcome';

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
  /** 1: the house has found something wrong with the broadcast. */
  forceCloseByCheck?: number;
  /** What the others learn of the closing. */
  hostCloseRoomExtraMap?: Json;
}

interface RoomOptions {
  jumpSource?: string;
  /** The answer with which the server has let the user in already. */
  entry?: Json;
}

const JOINED: RegisterRoomControllerResult = { errorCode: 0, errorMsg: '' };
/** Leavings under way, by room: whoever comes back waits for his own leaving. */
const leavings = new Map<string | undefined, Promise<unknown>>();

/**
 * An open room. It stands in the registry by its room id, and in `RoomAgent` while the user is in the room.
 *
 * To the rest of the app it is one object. It is told in layers, a concern a file, each built on those before:
 *
 *   features        what messages ask of features that open with the room
 *   state           what a room is and has
 *   information     its record, its scene, who is there
 *   sending         what the user tells the others
 *   profiles        who people are by now, the user among them
 *   publishing      the own stream and its camera
 *   evaluation      whether a guest may say how the host was
 *   leaving         off the mic
 *   joining         the way there
 *   muting          silence on it
 *   timers          hints and offers
 *   private_guest   whoever leaves the mic of a private room leaves the room
 *   invitations     to the mic
 *   ended           the way out for those who listen, and for all when the host has closed
 *   closing         by the host
 *   moderation      taking people off the mic, throwing them out, silencing them
 *   recovery        broken streams, lost connections, a host who is gone for a moment
 *   commands        what the server tells by way of the streams
 *
 * Here are entering and leaving. What other kinds of rooms do differently, they override.
 */
export class RoomController extends RoomCommands {
  readonly streamAgent = new RoomStreamAgent(this);
  readonly actionAgent = new RoomActionAgent(this);
  readonly messageAgent = new RoomMessageAgent(this);
  readonly messageController = this.own(new RoomMessageController(this));
  readonly sendMessageController = this.own(
    new RoomSendMessageController(this.roomInfo, (text) => this.sendChatRoomTextMessage(text)),
  );
  readonly onLiveUsersController = this.own(new RoomOnLiveUsersController(this));
  readonly onlineUsersController = this.own(new RoomOnlineUsersController(this));
  readonly requestJoinLiveUsersController = this.own(new RoomRequestJoinLiveUsersController(this));
  readonly newRequestJoinLiveUsersController = this.own(new RoomNewRequestJoinLiveUsersController(this));
  readonly roomHostInviteListController = this.own(new RoomHostInviteListController(this));
  readonly configController = this.own(new RoomConfigController(this));

  /** It has begun to take the user's place in the room. */
  #isEntering = false;

  constructor(roomInfo: RoomInfo, role: RoomUserRole, { jumpSource, entry }: RoomOptions = {}) {
    super(roomInfo, role, jumpSource);
    if (entry) this.actionAgent.enter(entry);
  }

  /** The room that the server has let the user into. */
  static joinRoomWithResponse(answer: ApiResponse, jumpSource?: string): RoomController | undefined {
    return answer.read((entry) => {
      const room = RoomInfo.fromJson(entry);
      return new RoomController(room, isMine(room.creatorId) ? 'host' : 'audience', { jumpSource, entry });
    });
  }

  /** The room that the server has made for the user. */
  static createRoomWithResponse(answer: ApiResponse, jumpSource?: string): RoomController | undefined {
    return answer.read(({ room: entry }) => {
      if (!isMap(entry)) return;
      const room = RoomInfo.fromJson(entry);
      return new RoomController(room, isMine(room.creator?.id) ? 'host' : 'audience', { jumpSource, entry });
    });
  }

  static joinRoomWithRoomInfoJson(entry: Json): RoomController {
    return new RoomController(RoomInfo.fromJson(entry), 'host', { jumpSource: 'live_room', entry });
  }

  /** `skipJoin`: the server has let the user in already. */
  async joinRoom(role: RoomUserRole, actionToken = '', skipJoin = false): Promise<RegisterRoomControllerResult> {
    this.joinRoomTimestamp = Date.now();
    await leavings.get(this.roomInfo.roomId);
    this.#isEntering = true;
    if (this.isOwner) await wearDecorations();
    if (!this.isRegistered) return JOINED;
    if (!skipJoin) {
      const entered = await this.actionAgent.joinRoom(actionToken);
      if (entered.errorCode !== 0 || !this.isRegistered) return entered;
    }

    // Not before: nobody whom the server refuses is ever among those who watch.
    const { errorCode, errorMsg = '' } = await this.stepQueue.add(() => this.streamAgent.loginZegoLiveRoom(role));
    if (!this.isRegistered || errorCode === 0) {
      if (this.isRegistered) {
        await this.messageAgent.joinRCRoom();
        void addWelcomeMsg(this);
        this.after(0, () => this.#furnish()); // first the streams
      }
      return { errorCode, errorMsg: '' };
    }
    void roomAction.doReportLiveStatusException(StreamFailure.joining, this.roomInfo.liveId ?? '', { errorCode });
    return { errorCode, errorMsg };
  }

  #furnish() {
    void this.messageController.checkShowHeavenlyRedPacket();
    if (!this.roomInfo.isCompanyRoom) void this.configController.loadRoomWidgetsData();
  }

  /**
   * Undoes what joining has reached so far and takes the room out of `RoomAgent`. Where joining runs on meanwhile, it is
   * called once more afterwards. It leaves alone what belongs to another controller that has the room by now.
   */
  async leaveRoom(options: LeaveRoomOptions = {}): Promise<boolean> {
    const { roomId } = this.roomInfo;
    const wasRegistered = this.isRegistered;
    this.stopSelfPublish();
    RoomAgent.unregisterRoomController(this);
    const leaving = Promise.all([leavings.get(roomId), this.#leave(options)]);
    leavings.set(roomId, leaving);
    await leaving;
    if (leavings.get(roomId) === leaving) leavings.delete(roomId);
    return wasRegistered;
  }

  async #leave({ needCloseRoom = true, forceCloseByCheck, hostCloseRoomExtraMap }: LeaveRoomOptions) {
    await attempt(() => this.stepQueue.add(() => this.streamAgent.logoutZegoLiveRoom()));
    if (!this.#hasSuccessor) {
      void attempt(() => this.cancelJoinLive());
      if (this.actionAgent.joinTimestamp > 0) {
        const closes = needCloseRoom && this.role === 'host';
        const online = this.onlineUsersController.allOnlineUsers.length;
        trackLeaveRoom(this.roomInfo, this.jumpSource, online, this.actionAgent.stayInRoomDurationInSeconds);
        await attempt(() =>
          closes
            ? this.actionAgent.closeMorvaRoom(forceCloseByCheck)
            : this.actionAgent.leaveMorvaRoom(this.lastJoinLiveDuration),
        );
        await attempt(() =>
          closes ? this.sendCloseLiveRoomCtrlMsg(hostCloseRoomExtraMap) : this.sendLeaveRoomCtrlMsg(),
        );
      }
      this.messageAgent.quitRCRoom();
    }
    this.onLiveUsersController.clearAllOnLiveUsers();
  }

  /** The user has come back meanwhile: his place in the room belongs to the new controller. */
  get #hasSuccessor(): boolean {
    const other = RoomAgent.registeredRoomControllerMap.get(this.roomInfo.roomId ?? '');
    return !!other && other !== this && other.#isEntering;
  }
}

/** Whatever happens in one step of leaving, the next ones follow. */
async function attempt(step: () => unknown) {
  try {
    await step();
  } catch (error) {
    Logger.error(`leaveRoom failed with ${error}`);
  }
}

const isMine = (uid: number | undefined) => uid !== undefined && uid === Dadavav.instance.currentLogonUser?.id;
