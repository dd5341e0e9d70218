import { Logger } from '#/base/logger';
import { LastingSocket, type Loss } from '#/platform/lasting_socket';
import { ConnectionStatus as Status } from './types';
import { type Calls, Code, type Seen, type ServerFrame } from './wire';

type Answer<K extends keyof Calls> = { code: number } & Partial<Calls[K]['answer']>;

interface Pending {
  question: { id: number; room?: string };
  finish(answer: { code: number }): void;
}

interface SessionEvents {
  /** The server knows who this is. Nothing else is sent or reported before this is done. */
  loggedIn(answer: Calls['login']['answer']): Promise<void>;
  pushed(frame: ServerFrame): void;
  statusChanged(status: number): void;
}

/** In milliseconds: how long a login may take, and other calls twice as long. */
const PATIENCE = 10_000;
/** A silent connection is replaced once in this time (ms). More logins would only slow down a service that is slow. */
const REPLACE_PAUSE = 60_000;
/** The id of every login. Those of other calls follow it. */
const LOGIN = 0;

/**
 * A login that lasts through breaks of the connection. Calls made meanwhile wait, and those without an answer are
 * repeated: the server takes each of them once.
 */
export class Session {
  status: number = Status.SignedOut;
  token = '';
  /** Chat rooms that this device is in. A new connection brings it back to them. */
  readonly rooms = new Set<string>();
  readonly #device = Math.random().toString(36).slice(2);
  readonly #socket: LastingSocket;
  /** Calls without an answer, by their ids. */
  readonly #calls = new Map<number, Pending>();
  #lastCall = LOGIN;
  /** What tells the outcome to those who have called `connect`. */
  #outcomes: ((code: number) => void)[] = [];
  /** The login was accepted before: see `again` in `Calls`. */
  #wasIn = false;
  /** When the server last said something. */
  #heardAt = 0;
  /** When a silent connection was last replaced. */
  #replacedAt = 0;
  /** Counts connections, so that a late step of an old one does nothing. */
  #connection = 0;

