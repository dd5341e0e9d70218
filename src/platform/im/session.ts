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

/** In milliseconds: how long a login may take, and other calls twice as long. Halfway, a silent connection is replaced. */
const PATIENCE = 10_000;
/** A silent connection is replaced once in this time (ms). More logins would only slow down a service that is slow. */
const REPLACE_PAUSE = 60_000;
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
  readonly #calls = new Map<number, Pending>();
  #lastCall = LOGIN;
  #connects: ((code: number) => void)[] = [];
  /** The login was accepted before: see `again` in `Calls`. */
  #wasIn = false;
  /** When the server last said something. */
  #heard = 0;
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
    const outcome = new Promise<number>((done) => this.#connects.push(done));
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

  call<K extends keyof Calls>(call: K, ask: Calls[K]['ask']): Promise<Answer<K>> {
    return this.#call(++this.#lastCall, call, ask, this.status === Status.Connected);
  }

  /** Confirms what has arrived, up to `position`. `isUnstored`: it is lost when the app ends. */
  seen(position: number, isUnstored: boolean) {
    this.#socket.send({ seen: position, isUnstored } satisfies Seen);
    this.#confirmConnection();
  }

  #call<K extends keyof Calls>(id: number, call: K, ask: Calls[K]['ask'], now: boolean): Promise<Answer<K>> {
    return new Promise((done) => {
      const question = { id, call, ...ask };
      let since = Date.now();
      const giveUp = (isLate = id === LOGIN || !this.token) => {
        const isSilent = this.status === Status.Connected && this.#heard < since;
        // The connection may be dead without notice. On a new one all calls go out again, in their order.
        if (isSilent && Date.now() - this.#replacedAt > REPLACE_PAUSE) {
          this.#replacedAt = Date.now();
          this.reconnect();
        }
        if (isLate) return this.#answered(id, { code: id === LOGIN ? Code.NoAnswer : Code.Unreachable });
        since = Date.now();
        timer = setTimeout(giveUp, PATIENCE, true);
      };
      let timer = setTimeout(giveUp, this.token ? PATIENCE : 0);
      this.#calls.set(id, {
        question,
        finish: (answer) => {
          clearTimeout(timer);
          done(answer as Answer<K>);
        },
      });
      if (now) this.#socket.send(question);
    });
  }

  #answered(id: number, answer: { code: number }) {
    const pending = this.#calls.get(id);
    this.#calls.delete(id);
    pending?.finish(answer);
  }

  async #logIn() {
    const connection = ++this.#connection;
    // Also rooms whose `quit` still waits: messages that wait to be sent there would be refused.
    const leaving = [...this.#calls.values()].flatMap(({ question }) => question.room ?? []);
    const rooms = [...new Set([...this.rooms, ...leaving])];
    const ask = { token: this.token, device: this.#device, again: this.#wasIn, rooms };
    const { code, ...answer } = await this.#call(LOGIN, 'login', ask, true);
    if (connection !== this.#connection) return;
    if (code === Code.NoAnswer) return this.#socket.drop('timed out');
    const refusal = REFUSALS[code];
    if (refusal) return this.#end(refusal, code);
    if (code) {
      this.#connected(code);
      return this.reconnect();
    }
    try {
      await this.events.loggedIn(answer as Calls['login']['answer']);
    } catch (error) {
      Logger.error(`The messages of this user cannot be opened: ${error}`);
      if (connection === this.#connection) this.reconnect();
      return;
    }
    if (connection !== this.#connection) return;
    this.#wasIn = true;
    this.#become(Status.Connected);
    for (const { question } of this.#calls.values()) this.#socket.send(question);
    this.#connected(Code.Ok);
  }

  #received(frame: ServerFrame) {
    this.#heard = Date.now();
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
    const broken = this.status === Status.Connected ? Status.Connecting : Status.NoNetwork;
    this.#become(loss === 'timed out' ? Status.TimedOut : broken);
    this.#connected(loss === 'timed out' ? Code.ConnectTimedOut : Code.Unreachable);
  }

  #end(status: number, code: number) {
    this.#connection++;
    this.#socket.stop();
    this.token = '';
    this.#wasIn = false;
    this.rooms.clear();
    for (const id of [...this.#calls.keys()]) this.#answered(id, { code: Code.SignedOut });
    // Who asked for the connection learns the reason from its code; the status would only say it again.
    this.#become(this.#connects.length ? Status.SignedOut : status);
    this.#connected(code);
  }

  #connected(code: number) {
    for (const done of this.#connects.splice(0)) done(code);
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
