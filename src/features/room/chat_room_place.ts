import { Logger } from '#/base/logger';
import { Obs } from '#/base/observable';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus } from '#/platform/im/types';
import { within } from '#/utils/within';
import type { RoomController } from './room_controller';

/** How many of the room's last messages come with joining. */
const HISTORY = 50;
const MOST_REJOINS = 6;
/** If the chat room is joined later than this (ms) after entering the room, reload the room's state. */
const LATE = 2000;
/** Milliseconds to wait for a missed answer of the host before asking for the mic again. */
const ANSWER_WAIT = 1000;
/** How long (ms) a message waits for the chat room to be joined. */
const PATIENCE = 5000;

/**
 * Membership in the chat room that carries a room's messages. It ends when the connection is lost; then the room is
 * joined again, and its state is reloaded.
 */
export abstract class ChatRoomPlace {
  /** When the user entered and when the chat room was last joined, by the phone's clock; -1 outside of the room. */
  #enteredAt = -1;
  #joinedAt = -1;
  /** The chat room is joined. */
  readonly #isThere = new Obs(false);
  #failures = 0;

  constructor(readonly room: RoomController) {}

  protected get roomId() {
    return this.room.roomInfo.roomId ?? '';
  }

  /** When the chat room was last joined, in milliseconds by the server's clock; -1 when it isn't. */
  get joinedRoomTimestamp(): number {
    return byServer(this.#joinedAt);
  }
  /** When the user entered the room: lost connections don't reset it. */
  get enteredAt(): number {
    return byServer(this.#enteredAt);
  }

  /** Joins once there is a connection. The result comes to `onRCRoomJoined`. */
  async joinRCRoom() {
    if (this.#enteredAt < 0) this.#enteredAt = Date.now();
    this.#isThere.value = false;
    const status = await imClient.getConnectionStatus();
    if (this.#enteredAt < 0) return;
    if (status !== ConnectionStatus.Connected) {
      Logger.info(`has not connected to rc, set pending to join room id: ${this.roomId}`);
      const me = Dadavav.instance.currentLogonUser;
      const comesBack = [ConnectionStatus.Connecting, ConnectionStatus.Suspended].some((coming) => coming === status);
      if (me && !comesBack) void setRcUser(me);
      return;
    }
    Logger.info(`join rc chat room: ${this.roomId}`);
    this.#joinedAt = Date.now();
    imClient.joinChatRoom(this.roomId, HISTORY);
  }

  /** Called when the connection is there, for the first time or again. */
  async rejoinPendingRCRoom() {
    this.#failures = 0;
    if (this.#enteredAt >= 0) await this.joinRCRoom();
  }

  quitRCRoom() {
    if (this.#enteredAt < 0) return;
    this.#isThere.value = false;
    this.#joinedAt = this.#enteredAt = -1;
    imClient.quitChatRoom(this.roomId);
  }

  /** `status`: 0 joined, 1 failed. */
  onRCRoomJoined(status: number) {
    if (this.#enteredAt < 0) return;
    if (status === 0) return this.#joined();
    Logger.error(`join rc room: ${this.roomId} failed, rejoin rc room times: ${++this.#failures}`);
    if (this.#failures <= MOST_REJOINS) void this.joinRCRoom();
  }

  #joined() {
    this.#failures = 0;
    this.#joinedAt = Date.now();
    this.#isThere.value = true;
    if (this.#joinedAt - this.#enteredAt <= LATE) return;
    this.#reload();
    this.room.after(ANSWER_WAIT, () => void this.room.requestJoinLiveUsersController.askAgain());
  }

  /** False if the chat room couldn't be joined in time. */
  async whenJoined(): Promise<boolean> {
    if (this.#isThere.value) return true;
    if (this.#failures > MOST_REJOINS) void this.rejoinPendingRCRoom(); // the service may work again
    let forget = () => {};
    const change = new Promise((done) => {
      forget = this.#isThere.listen(done);
    });
    await within(PATIENCE, change);
    forget();
    return this.#isThere.value;
  }

  onRCRoomQuit(status: number) {
    if (status !== 0) Logger.error(`quit rc room: ${this.roomId} failed`);
  }

  /** Asks the server for what missed messages may have changed. */
  #reload() {
    void this.room.record.handleRoomInfoUpdate();
    void this.room.actionAgent.getOnlineUsers();
    if (this.room.kind.hasQueue) void this.room.newRequestJoinLiveUsersController.getRequestUsers();
    this.room.tell('onMessagesMissed');
  }
}

const byServer = (moment: number) => (moment < 0 ? -1 : Dadavav.instance.getServerTimestampInMilliseconds(moment));
