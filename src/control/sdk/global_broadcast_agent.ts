import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { type GlobalBroadcast, Inbox } from '#/control/message/inbox';
import type { ImMessage } from '#/platform/im/types';
import { connSDKLogin, connSDKLogout, initConnsdk } from './conn_sdk';
import { SdkAdapter } from './sdk_adapter';
import { SystemMsgRoomAgent } from './system_msg_room_agent';

/**
 * Connects the channels of the server's broadcasts: the message service's system room, "rc", and the long connection, "zq".
 * The remote configuration selects one of them or "both".
 */
class GloBalBroadcastAgent implements GlobalBroadcast {
  #isBuilt = false;
  #isLoggedIn = false;

  get #channels() {
    const { global_broadcast_config: channels = 'rc', connsdk_init } = this.#config;
    const usesConn = ['zq', 'both'].includes(String(channels)) && connsdk_init === 1;
    return { channels: String(channels), usesConn, usesRoom: ['rc', 'both'].includes(String(channels)) };
  }

  get #config() {
    return DorvZTConfigManager.instance.globalBroadcastConfig;
  }

  /** The channel whose copy of a broadcast is shown. */
  get runConfig(): string {
    return String(this.#config.run_config ?? 'rc');
  }

  /** Channels that are connected already stay connected. */
  connect() {
    const { usesConn, usesRoom } = this.#channels;
    if (usesRoom)
      void SystemMsgRoomAgent.joinSysMsgRoom(UserConfigManager.instance.userConfigModel?.systemMessageRoomId);
    if (!usesConn || this.#isLoggedIn) return;
    if (!this.#isBuilt) initConnsdk();
    this.#isBuilt = true;
    this.#isLoggedIn = true;
    connSDKLogin();
  }

  disConnect() {
    SystemMsgRoomAgent.quitSysMsgRoom();
    if (this.#isLoggedIn) connSDKLogout();
    this.#isLoggedIn = false;
  }

  isConnected(channel = this.#channels.channels): boolean {
    const { hasJoinedSysMsgRoom } = SystemMsgRoomAgent;
    if (channel === 'rc') return hasJoinedSysMsgRoom;
    return this.#isLoggedIn && (channel === 'zq' || hasJoinedSysMsgRoom);
  }

  verifyResetRCConnect(message: ImMessage): boolean {
    return SystemMsgRoomAgent.resetJoinedSysMsgRoomStatusOnReceiveSysRoomMsgCtrl(message);
  }
}

export const globalBroadcastAgent = new GloBalBroadcastAgent();

Inbox.slots.globalBroadcast = globalBroadcastAgent;
Object.assign(SdkAdapter.slots, {
  sysMsgRoomId: () => SystemMsgRoomAgent.sysMsgRoomId,
  onSysMsgRoomJoined: (roomId, status) => SystemMsgRoomAgent.onSysMsgRoomJoined(roomId, status),
  connectGlobalBroadCast: () => globalBroadcastAgent.connect(),
  disconnectGlobalBroadCast: () => globalBroadcastAgent.disConnect(),
} satisfies Partial<typeof SdkAdapter.slots>);
