import { QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { post } from '#/control/message/resending';
import { compositeRCSender } from '#/control/message/sender';
import type { Json } from '#/model/record';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus } from '#/platform/im/types';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import type { RoomController } from './room_controller';

/** So many of the room's last messages come with joining. */
const HISTORY = 50;
const MOST_REJOINS = 5;

/** A room's place in the message service: the chat room whose id is the room's. */
export class RoomMessageAgent {
  /** Since when the user is in the chat room, in milliseconds by the server's clock; -1 while he isn't. */
  joinedRoomTimestamp = -1;
  /** Between joining and quitting, whether or not the service could be reached yet. */
  #wanted = false;
  #isPending = false;
  #rejoins = 0;

  constructor(readonly room: RoomController) {}

  get #roomId() {
    return this.room.roomInfo.roomId ?? '';
  }

  async joinRCRoom() {
    this.#wanted = true;
    const status = await imClient.getConnectionStatus();
    if (!this.#wanted) return;
    this.#isPending = status !== ConnectionStatus.Connected;
    if (this.#isPending) return Logger.info(`has not connected to rc, set pending to join room id: ${this.#roomId}`);
    this.joinedRoomTimestamp = Dadavav.instance.getServerTimestampInMilliseconds();
    imClient.joinChatRoom(this.#roomId, HISTORY);
  }

  /** The connection is back. */
  async rejoinPendingRCRoom() {
    if (this.#isPending) await this.joinRCRoom();
  }

  quitRCRoom() {
    if (!this.#wanted) return;
    this.#wanted = false;
    this.#isPending = false;
    this.joinedRoomTimestamp = -1;
    imClient.quitChatRoom(this.#roomId);
  }

  /** `status`: 0 joined, 1 failed. */
  onRCRoomJoined(status: number) {
    if (!this.#wanted) return;
    if (status === 0) {
      this.joinedRoomTimestamp = Dadavav.instance.getServerTimestampInMilliseconds();
      this.#isPending = false;
    } else if (this.#rejoins++ <= MOST_REJOINS) {
      Logger.error(`join rc room: ${this.#roomId} failed, rejoin rc room times: ${this.#rejoins}`);
      void this.joinRCRoom();
    }
  }

  /** `target`: a user's id, or that of the room. Gives the message, or nothing where it can't be sent. */
  async sendChatRoomCtrlMessage(kind: RoomMessageCtrlType, target: string | number, extra: Json = {}) {
    const { liveId = null } = this.room.roomInfo;
    const content = new QvRoomCtrlMessage({
      ctrl: kind,
      target: String(target),
      extra: JSON.stringify({ ...extra, live_id: liveId, action_token: this.room.actionAgent.actionToken }),
      sendTimestamp: Dadavav.instance.getServerTimestampInMilliseconds(),
      sendUserInfo: compositeRCSender(Dadavav.instance.currentLogonUser),
    });
    Logger.info(`send ${RoomMessageCtrlType[kind]} to room: ${this.#roomId} target: ${target}`);
    return post(4, this.#roomId, content, {});
  }
}
