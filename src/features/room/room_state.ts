import { Controller } from '#/base/controller';
import { Obs, StepQueue } from '#/base/observable';
import { Dadavav, isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import type { RoomKind } from '#/model/room_kind';
import { RoomScene } from '#/model/room_scene';
import type { RoomUserRole } from '#/model/room_user';
import type { UserInfo } from '#/model/user';
import type { RoomOnLiveUsersController } from './people/on_live_users';
import type { RoomOnlineUsersController } from './people/online_users';
import { RoomAgent } from './room_agent';
import type { RoomStreamAgent } from './stream/room_stream_agent';

/**
 * The record of an open room, and who is there. `RoomController` extends it, so that all this exists before its features
 * are made.
 */
export abstract class RoomState extends Controller {
  protected abstract readonly streamAgent: RoomStreamAgent;
  protected abstract readonly onLiveUsersController: RoomOnLiveUsersController;
  protected abstract readonly onlineUsersController: RoomOnlineUsersController;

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
