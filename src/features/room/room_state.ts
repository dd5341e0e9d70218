import { Controller } from '#/base/controller';
import { Obs, StepQueue } from '#/base/observable';
import { Dadavav, isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import type { RoomKind } from '#/model/room_kind';
import { RoomScene } from '#/model/room_scene';
import type { RoomUserRole } from '#/model/room_user';
import type { UserInfo } from '#/model/user';
import type { RoomHostInviteListController } from './people/host_invite_lists';
import type { RoomNewRequestJoinLiveUsersController } from './people/new_request_join_live_users';
import type { RoomOnLiveUsersController } from './people/on_live_users';
import type { RoomOnlineUsersController } from './people/online_users';
import type { RoomRequestJoinLiveUsersController } from './people/request_join_live_users';
import type { RoomActionAgent } from './room_action_agent';
import { RoomAgent } from './room_agent';
import type { LeaveRoomOptions } from './room_controller';
import type { RoomMessageAgent } from './room_message_agent';
import type { RoomMessageController } from './room_message_controller';
import type { RoomStreamAgent } from './stream/room_stream_agent';

/** What an open room is and has. Its agents and other controllers read the room's record here: there is no second. */
export abstract class RoomState extends Controller {
  /** To the streams, the server and the messages of the room. */
  abstract readonly streamAgent: RoomStreamAgent;
  abstract readonly actionAgent: RoomActionAgent;
  abstract readonly messageAgent: RoomMessageAgent;
  /** What is written there. */
  abstract readonly messageController: RoomMessageController;
  /** Who is on the mic, and who is there at all. */
  abstract readonly onLiveUsersController: RoomOnLiveUsersController;
  abstract readonly onlineUsersController: RoomOnlineUsersController;
  /** Who wants to come to the mic: the host decides, or in rooms for chat and auctions the server keeps a queue. */
  abstract readonly requestJoinLiveUsersController: RoomRequestJoinLiveUsersController;
  abstract readonly newRequestJoinLiveUsersController: RoomNewRequestJoinLiveUsersController;
  /** Whom the host could ask to the mic. */
  abstract readonly roomHostInviteListController: RoomHostInviteListController;

  abstract leaveRoom(options?: LeaveRoomOptions): Promise<boolean>;

  /** When joining began, in milliseconds; -1 before. */
  joinRoomTimestamp = -1;
  /** Steps that must not overlap: logging into the streams and out of them, publishing, playing. */
  readonly stepQueue = new StepQueue();
  /** How often followers can still be notified today when the user comes to the mic, and whether they will be. */
  pushTimes = 0;
  readonly hasSeletPushSwitch = new Obs(false);

  constructor(
    public roomInfo: RoomInfo,
    public role: RoomUserRole,
    /** How the user came here. */
    readonly jumpSource = '',
  ) {
    super();
  }

  /** False from the moment at which the user leaves. Asked after every wait. */
  get isRegistered(): boolean {
    return RoomAgent.isRegistered(this);
  }

  /** The room is the logged-in user's own. */
  get isOwner(): boolean {
    return isMe(this.roomInfo.creatorId);
  }

  /** What tells this kind of room from others. */
  get kind(): RoomKind {
    return this.roomInfo.kind;
  }

  get roomScene(): RoomScene {
    return this.roomInfo.showFlag?.roomScene ?? RoomScene.general;
  }

  /** A user's seat on the mic. */
  checkUserOnLive(uid: number | undefined): LiveRoomOnLiveUser | undefined {
    return this.onLiveUsersController.checkUserOnLive(uid);
  }
  getOnLiveUsers(): readonly LiveRoomOnLiveUser[] {
    return this.onLiveUsersController.getOnLiveUsers();
  }
  getOnLiveUsersCount() {
    return this.onLiveUsersController.getOnLiveUsersCount();
  }
  getOnLiveGuestCount() {
    return this.onLiveUsersController.getOnLiveGuestCount();
  }
  getOnLiveItemControllerByUserId(uid: number | undefined) {
    return this.onLiveUsersController.getOnLiveItemControllerByUserId(uid);
  }
  getSelfLiveItemController() {
    return this.getOnLiveItemControllerByUserId(Dadavav.instance.currentLogonUser?.id);
  }
  /** Those who were on the mic when the user came. */
  getInitOnLiveUsers() {
    return this.streamAgent.loginOnLiveUsers;
  }

  findOnlineUser(uid: number): UserInfo | undefined {
    return this.onlineUsersController.findOnlineUser(uid);
  }
  checkUserInRoom(uid: number): boolean {
    return !!this.findOnlineUser(uid);
  }
}
