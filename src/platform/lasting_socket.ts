import { Logger } from '#/base/logger';
import { type Connection, connectivity } from './device/connectivity';

/** Why a connection went, or an attempt failed. */
export type Loss = 'broken' | 'unreachable' | 'timed out';

interface SocketEvents {
  /** A new connection. The server doesn't know yet who the user is. */
  opened(): void;
  received(frame: Record<string, unknown>): void;
  /** The socket connects again by itself. */
  lost(loss: Loss): void;
}

// Times are in milliseconds.

/** Ends an attempt to connect. */
const PATIENCE = 10_000;
/** A connection counts as broken after this time without a frame. */
const SILENCE = 40_000;
const LONGEST_PAUSE = 8_000;
/** How much longer each pause between two attempts is than the one before. */
const SLOWER = 1.6;
/** A connection that breaks earlier counts as another failure: a server that is busy or stopping may accept and close it. */
const STEADY = 3_000;
/** Some phones report the current network as soon as a listener is added. Reports within this time are ignored. */
const MOMENT = 500;

/**
 * Sends and receives JSON objects over a WebSocket that connects again by itself: first at once, then every few seconds, and
 * as soon as there is a network again. The server sends a frame at least every 15 seconds, if only "{}".
 */
export class LastingSocket {
  #socket: WebSocket | undefined;
  /** Of the attempt to connect, of the next check for silence, or of the pause between two attempts. */
  #timer: ReturnType<typeof setTimeout> | undefined;
  #endListening = () => {};
  /** How many attempts have failed in a row. */
  #failures = 0;
  #confirmedAt = Infinity;
  /** The phone has reported that there is no network. */
  #isCutOff = false;
  /** When something last arrived, or before that, when the first question was sent. 0 until the connection opens. */
  #heardAt = 0;
  /** Whether the server has said anything on this connection. It is asked with the first frame that is sent. */
  #firstAnswer: 'not asked' | 'awaited' | 'there' = 'not asked';
  /** How many connections in a row have brought no answer at all. */
  #unanswered = 0;

  /**
   * `firstSilence`: a new connection is replaced after this time without any answer, since a gateway may have accepted it
   * for a server that is down. The next one gets twice as long: the server may only be slow.
   */
  constructor(
    readonly address: string,
    readonly events: SocketEvents,
    readonly firstSilence = 20_000,
  ) {}

  /** Connects now, also during the pause between two attempts. */
  start() {
    if (this.#socket) return;
    const socket = new WebSocket(this.address);
    this.#socket = socket;
    this.#heardAt = 0;
    this.#firstAnswer = 'not asked';
    this.#wait(PATIENCE, () => this.drop('timed out'));
    this.#followNetwork();
    socket.onopen = () => {
      this.#heardAt = Date.now();
      this.#checkSilence();
      this.events.opened();
    };
    socket.onmessage = ({ data }) => {
      this.#heardAt = Date.now();
      this.#firstAnswer = 'there';
      this.#unanswered = 0;
      const frame = objectOf(data);
      if (frame) this.events.received(frame);
    };
    socket.onerror = () => {}; // its end follows
    socket.onclose = () => this.drop(this.#heardAt ? 'broken' : 'unreachable');
  }

  /** False without a connection: nothing was sent. */
  send(frame: object): boolean {
    if (this.#socket?.readyState !== 1) return false;
    this.#socket.send(JSON.stringify(frame));
    if (this.#firstAnswer === 'not asked') {
      this.#firstAnswer = 'awaited';
      this.#unanswered++;
      this.#heardAt = Date.now();
      this.#checkSilence();
    }
    return true;
  }

  /** Call this once the server has accepted the user. If the connection lasts, pauses start from the shortest again. */
  confirm() {
    this.#confirmedAt = Math.min(this.#confirmedAt, Date.now());
  }

  /** Replaces this connection with a new one. */
  drop(loss: Loss) {
    if (!this.#socket) return;
    if (Date.now() - this.#confirmedAt > STEADY) this.#failures = 0;
    this.#close();
    this.#startLater();
    this.events.lost(loss);
  }

  stop() {
    clearTimeout(this.#timer);
    this.#endListening();
    this.#close();
    this.#failures = this.#unanswered = 0;
  }

  /** After a pause, or as soon as there is a network again. */
  #startLater() {
    const pause = Math.min(250 * SLOWER ** this.#failures++, LONGEST_PAUSE);
    this.#wait(pause * (0.5 + Math.random() / 2), () => this.start());
    const since = Date.now();
    this.#endListening = connectivity.onChange((connection) => {
      const isNews = this.#isCutOff || Date.now() - since > MOMENT;
      this.#isCutOff = connection === 'none';
      if (isNews && !this.#isCutOff) this.start();
    });
  }

  /** A connection doesn't survive a change of the network. */
  #followNetwork() {
    let network: Connection | undefined;
    /** Whether the phone has another network than before. */
    const isAnother = (now: Connection) => {
      this.#isCutOff = now === 'none';
      const before = network ?? now;
      network = now;
      return now !== 'none' && now !== before;
    };
    connectivity.current().then(isAnother, () => {});
    this.#endListening();
    this.#endListening = connectivity.onChange((now) => {
      const hasChanged = isAnother(now);
      if (!this.#heardAt) {
        if (!hasChanged) return;
        this.#close();
        this.start();
      } else if (hasChanged) this.drop('broken');
      else this.#checkSilence(); // no timer ran while the phone slept
    });
  }

  #checkSilence() {
    const patience = this.#firstAnswer === 'awaited' ? this.firstSilence * Math.min(this.#unanswered, 2) : SILENCE;
    const left = this.#heardAt + patience - Date.now();
    if (left <= 0) this.drop('broken');
    else this.#wait(left, () => this.#checkSilence());
  }

  #close() {
    const socket = this.#socket;
    if (!socket) return;
    this.#endListening();
    this.#socket = undefined;
    this.#confirmedAt = Infinity;
    socket.onopen = socket.onmessage = socket.onclose = null;
    socket.close();
  }

  #wait(ms: number, then: () => void) {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(then, ms);
  }
}

function objectOf(data: unknown): Record<string, unknown> | undefined {
  try {
    const value = JSON.parse(String(data));
    if (value && typeof value === 'object' && !Array.isArray(value)) return value;
  } catch {}
  Logger.warning('A frame is no JSON object and was left out');
}
