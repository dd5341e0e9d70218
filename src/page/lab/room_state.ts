import { datingAction } from '#/api/dating_action';
import { roomAction } from '#/api/room_action';
import { Controller, registry } from '#/base/controller';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { RoomAgent } from '#/control/room/room_agent';
import { RoomController } from '#/control/room/room_controller';
import { globalBroadcastAgent } from '#/control/sdk/global_broadcast_agent';
import { initRcSdk, setRcUser } from '#/control/sdk/sdk_adapter';
import { initZegoSdk, setZegoUser } from '#/control/sdk/streaming_sdk';
import type { LiveRoomMsgBase } from '#/model/live_room_msg';
import type { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';

/** Somebody of the sample world in front of its rooms. */
export class RoomLabState extends Controller {
  rooms: RoomInfo[] = [];
  room?: RoomController;
  /** Why the last room could not be entered. */
  failure = '';
  rows: LiveRoomMsgBase[] = [];

  constructor(readonly name: string) {
    super();
  }

  override onInit() {
    void this.#logIn();
  }

  override onClose() {
    void RoomAgent.leaveAllRoom({ deleteRoomController: true });
  }

  async #logIn() {
    const request = { method: 'POST', body: JSON.stringify({ name: this.name }) };
    const { user, session, rc_token } = await (await fetch(`${settings.server}/sandbox/login`, request)).json();
    const me = UserInfo.fromJson({ ...user, session, rc_token });
    Dadavav.instance.currentLogonUser = me;
    await Promise.all([
      DorvZTConfigManager.instance.loadDynConfigBeforeLogon(),
      UserConfigManager.instance.doGetCurrentUserConfig(),
      initRcSdk({}),
      initZegoSdk(),
    ]);
    await setZegoUser(me);
    await setRcUser(me);
    globalBroadcastAgent.connect();
    const tabs = await Promise.all([datingAction.doGetList(0, '', ''), datingAction.doGetChatRoomList(0, 0, 0)]);
    this.rooms = tabs.flatMap(({ roomList }) => roomList);
    this.update();
  }

  enter = async (info: RoomInfo) => {
    const role = info.creatorId === Dadavav.instance.currentLogonUser?.id ? 'host' : 'audience';
    const room = registry.put(new RoomController(info, role, { jumpSource: 'lab' }), info.roomId);
    room.messageAgent.registerLiveRoomMessageDispatcher({ onLiveRoomMsgReceived: this.#show });
    this.room = room;
    this.failure = '';
    this.rows = [];
    this.update();
    const { errorCode, errorMsg } = await RoomAgent.registerRoomController(room);
    if (this.room !== room) return;
    if (errorCode !== 0) {
      await this.leave();
      this.failure = errorMsg;
      return this.update();
    }
    void room.configController.loadRoomWidgetsData();
    for (const user of room.getInitOnLiveUsers()) void room.handleUserJoinLive(user);
  };

  leave = async () => {
    const { room } = this;
    this.room = undefined;
    this.update();
    await room?.leaveRoom();
    registry.delete(RoomController, room?.roomInfo.roomId);
  };

  /** Without asking the host: the sample rooms let everybody in who finds a seat. */
  goOnMic = async () => {
    const { room } = this;
    if (!room) return;
    const { roomId = '', liveId = '' } = room.roomInfo;
    const { streamId, position = 0, errorMsg = '' } = await roomAction.doConfirmJoinLive(roomId, liveId);
    const publish = { streamId, livePosition: position, withVideo: true };
    const user = streamId && (await room.stepQueue.add(() => room.streamAgent.startSelfPublish(publish)));
    if (user) {
      room.role = 'guest';
      room.onLiveUsersController.handleUserJoinLive(user);
    }
    this.failure = user ? '' : errorMsg;
    this.update();
  };

  leaveMic = async () => {
    const { room } = this;
    const own = room?.onLiveUsersController.getSelfOnLiveUser();
    if (!room || !own) return;
    const { roomId = '', liveId = '' } = room.roomInfo;
    room.streamAgent.stopSelfPublish();
    room.onLiveUsersController.handleUserOffLive(own);
    room.role = 'audience';
    await roomAction.doEndLink(roomId, liveId, own.streamId);
  };

  #show = (row: LiveRoomMsgBase) => {
    this.rows = [row, ...this.rows].slice(0, 20);
    this.update();
  };
}
