import { privateVipAction } from '#/api/private_vip_action';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { LiveRoomMsgJoinLive } from '#/model/live_room_msg';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { Json } from '#/model/record';
import { RoomInfo } from '#/model/room';
import { RoomScene, ShowFlag } from '#/model/room_scene';
import type { UserInfo } from '#/model/user';
import { UserVipModel } from '#/model/user_base';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { RoomState } from './state';

declare module '#/base/events' {
  interface AppEvents {
    /** The user's membership with the host of a private room is known, or another. */
    private_vip_status_changed: undefined;
  }
}

/** Levels of memberships with a host. */
const PRIVATE = 2;
const PUBLIC = 3;

/** Follows the room's record. */
export interface RoomInfoChangedListener {
  onRoomInfoUpdated(room: RoomInfo): void;
}

/** The room's record, its scene, and who is there. */
export abstract class RoomInformation extends RoomState {
  /** What the user's membership with the host gives him here; nothing while the server wasn't asked. */
  vipAccount?: UserVipModel;
  changeRoomSceneCount = 0;
  /** When the birthday scene began, in milliseconds; once it is over, how long it was. */
  birthdaySceneTimestamp = -1;
  readonly #listeners = new Set<RoomInfoChangedListener>();
  #refreshes = 0;

  registerRoomInfoChangedListener(listener: RoomInfoChangedListener) {
    this.#listeners.add(listener);
  }
  unregisterRoomInfoChangedListener(listener: RoomInfoChangedListener) {
    this.#listeners.delete(listener);
  }

  /** Asks the server for the record anew. What it doesn't tell of the host, and the token of the way in, stay. */
  async handleRoomInfoUpdate(): Promise<void> {
    const refresh = ++this.#refreshes;
    const { roomId = '', liveId = '', roomType, creator } = this.roomInfo;
    const [linkCard, answer] = await Promise.all([
      roomType === 'LIVE' ? roomAction.doGetLinkCardCount(0, creator?.id ?? 0) : undefined,
      roomAction.doGetRoomInfo(roomId, liveId),
    ]);
    const room = answer.read((data) => RoomInfo.fromJson(data));
    if (!room || !this.isRegistered || refresh !== this.#refreshes) return;
    room.creator = this.roomInfo.creator;
    room.token = this.roomInfo.token || room.token;
    room.linkCard = linkCard || room.linkCard;
    this.roomInfo = room;
    this.tellRoomInfo();
  }

  async handleGetVipAccount() {
    const isPrivate = this.roomInfo.roomType === 'PRIVATE';
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    const level = isPrivate ? PRIVATE : PUBLIC;
    const answer = await privateVipAction.doGetVipAccountRelationship(this.roomInfo.creatorId, me, level);
    const account = answer.read((data) => UserVipModel.fromJson(data));
    this.vipAccount = account ?? this.vipAccount;
    if (account && isPrivate) emiter.emit('private_vip_status_changed');
    this.update();
  }

  protected tellRoomInfo() {
    for (const listener of [...this.#listeners]) {
      try {
        listener.onRoomInfoUpdated(this.roomInfo);
      } catch (error) {
        Logger.error(`a listener of room ${this.roomInfo.roomId} failed with ${error}`);
      }
    }
    this.update();
  }

  /** What the user himself has changed. */
  handleRoomInfoChanged({ roomPicState, roomScene }: { roomPicState?: number; roomScene?: RoomScene }) {
    if (roomPicState !== undefined) this.roomInfo.auditState = roomPicState;
    if (roomScene !== undefined) {
      this.roomInfo.showFlag ??= new ShowFlag({});
      this.roomInfo.showFlag.roomScene = roomScene;
    }
    this.update();
  }

  /** The host has changed the notice, or more. */
  onChangeLiveRoomInfo(sender: UserInfo, { notice, change_type }: Json) {
    Logger.info(`${sender.nick} change live room info`);
    if (typeof notice === 'string') {
      this.roomInfo.notice = notice;
      this.update();
    }
    if (change_type === 0) void this.handleRoomInfoUpdate();
  }

  onChangeRoomScene(roomScene: RoomScene) {
    Logger.info(`LiveRoom  _changeRoomScene  ${RoomScene[roomScene]}`);
    this.handleRoomInfoChanged({ roomScene });
  }

  /** The host counts his changes of the scene: the first begins a birthday, the second ends it. */
  addChangeRoomSceneCount() {
    this.changeRoomSceneCount++;
    if (this.changeRoomSceneCount === 1) this.birthdaySceneTimestamp = Date.now();
    if (this.changeRoomSceneCount === 2) this.birthdaySceneTimestamp = Date.now() - this.birthdaySceneTimestamp;
  }

  /** For the kinds of rooms that have more to change. */
  async handleUpdateChatRoomInfo(_change: Json) {}

  handleUserInfoUpdate(user: UserInfo) {
    if (user.id === this.roomInfo.creatorId) this.roomInfo.creator = user;
    this.onLiveUsersController.handleUserInfoUpdate(user);
    this.onlineUsersController.handleUserInfoUpdate(user);
    this.messageController.updateUser(user);
    this.requestJoinLiveUsersController.handleUserInfoUpdate(user);
    this.update();
  }

  /** `reAdd`: he has shown a sign of life, and may have been there all the time. */
  addRoomOnlineUser(user: UserInfo, { reAdd = false } = {}) {
    if (reAdd) this.onlineUsersController.handleReAddOnlineUser(user);
    else this.onlineUsersController.addOnlineUser(user);
  }

  /** Whoever asks for something is there, and nobody is who leaves. */
  onLiveCtrlMsgReceived({ ctrlType, sender }: RoomMessageCtrl) {
    if (ctrlType === RoomMessageCtrlType.leaveChatRoom) return;
    this.addRoomOnlineUser(sender, { reAdd: ctrlType !== RoomMessageCtrlType.joinChatRoom });
  }

  removeRoomOnlineUserById(uid: number) {
    this.onlineUsersController.removeOnlineUserById(uid);
    this.requestJoinLiveUsersController.removeUserById(uid);
  }

  onUserLeaveRoom(user: UserInfo) {
    if (user.id !== Dadavav.instance.currentLogonUser?.id) this.removeRoomOnlineUserById(user.id);
  }

  /** Shows in the room's messages that a guest has come to the mic. */
  handleJoinLiveRoomMsgReceived({ publisher, useFreeTicket, republish }: LiveRoomOnLiveUser) {
    if (!publisher || publisher.id === this.roomInfo.creatorId) return;
    this.messageAgent.dispatchReceivedLiveRoomMsg(
      new LiveRoomMsgJoinLive({ fromUser: publisher, time: Date.now(), useFreeTicket, republish }),
    );
  }
}
