import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { settings } from '#/config/settings';
import { pathOf } from '#/platform/storage/file_uri';
import { keyValues } from '#/platform/storage/key_value';
import { ImageMessage } from './contents';
import { keepingOf } from './keeping';
import { Mailbox, type MessageRow, messageOf } from './mailbox';
import { Session } from './session';
import {
  CHAT_ROOM,
  ConnectionStatus,
  type ConversationType,
  type ImClient,
  type ImContent,
  type ImConversation,
  type ImListener,
  type ImMessage,
  type ImSender,
  PRIVATE,
  type SendOptions,
  SentStatus,
} from './types';
import { type Calls, Code, type InboxItem, type ServerFrame, type WireMessage } from './wire';

/** So many of the latest messages that aren't stored, such as those of chat rooms, can be found by their id. */
const PASSING = 500;
/** In milliseconds: a refused entry into a chat room is reported after this time, since the app then tries again at once. */
const REFUSAL = 3000;
/** Codes of calls that the service hasn't answered. */
const UNANSWERED: number[] = [Code.SignedOut, Code.Unreachable, Code.NoAnswer];

const AHEAD = 'im/server_ahead';

interface Arrival {
  row: MessageRow;
  message: ImMessage;
  offline: boolean;
}

export class SocketImClient implements ImClient {
  #listener: ImListener = {};
  #user: ImSender | undefined;
  /** The logged-in user's. It opens before there is a connection, unless a new token comes without its user. */
  #mailbox: Mailbox | undefined;
  /** Settled when the stored mailbox was looked for. */
  #searched: Promise<unknown> = Promise.resolve();
  /** Settled when a mailbox is open, or the first attempt to connect is over. */
  #ready: Promise<unknown> = Promise.resolve();
  /** In milliseconds. The last value is stored, for the time before the next login: some phones are an hour off. */
  #serverAhead = Number(keyValues.get(AHEAD)) || 0;
  /** With the number of the message, this makes an id that the user has never sent before. */
  readonly #run = Date.now().toString(36);
  #sent = 0;
  readonly #incoming = new StepQueue();
  readonly #passing = new Map<number, ImMessage>();
  /** Contents that didn't go out: sent once more, they keep their place in the history. */
  readonly #failed = new WeakMap<ImContent, MessageRow>();
  /** Read receipts that the service hasn't confirmed: up to which time the user has read each conversation. */
  readonly #receipts = new Map<string, number>();
  /** Up to which time each reader has read the user's messages. A receipt may come before the result of sending. */
  readonly #readers = new Map<string, number>();
  readonly #session: Session;