  constructor(
    address: string,
    readonly events: SessionEvents,
  ) {
    this.#socket = new LastingSocket(address, {
      opened: () => void this.#logIn(),
      received: (frame) => this.#received(frame as unknown as ServerFrame),
      lost: (loss) => this.#lost(loss),
    });
  }

  /** The outcome of the first attempt. Unless the server refuses, others follow by themselves. */
  async connect(token: string): Promise<number> {
    if (token !== this.token) this.disconnect();
    if (this.status === Status.Connected) return Code.Ok;
    this.token = token;
    const outcome = new Promise<number>((done) => this.#outcomes.push(done));
    this.#become(Status.Connecting);
    this.#socket.start();
    return outcome;
  }

  disconnect() {
    this.#end(Status.SignedOut, Code.SignedOut);
  }

  /** Replaces the connection. The server sends again what wasn't confirmed with `seen`. */
  reconnect() {
    this.#socket.drop('broken');
  }

  async call<K extends keyof Calls>(call: K, ask: Calls[K]['ask']): Promise<Answer<K>> {
    if (!this.token) return { code: Code.Unreachable } as Answer<K>;
    const id = ++this.#lastCall;
    let isLate = false;
    const timer = setInterval(() => {
      this.#replaceIfSilent();
      if (isLate) this.#answered(id, { code: Code.Unreachable });
      isLate = true;
    }, PATIENCE);
    return this.#ask<K>({ id, call, ...ask }).finally(() => clearInterval(timer));
  }

  /** Confirms what has arrived, up to `position`. `isUnstored`: it is lost when the app ends. */
  seen(position: number, isUnstored: boolean) {
    this.#socket.send({ seen: position, isUnstored } satisfies Seen);
    this.#confirmConnection();
  }

  /** Before the server has accepted the login, nothing else is sent: it follows then. */
  #ask<K extends keyof Calls>(question: Pending['question'] & { call: K }): Promise<Answer<K>> {
    if (question.id === LOGIN || this.status === Status.Connected) this.#socket.send(question);
    return new Promise((done) => this.#calls.set(question.id, { question, finish: done as Pending['finish'] }));
  }

  #answered(id: number, answer: { code: number }) {
    const pending = this.#calls.get(id);
    this.#calls.delete(id);
    pending?.finish(answer);
  }

  /** The connection may be dead without notice. On a new one all calls go out again, in their order. */
  #replaceIfSilent() {
    const isSilent = this.status === Status.Connected && Date.now() - this.#heardAt > PATIENCE;
    if (!isSilent || Date.now() - this.#replacedAt <= REPLACE_PAUSE) return;
    this.#replacedAt = Date.now();
    this.reconnect();
  }

  async #logIn() {
    const connection = ++this.#connection;
    const isOver = () => connection !== this.#connection;
    // Also rooms whose `quit` still waits: messages that wait to be sent there would be refused.
    const leaving = [...this.#calls.values()].flatMap(({ question }) => question.room ?? []);
    const rooms = [...new Set([...this.rooms, ...leaving])];
    const ask: Calls['login']['ask'] = { token: this.token, device: this.#device, again: this.#wasIn, rooms };
    const timer = setTimeout(() => this.#socket.drop('timed out'), PATIENCE);
    const { code, ...answer } = await this.#ask({ id: LOGIN, call: 'login', ...ask });
    clearTimeout(timer);
    if (isOver()) return;
    if (code) return this.#refused(code);
    try {
      await this.events.loggedIn(answer as Calls['login']['answer']);
    } catch (error) {
      Logger.error(`The messages of this user cannot be opened: ${error}`);
      if (!isOver()) this.reconnect();
      return;
    }
    if (isOver()) return;
    this.#wasIn = true;
    this.#become(Status.Connected);
    for (const { question } of this.#calls.values()) this.#socket.send(question);
    this.#tellOutcome(Code.Ok);
  }

  #refused(code: number) {
    const reason = REFUSALS[code];
    if (reason) return this.#end(reason, code);
    this.#tellOutcome(code);
    this.reconnect();
  }

  #received(frame: ServerFrame) {
    this.#heardAt = Date.now();
    if ('id' in frame) this.#answered(frame.id, frame);
    else if ('over' in frame) this.#end(frame.over, Code.OtherDevice);
    else if (Object.keys(frame).length) this.events.pushed(frame);
    else this.#confirmConnection(); // a sign of life, which comes long after the waiting messages
  }

  /** Not called for a login alone: on a full disk, each connection ends with the first message that can't be stored. */
  #confirmConnection() {
    if (this.status === Status.Connected) this.#socket.confirm();
  }

  #lost(loss: Loss) {
    this.#connection++;
    this.#answered(LOGIN, { code: Code.SignedOut });
    if (loss === 'timed out') {
      this.#become(Status.TimedOut);
      this.#tellOutcome(Code.ConnectTimedOut);
    } else {
      this.#become(this.status === Status.Connected ? Status.Connecting : Status.NoNetwork);
      this.#tellOutcome(Code.Unreachable);
    }
  }

  #end(status: number, code: number) {
    this.#connection++;
    this.#socket.stop();
    this.token = '';
    this.#wasIn = false;
    this.rooms.clear();
    for (const id of [...this.#calls.keys()]) this.#answered(id, { code: Code.SignedOut });
    // Who asked for the connection learns the reason from its code; the status would only say it again.
    this.#become(this.#outcomes.length ? Status.SignedOut : status);
    this.#tellOutcome(code);
  }

  #tellOutcome(code: number) {
    for (const done of this.#outcomes.splice(0)) done(code);
  }

  #become(status: number) {
    if (status === this.status) return;
    this.status = status;
    this.events.statusChanged(status);
  }
}

/** Codes that end the login, and what they mean. After any other the next attempt may succeed. */
const REFUSALS: Record<number, number> = {
  31002: Status.BadToken,
  [Code.BadToken]: Status.BadToken,
  31005: Status.BadToken,
  31007: Status.BadToken,
  31008: Status.BadToken,
  31009: Status.Blocked,
  31011: Status.Blocked,
  [Code.OtherDevice]: Status.Kicked,
  31023: Status.Kicked,
};
