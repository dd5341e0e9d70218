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
/** Shortest time between two reloads of the room's state, in milliseconds. */
const RELOAD = 10_000;
/** If joining the chat room took longer than this (ms), reload the room's state. */
const LATE = 2000;
/** Milliseconds to wait for a missed answer of the host before asking for the mic again. */
const ANSWERS = 1000;
/** How long (ms) a message waits for the chat room to be joined. */
const ENTRANCE = 5000;

/**
 * Membership in the chat room that carries a room's messages. It ends when the connection is lost; then the room is
 * joined again, and its state is reloaded.
 */
export abstract class ChatRoomPlace {
  /** By the phone's clock. */
  #joinedAt = -1;
  #cameAt = -1;
  /** From `joinRCRoom` to `quitRCRoom`, whether or not there is a connection. */
  #isWanted = false;
  #askedAt = 0;
  #hasJoined = false;
  /** The chat room is joined. */
  readonly #isThere = new Obs(false);
  #failures = 0;
  #reloadedAt = Number.NEGATIVE_INFINITY;
  #callOffReload = () => {};

  constructor(readonly room: RoomController) {}

  protected get roomId() {
    return this.room.roomInfo.roomId ?? '';
  }

  /** When the chat room was last joined, in milliseconds by the server's clock; -1 when it isn't. */
  get joinedRoomTimestamp(): number {
    return byServer(this.#joinedAt);
  }
  /** When it was first joined: lost connections don't reset it. */
  get cameAt(): number {
    return byServer(this.#cameAt);
  }

  /** Joins once there is a connection. The result comes to `onRCRoomJoined`. */
  async joinRCRoom() {
    if (!this.#isWanted) this.#askedAt = Date.now();
    this.#isWanted = true;
    this.#isThere.value = false;
    const status = await imClient.getConnectionStatus();
    if (!this.#isWanted) return;
    if (status !== ConnectionStatus.Connected) {
      Logger.info(`has not connected to rc, set pending to join room id: ${this.roomId}`);
      const me = Dadavav.instance.currentLogonUser;
      const comesBack = [ConnectionStatus.Connecting, ConnectionStatus.Suspended].some((coming) => coming === status);
      if (me && !comesBack) void setRcUser(me);
      return;
    }
    Logger.info(`join rc chat room: ${this.roomId}`);
    this.#joinedAt = Date.now();
    if (this.#cameAt < 0) this.#cameAt = this.#askedAt; // there may have been no connection then
    imClient.joinChatRoom(this.roomId, HISTORY);
  }

  /** Called when the connection is there, for the first time or again. */
  async rejoinPendingRCRoom() {
    this.#failures = 0;
    if (this.#isWanted) await this.joinRCRoom();
  }

  quitRCRoom() {
    if (!this.#isWanted) return;
    this.#isWanted = false;
    this.#isThere.value = false;
    this.#joinedAt = this.#cameAt = -1;
    imClient.quitChatRoom(this.roomId);
  }

  /** `status`: 0 joined, 1 failed. */
  onRCRoomJoined(status: number) {
    if (!this.#isWanted) return;
    if (status === 0) return this.#joined();
    Logger.error(`join rc room: ${this.roomId} failed, rejoin rc room times: ${++this.#failures}`);
    if (this.#failures <= MOST_REJOINS) void this.joinRCRoom();
  }

  #joined() {
    const mayHaveMissed = this.#hasJoined || Date.now() - this.#askedAt > LATE;
    this.#failures = 0;
    this.#hasJoined = true;
    this.#joinedAt = Date.now();
    this.#isThere.value = true;
    if (!mayHaveMissed) return;
    this.#reload();
    this.room.after(ANSWERS, () => void this.room.requestJoinLiveUsersController.askAgain());
  }

  /** False if the chat room couldn't be joined in time. */
  async whenJoined(): Promise<boolean> {
    if (this.#isThere.value) return true;
    if (this.#failures > MOST_REJOINS) void this.rejoinPendingRCRoom(); // the service may work again
    let forget = () => {};
    const change = new Promise((done) => {
      forget = this.#isThere.listen(done);
    });
    await within(ENTRANCE, change);
    forget();
    return this.#isThere.value;
  }

  onRCRoomQuit(status: number) {
    if (status !== 0) Logger.error(`quit rc room: ${this.roomId} failed`);
  }

  /** Asks the server for what missed messages may have changed, at most once every `RELOAD` milliseconds. */
  #reload() {
    this.#callOffReload();
    const pause = this.#reloadedAt + RELOAD - Date.now();
    if (pause > 0) this.#callOffReload = this.room.after(pause, () => this.#reload());
    else if (this.room.isRegistered) this.#ask();
  }

  #ask() {
    this.#reloadedAt = Date.now();
    void this.room.record.handleRoomInfoUpdate();
    void this.room.actionAgent.getOnlineUsers();
    if (this.room.kind.hasQueue) void this.room.newRequestJoinLiveUsersController.getRequestUsers();
    this.room.tell('onMessagesMissed');
  }
}

const byServer = (moment: number) => (moment < 0 ? -1 : Dadavav.instance.getServerTimestampInMilliseconds(moment));