  constructor(readonly address: string) {
    this.#session = new Session(address, {
      loggedIn: (answer) => this.#loggedIn(answer),
      pushed: (frame) => this.#pushed(frame),
      statusChanged: (status) => this.#tell((listener) => listener.onConnectionStatus?.(status)),
    });
  }

  async init() {}

  setListener(listener: ImListener) {
    this.#listener = listener;
  }

  async getConnectionStatus() {
    return this.#session.status;
  }

  connect(token: string, userId?: string): Promise<number> {
    if (token === this.#session.token) return this.#session.connect(token);
    this.#mailbox = undefined;
    this.#passing.clear(); // another mailbox gives out the same ids
    this.#receipts.clear();
    this.#readers.clear();
    const code = this.#session.connect(token);
    this.#searched = this.#findMailbox(token, userId);
    this.#ready = this.#searched.then((): unknown => this.#mailbox ?? code);
    return code;
  }

  async #findMailbox(token: string, userId?: string) {
    try {
      const mailbox = (await Mailbox.ofToken(token)) ?? (userId && (await Mailbox.ofUser(userId, token)));
      if (mailbox && this.#session.token === token) this.#mailbox = mailbox;
    } catch (error) {
      Logger.error(`The stored messages cannot be read: ${error}`);
    }
  }

  /** Nothing reaches a closed app yet, so there are no pushes to keep. */
  async disconnect(_keepPush: boolean) {
    this.#session.disconnect();
    this.#mailbox = undefined;
  }

  async setCurrentUserInfo(user: ImSender) {
    this.#user = user;
  }

  async send(type: ConversationType, targetId: string, content: ImContent, options: SendOptions = {}) {
    const mailbox = await this.#open();
    if (!mailbox) return null;
    content.sendUserInfo ??= this.#user;
    const failed = (options.again && (await mailbox.message(options.again))) || this.#failed.get(content);
    const repeated = failed?.conversationType === type && failed.targetId === targetId ? failed : undefined;
    const row: MessageRow = {
      messageId: repeated?.messageId ?? mailbox.nextId(),
      conversationType: type,
      targetId,
      messageUId: repeated?.messageUId ?? `${mailbox.owner}-${this.#run}${(++this.#sent).toString(36)}`,
      messageDirection: 1,
      senderUserId: mailbox.owner,
      sentTime: Date.now() + this.#serverAhead,
      sentStatus: SentStatus.Sending,
      objectName: content.getObjectName(),
      content: content.encode(),
      localPath: content instanceof ImageMessage ? content.localPath : undefined,
    };
    const message: ImMessage = { ...messageOf(row), content };
    if (!isKept(row)) this.#keepPassing(message);
    else inBackground(repeated ? mailbox.update(row) : mailbox.draft(row));
    void this.#deliver(mailbox, row, message, content, options);
    return message;
  }

  async #deliver(mailbox: Mailbox, row: MessageRow, message: ImMessage, content: ImContent, options: SendOptions) {
    const { code, time } = await this.#post(row, content, options);
    row.sentTime = time ?? row.sentTime;
    row.sentStatus = this.#statusOf({ ...row, sentStatus: code ? SentStatus.Failed : SentStatus.Sent });
    message.sentStatus = row.sentStatus;
    message.sentTime = row.sentTime;
    if (code) this.#failed.set(content, row);
    else this.#failed.delete(content);
    if (isKept(row)) inBackground(mailbox.update(row));
    this.#tell((listener) => {
      if (options.onResult) options.onResult(row.messageId, row.sentStatus, code);
      else listener.onMessageSent?.(row.messageId, row.sentStatus, code);
    });
  }

  async #post(row: MessageRow, content: ImContent, options: SendOptions) {
    if (content instanceof ImageMessage && !content.imageUri && content.localPath) {
      const { token } = this.#session;
      const address = await this.#upload(content.localPath);
      if (this.#session.token !== token) return { code: Code.SignedOut }; // the next user doesn't send it
      content.imageUri ??= address; // the app may have uploaded it, too
      if (!content.imageUri) return { code: Code.Unreachable };
      row.content = content.encode();
    }
    return this.#session.call('send', {
      type: row.conversationType,
      target: row.targetId,
      key: row.messageUId.slice(row.senderUserId.length + 1),
      objectName: row.objectName,
      content: row.content,
      push: {
        content: options.pushContent,
        data: options.pushData,
        silent: options.disableNotification,
        config: options.pushConfig,
      },
    });
  }

  async #upload(path: string): Promise<string | undefined> {
    try {
      const { upload } = await import('#/platform/channels/network'); // it opens the whole way to the servers
      const url = `${this.address.replace(/^ws/, 'http')}/picture`;
      return JSON.parse(await upload(url, pathOf(path), { authorization: this.#session.token })).address;
    } catch (error) {
      Logger.warning(`A picture was not uploaded: ${error}`);
    }
  }

  async getMessage(messageId: number) {
    const passing = this.#passing.get(messageId);
    if (passing) return passing;
    const row = await (await this.#open())?.message(messageId);
    return row ? (this.#read(row) ?? null) : null;
  }

  async getHistory(type: ConversationType, targetId: string, before: number, count: number) {
    const rows = await (await this.#open())?.history(type, targetId, before, count);
    return this.#readAll(rows ?? []);
  }

  async getRemoteHistory(_type: ConversationType, targetId: string, beforeTime: number, count: number) {
    const mailbox = await this.#open();
    const { code, messages } = await this.#session.call('history', { target: targetId, before: beforeTime, count });
    if (code || !mailbox || !messages) return { code, messages: null };
    const rows = messages.flatMap((message) => this.#arrive(mailbox, message)?.row ?? []);
    return { code, messages: this.#readAll(await mailbox.fill(rows.filter(isKept))) };
  }

  /** Without a connection it goes out with the next one. */
  async sendReadReceipt(targetId: string, timestamp: number) {
    this.#receipts.set(targetId, timestamp);
    const { code } = await this.#session.call('read', { target: targetId, time: timestamp });
    if (!UNANSWERED.includes(code) && this.#receipts.get(targetId) === timestamp) this.#receipts.delete(targetId);
    return code;
  }

  async getConversations(types: ConversationType[], count: number, startTime: number) {
    return (await (await this.#open())?.conversations(types, count, startTime)) ?? [];
  }

  async getConversation(type: ConversationType, targetId: string) {
    return (await (await this.#open())?.conversation({ conversationType: type, targetId })) ?? null;
  }

  async clearUnread(type: ConversationType, targetId: string) {
    await (await this.#open())?.clearUnread(type, targetId);
    return true;
  }

  async deleteMessages(type: ConversationType, targetId: string) {
    await (await this.#open())?.deleteMessages(type, targetId);
    return Code.Ok;
  }

  async removeConversation(type: ConversationType, targetId: string) {
    await (await this.#open())?.removeConversation(type, targetId);
    return true;
  }

  async getBlockedConversations(types: ConversationType[]) {
    const mailbox = await this.#open();
    const list = (mailbox?.muted ?? []).map((key): ImConversation => {
      const [type, ...target] = key.split('_');
      const conversationType = Number(type) as ConversationType;
      return { conversationType, targetId: target.join('_'), unreadMessageCount: 0, sentTime: 0 };
    });
    const code = mailbox ? Code.Ok : Code.SignedOut;
    return { code, list: list.filter(({ conversationType }) => types.includes(conversationType)) };
  }

  async getNotificationStatus(type: ConversationType, targetId: string) {
    const mailbox = await this.#open();
    const status = mailbox?.muted.includes(`${type}_${targetId}`) ? 0 : 1;
    return { status, code: mailbox ? Code.Ok : Code.SignedOut };
  }

  async setNotificationStatus(type: ConversationType, targetId: string, blocked: boolean) {
    const mailbox = await this.#open();
    const key = `${type}_${targetId}`;
    const others = (mailbox?.muted ?? []).filter((other) => other !== key);
    const muted = blocked ? [...others, key] : others;
    const { code } = await this.#session.call('mute', { muted });
    if (!code) await mailbox?.mute(muted);
    return { status: (code ? !blocked : blocked) ? 0 : 1, code };
  }

  async getBlackListStatus(userId: string) {
    return (await this.getBlackList()).userIds.includes(userId) ? 0 : 1;
  }

  async getBlackList() {
    const { code, users } = await this.#session.call('blackList', {});
    return { code, userIds: users ?? [] };
  }

  async joinChatRoom(roomId: string, historyCount: number) {
    const { rooms } = this.#session;
    rooms.add(roomId);
    const count = Math.min(Math.max(historyCount, 0), 50);
    const { code, messages = [] } = await this.#session.call('join', { room: roomId, count });
    if (code) {
      rooms.delete(roomId);
      await new Promise((done) => setTimeout(done, REFUSAL));
    }
    this.#tell((listener) => listener.onChatRoomJoined?.(roomId, code ? 1 : 0));
    const mailbox = this.#mailbox;
    if (!mailbox || !rooms.has(roomId)) return;
    this.#report(messages.flatMap((message) => this.#arrive(mailbox, message) ?? []));
  }

  async quitChatRoom(roomId: string) {
    this.#session.rooms.delete(roomId);
    const quitting = this.#session.call('quit', { room: roomId });
    // Without a connection there is no answer to wait for.
    const connected = this.#session.status === ConnectionStatus.Connected;
    const code = connected ? (await quitting).code : 0;
    this.#tell((listener) => listener.onChatRoomQuit?.(roomId, code ? 1 : 0));
  }

  async #open(): Promise<Mailbox | undefined> {
    await this.#ready;
    return this.#mailbox;
  }

  async #loggedIn({ user, time, muted }: Calls['login']['answer']) {
    const { token } = this.#session;
    this.#serverAhead = time - Date.now();
    keyValues.set(AHEAD, `${this.#serverAhead}`);
    await this.#searched;
    const mailbox = this.#mailbox?.owner === user ? this.#mailbox : await Mailbox.ofUser(user, token);
    if (this.#session.token !== token) return;
    this.#mailbox = mailbox;
    if (muted) inBackground(mailbox.mute(muted));
    else if (mailbox.muted.length) void this.#session.call('mute', { muted: mailbox.muted });
    this.#session.seen(mailbox.position, mailbox.db.isFull);
    for (const [targetId, readUntil] of [...this.#receipts]) void this.sendReadReceipt(targetId, readUntil);
  }

  #pushed(frame: ServerFrame) {
    const mailbox = this.#mailbox;
    if (!mailbox) return;
    if ('room' in frame) {
      const arrival = this.#arrive(mailbox, frame.room);
      if (arrival && this.#session.rooms.has(arrival.row.targetId)) this.#report([arrival]);
    } else if ('inbox' in frame) {
      this.#incoming
        .add(() => this.#receive(mailbox, frame.inbox, frame.more))
        .catch((error) => {
          Logger.error(`Messages were not stored and will come again: ${error}`);
          this.#session.reconnect();
        });
    }
  }

  async #receive(mailbox: Mailbox, items: InboxItem[], more: boolean) {
    const fresh = items.filter(({ seq }) => seq > mailbox.position);
    const arrivals = fresh.flatMap(({ seq, message }) => {
      const arrival = message && this.#arrive(mailbox, message);
      return arrival ? { ...arrival, seq } : [];
    });
    // The database runs in order: reads from now on find the messages, before they are on the disk.
    const stored = mailbox.receive(
      arrivals.map(({ row }) => row),
      fresh.at(-1)?.seq ?? mailbox.position,
    );
    // Only the latest receipt of each reader matters.
    const read = new Map<string, number>();
    for (const { receipt } of fresh)
      if (receipt) read.set(receipt.from, Math.max(receipt.time, read.get(receipt.from) ?? 0));
    for (const [reader, time] of read) inBackground(mailbox.markRead(reader, time));
    if (this.#mailbox === mailbox) {
      const news = arrivals.filter(({ seq }) => seq > mailbox.told);
      mailbox.told = fresh.at(-1)?.seq ?? mailbox.told;
      this.#report(news, more);
      for (const [tId, messageTime] of read) {
        this.#readers.set(tId, messageTime);
        this.#tell((to) => to.onReadReceipt?.({ tId, messageTime }));
      }
    }
    await stored;
    if (this.#mailbox === mailbox) this.#session.seen(mailbox.position, mailbox.db.isFull);
  }

  /** Gives messages to the app, in order. */
  #report(arrivals: Arrival[], more = false) {
    arrivals.forEach(({ row, message, offline }, i) => {
      if (!isKept(row)) this.#keepPassing(message);
      const left = arrivals.length - 1 - i;
      this.#tell((listener) => listener.onMessageReceived?.(message, left, more, offline));
    });
  }

  #arrive(mailbox: Mailbox, wire: WireMessage): Arrival | undefined {
    const texts = [wire.target, wire.uid, wire.from, wire.objectName, wire.content];
    const numbers = [wire.type, wire.time];
    if (!texts.every((text) => typeof text === 'string') || !numbers.every(Number.isFinite)) {
      Logger.warning('A message lacks what belongs to each and was left out');
      return;
    }
    const row: MessageRow = {
      messageId: mailbox.nextId(),
      conversationType: wire.type,
      targetId: wire.target,
      messageUId: wire.uid,
      messageDirection: wire.from === mailbox.owner ? 1 : 2,
      senderUserId: wire.from,
      sentTime: wire.time,
      sentStatus: SentStatus.Sent,
      objectName: wire.objectName,
      content: wire.content,
    };
    const message = this.#read(row);
    return message && { row, message, offline: wire.offline === true };
  }

  #readAll(rows: MessageRow[]): ImMessage[] {
    return rows.flatMap((row) => this.#read(row) ?? []);
  }

  #read(row: MessageRow): ImMessage | undefined {
    try {
      const message = messageOf({ ...row, sentStatus: this.#statusOf(row) });
      if (message.content && message.sentStatus === SentStatus.Failed) this.#failed.set(message.content, row);
      return message;
    } catch (error) {
      // Not into the log, which others read: the error may quote it.
      console.warn(`A message of the kind ${row.objectName} cannot be read and was left out: ${error}`);
    }
  }

  /** The stored row may not know yet that it has been read. */
  #statusOf({ conversationType, messageDirection, targetId, sentStatus, sentTime }: MessageRow) {
    const isSent = conversationType === PRIVATE && messageDirection === 1;
    const isRead = isSent && sentTime <= (this.#readers.get(targetId) ?? 0);
    return isRead && sentStatus === SentStatus.Sent ? SentStatus.Read : sentStatus;
  }

  #keepPassing(message: ImMessage) {
    this.#passing.set(message.messageId, message);
    if (this.#passing.size <= PASSING) return;
    const [oldest] = this.#passing.keys();
    if (oldest !== undefined) this.#passing.delete(oldest);
  }

  /** A listener that fails costs its own message only. */
  #tell(call: (listener: ImListener) => void) {
    try {
      call(this.#listener);
    } catch (error) {
      console.error('A listener to messages failed:', error);
    }
  }
}

/** For writes that needn't be awaited: the database works in the order of the calls. */
const inBackground = (writing: Promise<void>) =>
  writing.catch((error) => Logger.error(`A message was not stored: ${error}`));

const isKept = (row: MessageRow) => row.conversationType !== CHAT_ROOM && keepingOf(row.objectName).kept;

export const imClient: ImClient = new SocketImClient(settings.im.url);
