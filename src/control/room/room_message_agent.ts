import { QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import type { RoomMessage, RoomMessageCtrl } from '#/control/message/messages';
import { sendRoomCtrlMessage } from '#/control/message/sending';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import type { LiveRoomMsgBase } from '#/model/live_room_msg';
import type { Json } from '#/model/record';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { reactions } from './reactions';
import type { RoomController } from './room_controller';

/** Shows the room's messages. */
export interface LiveRoomMessageDispatcher {
  onLiveRoomMsgReceived(row: LiveRoomMsgBase): void;
}

/** So many of the room's last messages come with joining. */
const HISTORY = 50;
const MOST_REJOINS = 6;
/** Of those, whatever is older than this isn't worth a look. */
const OLD = 10_000;
const MOST_HANDLED = 1000;
const NOT_IN_CHAT_ROOM = 23406;
const FORBIDDEN = 23408;

/** A room's place in the message service: the chat room whose id is the room's. */
export class RoomMessageAgent {
  /** Since when the user is in the chat room, in milliseconds by the server's clock; -1 while he isn't. */
  joinedRoomTimestamp = -1;
  /** Between joining and quitting, whether or not the service can be reached. */
  #isWanted = false;
  #isPending = false;
  #failures = 0;
  readonly #handled = new Set<string>();
  #dispatcher?: LiveRoomMessageDispatcher;

  constructor(readonly room: RoomController) {}

  get #roomId() {
    return this.room.roomInfo.roomId ?? '';
  }

  /** Without a connection it waits for one. The result comes to `onRCRoomJoined`. */
  async joinRCRoom() {
    this.#isWanted = true;
    const status = await imClient.getConnectionStatus();
    if (!this.#isWanted) return;
    this.#isPending = status !== ConnectionStatus.Connected;
    if (this.#isPending) {
      Logger.info(`has not connected to rc, set pending to join room id: ${this.#roomId}`);
      const me = Dadavav.instance.currentLogonUser;
      const comesBack = [ConnectionStatus.Connecting, ConnectionStatus.Suspended].some((coming) => coming === status);
      if (me && !comesBack) void setRcUser(me);
      return;
    }
    Logger.info(`join rc chat room: ${this.#roomId}`);
    this.joinedRoomTimestamp = Dadavav.instance.getServerTimestampInMilliseconds();
    imClient.joinChatRoom(this.#roomId, HISTORY);
  }

  /** The connection is there. */
  async rejoinPendingRCRoom() {
    if (this.#isPending) await this.joinRCRoom();
  }

  quitRCRoom() {
    if (!this.#isWanted) return;
    this.#isWanted = false;
    this.#isPending = false;
    this.joinedRoomTimestamp = -1;
    imClient.quitChatRoom(this.#roomId);
  }

  /** `status`: 0 joined, 1 failed. */
  onRCRoomJoined(status: number) {
    if (!this.#isWanted) return;
    if (status === 0) {
      this.#failures = 0;
      this.joinedRoomTimestamp = Dadavav.instance.getServerTimestampInMilliseconds();
      return;
    }
    Logger.error(`join rc room: ${this.#roomId} failed, rejoin rc room times: ${++this.#failures}`);
    if (this.#failures <= MOST_REJOINS) void this.joinRCRoom();
  }

  onRCRoomQuit(status: number) {
    if (status !== 0) Logger.error(`quit rc room: ${this.#roomId} failed`);
  }

  /** What became of a message that the user has sent here. */
  onLiveMsgSent(_message: ImMessage, _status: number, code: number) {
    if (code === NOT_IN_CHAT_ROOM) void this.joinRCRoom();
    if (code === FORBIDDEN) void this.room.handleForbidMsg();
  }

  /** `left`, `offline`: see `MessageReceiver`. */
  handleRoomMessageReceived(message: RoomMessage, left: number, _hasPackage: boolean, offline: boolean) {
    const age = this.joinedRoomTimestamp - message.sentTime;
    if (!this.#isForHere(message) || (age > OLD && left > 0) || !this.#isNew(message.rcMsg)) return;
    const { sender } = message;
    if (message.type !== 'ctrl') return offline || this.room.addRoomOnlineUser(sender, { reAdd: true });
    const { ctrlType } = message;
    if (!offline && ctrlType !== RoomMessageCtrlType.leaveChatRoom)
      this.room.addRoomOnlineUser(sender, { reAdd: ctrlType !== RoomMessageCtrlType.joinChatRoom });
    if (!offline && age <= 0) void this.#react(message);
  }

  /** Whatever a message holds, it costs only itself. */
  async #react(message: RoomMessageCtrl) {
    const { ctrlType, extraMap = {} } = message;
    try {
      await reactions[ctrlType]?.(this.room, message, extraMap);
    } catch (error) {
      Logger.error(`${RoomMessageCtrlType[ctrlType]} failed with ${error}`);
    }
  }

  #isForHere(message: RoomMessage): boolean {
    const toUids = message.type === 'unsupported' ? [] : message.toUids;
    const isForMe = !toUids.length || toUids.includes(Dadavav.instance.currentLogonUser?.id ?? 0);
    return isForMe && [this.room.roomInfo.liveId, ''].includes(message.liveId);
  }

  /** After joining anew the last messages come once more. */
  #isNew({ messageUId }: ImMessage): boolean {
    if (this.#handled.has(messageUId)) return false;
    this.#handled.add(messageUId);
    const [oldest = ''] = this.#handled;
    if (this.#handled.size > MOST_HANDLED) this.#handled.delete(oldest);
    return true;
  }

  /** `target`: a user's id, or that of the room. Gives the message, or nothing where it can't be sent. */
  async sendChatRoomCtrlMessage(ctrl: RoomMessageCtrlType, target: string | number, more: Json = {}) {
    const { liveId = null } = this.room.roomInfo;
    const extra = JSON.stringify({ ...more, live_id: liveId, action_token: this.room.actionAgent.actionToken });
    return sendRoomCtrlMessage(this.#roomId, new QvRoomCtrlMessage({ ctrl, target: String(target), extra }));
  }

  registerLiveRoomMessageDispatcher(dispatcher: LiveRoomMessageDispatcher | undefined) {
    this.#dispatcher = dispatcher;
  }

  /** Shows a row that nobody has sent. */
  dispatchReceivedLiveRoomMsg(row: LiveRoomMsgBase) {
    this.#dispatcher?.onLiveRoomMsgReceived(row);
  }
}
