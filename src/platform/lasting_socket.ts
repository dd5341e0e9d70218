import { Logger } from '#/base/logger';
import { type Connection, connectivity } from './device/connectivity';

/** Why a connection went, or an attempt failed. */
export type Loss = 'broken' | 'unreachable' | 'timed out';

interface SocketEvents {
  /** A fresh connection. The other side knows nothing yet of who is calling. */
  opened(): void;
  received(frame: Record<string, unknown>): void;
  /** The next attempt follows by itself. */
  lost(loss: Loss): void;
}

const PATIENCE = 10_000;
const SILENCE = 40_000;
const LONGEST_PAUSE = 8_000;
/** So much longer is each pause than the last: a service that was away for 6 seconds is found before it ends the calls. */
const SLOWER = 1.6;
/** A server that is about to go, or has too much to do, lets people in all the same, and then closes their lines. */
const STEADY = 3_000;
/** Phones may tell at once how things stand, which is no news. */
const MOMENT = 500;

/**
 * JSON objects over a WebSocket that comes back by itself: first at once, then every few seconds until it has `held`, and
 * as soon as there is a network again.
 * The server says something at least every 15 seconds, if only "{}": a line that stays silent is dead.
 */
export class LastingSocket {
  #socket: WebSocket | undefined;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #failures = 0;
  #heldSince = Infinity;
  /** The phone has said that there is no network: that there is one again is news, however soon it comes. */
  #isCutOff = false;
  #endListening = () => {};
  /** Something was said on a new line. */
  #awaitAnswer = () => {};
  /** New lines in a row that were asked something and have said nothing yet. */
  #unanswered = 0;

  /**
   * `firstSilence`: a server that doesn't answer at all for so many milliseconds isn't there. A gateway has taken the line
   * before it was, or after. Where the next line is silent too, the server may only be slow, and gets twice as long.
   */
  constructor(
    readonly address: string,
    readonly events: SocketEvents,
    readonly firstSilence = 20_000,
  ) {}

  /** Connects, now if it was waiting for the next attempt. */
  start() {
    if (this.#socket) return;
    this.#endListening();
    const socket = new WebSocket(this.address);
    this.#socket = socket;
    this.#wait(PATIENCE, () => this.drop('timed out'));
    let heard = 0;
    let patience = SILENCE;
    const listen = () => {
      heard = Math.min(heard, Date.now()); // somebody may have set the clock back
      const left = heard + patience - Date.now();
      if (left <= 0) this.drop('broken');
      else this.#wait(left, listen);
    };
    this.#awaitAnswer = () => {
      this.#awaitAnswer = () => {};
      heard = Date.now();
      patience = this.firstSilence * Math.min(++this.#unanswered, 2);
      listen();
    };
    let network: Connection | undefined;
    const know = (now: Connection) => {
      this.#isCutOff = now === 'none';
      const before = network ?? now;
      network = now;
      return now !== 'none' && now !== before;
    };
    connectivity.current().then(know, () => {});
    // A phone's timers sleep with it, and the line dies meanwhile. No line goes along into another network, nor does one
    // wake soon that was without any. One that isn't there yet begins anew.
    this.#endListening = connectivity.onChange((now) => {
      const isAnother = know(now);
      if (heard) return isAnother ? this.drop('broken') : listen();
      if (!isAnother) return;
      this.#close();
      this.start();
    });
    socket.onopen = () => {
      heard = Date.now();
      listen();
      this.events.opened();
    };
    socket.onmessage = ({ data }) => {
      heard = Date.now();
      patience = SILENCE;
      this.#unanswered = 0;
      this.#awaitAnswer = () => {};
      const frame = objectOf(data);
      if (frame) this.events.received(frame);
    };
    socket.onerror = () => {}; // its end follows
    socket.onclose = () => this.drop(heard ? 'broken' : 'unreachable');
  }

  /** False while there is no connection: nothing was sent. */
  send(frame: object): boolean {
    if (this.#socket?.readyState !== 1) return false;
    this.#socket.send(JSON.stringify(frame));
    this.#awaitAnswer();
    return true;
  }

  /** Both sides get on with each other: once they have for a moment, the next break is the first again. */
  held() {
    this.#heldSince = Math.min(this.#heldSince, Date.now());
  }

  /** Gives up this connection for a new one. */
  drop(loss: Loss) {
    if (!this.#socket) return;
    if (Date.now() - this.#heldSince > STEADY) this.#failures = 0;
    this.#close();
    const pause = Math.min(250 * SLOWER ** this.#failures++, LONGEST_PAUSE);
    this.#wait(pause * (0.5 + Math.random() / 2), () => this.start());
    const since = Date.now();
    this.#endListening = connectivity.onChange((connection) => {
      const isNews = this.#isCutOff || Date.now() - since > MOMENT;
      this.#isCutOff = connection === 'none';
      if (isNews && !this.#isCutOff) this.start();
    });
    this.events.lost(loss);
  }

  stop() {
    clearTimeout(this.#timer);
    this.#endListening();
    this.#close();
    this.#failures = this.#unanswered = 0;
  }

  #close() {
    const socket = this.#socket;
    if (!socket) return;
    this.#endListening();
    this.#socket = undefined;
    this.#heldSince = Infinity;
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
