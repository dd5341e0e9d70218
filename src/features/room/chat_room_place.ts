import { Logger } from '#/base/logger';
import { Obs } from '#/base/observable';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus } from '#/platform/im/types';
import { within } from '#/utils/within';
import type { RoomController } from './room_controller';

/** So many of the room's last messages come with joining. */
const HISTORY = 50;
const MOST_REJOINS = 6;
/** What was missed is asked for once in so many milliseconds at most. */
const RELOAD = 10_000;
/** Whoever is there only so long after he has come in may have missed something on his way. */
const LATE = 2000;
/** So long after the connection is back the host's answer may be among what was missed. */
const ANSWERS = 1000;
/** Whoever speaks while he comes in waits until the others can hear him, but no longer than this. */
const ENTRANCE = 5000;

/**
 * The user's place in the chat room that carries a room's messages, and whose id is the room's. He loses it with his
 * connection, takes it again, and asks for what he has missed.
 */
export abstract class ChatRoomPlace {
  /** By the phone's clock. */
  #joinedAt = -1;
  #cameAt = -1;
  /** Between joining and quitting, whether or not the service can be reached. */
  #isWanted = false;
  #askedAt = 0;
  #hasJoined = false;
  /** The others can hear the user. */
  readonly #isThere = new Obs(false);
  #failures = 0;
  #reloadedAt = Number.NEGATIVE_INFINITY;
  #callOffReload = () => {};

  constructor(readonly room: RoomController) {}

  protected get roomId() {
    return this.room.roomInfo.roomId ?? '';
  }

  /** Since when the user is in the chat room, in milliseconds by the server's clock; -1 while he isn't. */
  get joinedRoomTimestamp(): number {
    return byServer(this.#joinedAt);
  }
  /** The same if lost connections don't count. */
  get cameAt(): number {
    return byServer(this.#cameAt);
  }

  /** Without a connection it waits for one. The result comes to `onRCRoomJoined`. */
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

  /** The connection is there, for the first time or after a break in which messages were missed. */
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

  /** False where the user doesn't get there in time. */
  async whenJoined(): Promise<boolean> {
    if (this.#isThere.value) return true;
    if (this.#failures > MOST_REJOINS) void this.rejoinPendingRCRoom(); // by now he may be let in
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

  /**
   * What was said while nobody could hear it has happened all the same: the server knows how things are now. Whoever loses
   * his connection again and again hears of it once it is time.
   */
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
