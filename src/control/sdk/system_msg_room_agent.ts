import { Logger } from '#/base/logger';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';

const MOST_RETRIES = 3;
const log = (text: string) => Logger.info(`SystemMsgRoomAgent, ${text}`);

/** Keeps the user in the chat room of the server's broadcasts. */
export const SystemMsgRoomAgent = {
  sysMsgRoomId: undefined as string | undefined,
  hasJoinedSysMsgRoom: false,
  hasStartJoinSysMsgRoom: false,
  /** Failures in a row. */
  retryTimes: 0,

  /** Does nothing without a connection: it is called again after connecting. */
  async joinSysMsgRoom(roomId: string | undefined) {
    if (!roomId) return Logger.error('SystemMsgRoomAgent, sys msg room id invalid to join, skip this join action');
    const status = await imClient.getConnectionStatus();
    if (status !== ConnectionStatus.Connected) return log('sys msg room before connected to rc, skip this join action');
    if (this.sysMsgRoomId !== roomId) this.quitSysMsgRoom();
    if (this.hasStartJoinSysMsgRoom) return log('user has start to join sys msg room, skip this join action');
    this.sysMsgRoomId = roomId;
    this.hasStartJoinSysMsgRoom = true;
    log(`start to join sys msg room: ${roomId}`);
    imClient.joinChatRoom(roomId, -1);
  },

  /** `status`: 0 joined, 1 failed. */
  onSysMsgRoomJoined(roomId: string, status: number) {
    log(`join sys msg room: ${roomId} joined status: ${status}`);
    if (roomId !== this.sysMsgRoomId || !this.hasStartJoinSysMsgRoom) return;
    this.hasJoinedSysMsgRoom = status === 0;
    this.hasStartJoinSysMsgRoom = status === 0;
    this.retryTimes = status === 0 ? 0 : this.retryTimes + 1;
    if (status === 0) return;
    Logger.error(`SystemMsgRoomAgent, join sys msg room failed times: ${this.retryTimes}`);
    if (this.retryTimes <= MOST_RETRIES) void this.joinSysMsgRoom(roomId);
    else this.retryTimes = 0; // the next connection tries again
  },

  /** Also ends an unfinished join. */
  quitSysMsgRoom() {
    if (this.sysMsgRoomId && this.hasStartJoinSysMsgRoom) imClient.quitChatRoom(this.sysMsgRoomId);
    this.sysMsgRoomId = undefined;
    this.hasJoinedSysMsgRoom = false;
    this.hasStartJoinSysMsgRoom = false;
    this.retryTimes = 0;
  },

  /** A message from the room proves that the user is in it. False for a message from another room. */
  resetJoinedSysMsgRoomStatusOnReceiveSysRoomMsgCtrl({ targetId }: ImMessage): boolean {
    if (targetId !== this.sysMsgRoomId) return false;
    this.hasJoinedSysMsgRoom = true;
    this.hasStartJoinSysMsgRoom = true;
    return true;
  },
};
