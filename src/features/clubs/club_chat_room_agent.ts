import { Logger } from '#/base/logger';
import { Inbox } from '#/control/message/inbox';
import type { CornerChatRoomMessage } from '#/control/message/messages';
import { sendCornerChatRoomMessage } from '#/control/message/sending';
import { SdkAdapter } from '#/control/sdk/sdk_adapter';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';

/** After failed joins, counted for as long as the app runs. */
const MOST_RETRIES = 3;

/** Keeps the user in the chat room of the club whose chat is open. */
export const CornerChatRoomAgent = {
  /** Joined, or to be joined as soon as the message service is connected. */
  cornerChatRoomId: undefined as string | undefined,
  hasJoinedCornerChatRoom: false,
  retryTimes: 0,

  /** Leaves the one before. */
  async joinCornerChatRoom(id: string | undefined) {
    if (id === this.cornerChatRoomId) return;
    this.quitCornerChatRoom();
    this.cornerChatRoomId = id;
    await join();
  },

  quitCornerChatRoom() {
    const { cornerChatRoomId: id } = this;
    this.hasJoinedCornerChatRoom = false;
    this.cornerChatRoomId = undefined;
    Inbox.slots.onCornerChatRoomMsgReceived = undefined;
    if (id) imClient.quitChatRoom(id);
  },

  /** Repeats there what the user has written in the club's chat. */
  async sendMessage(message: ImMessage) {
    return sendCornerChatRoomMessage(this.cornerChatRoomId, message);
  },
};

async function join() {
  const { cornerChatRoomId: id } = CornerChatRoomAgent;
  if (!id) return;
  Object.assign(SdkAdapter.slots, { onCornerChatRoomJoined: joined, rejoinPendingCornerChatRoom: joinIfPending });
  const status = await imClient.getConnectionStatus();
  if (id !== CornerChatRoomAgent.cornerChatRoomId) return;
  if (status !== ConnectionStatus.Connected) return Logger.info(`club room ${id} has to wait for the connection`);
  Inbox.slots.onCornerChatRoomMsgReceived = heard;
  imClient.joinChatRoom(id, 0);
}

function joinIfPending() {
  if (!CornerChatRoomAgent.hasJoinedCornerChatRoom) void join();
}

function joined(roomId: string, status: number) {
  const agent = CornerChatRoomAgent;
  if (roomId !== agent.cornerChatRoomId) return;
  agent.hasJoinedCornerChatRoom = status === 0;
  if (status !== 1) return;
  const isOver = ++agent.retryTimes > MOST_RETRIES;
  Logger.error(`joining club room ${roomId} failed, ${agent.retryTimes} times by now`);
  if (!isOver) void join();
}

/** The club's chat shows the same messages from its group conversation. */
function heard({ rcMsg }: CornerChatRoomMessage) {
  if (!rcMsg.content) Logger.error(`skip unsupported corner chat room msg: ${rcMsg.objectName}`);
}
