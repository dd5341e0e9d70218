import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { settings } from '#/config/settings';
import { Effects } from './effects';
import { setInRoom } from './media';
import { MediaPlayer } from './media_player';
import { Player } from './player';
import { Publisher } from './publisher';
import { type Emit, RoomSession } from './room_session';
import { OK, type StreamEngine, type StreamEvents } from './types';

type Listener<E extends keyof StreamEvents> = (...args: StreamEvents[E]) => void;

/** How long a prepared connection waits for the login. */
const IDLE = 15_000;

/**
 * Live streaming over WebRTC: pictures and sound go from app to app, the streaming service only brings them together.
 * Two engines in one page are two devices.
 */
export class Engine implements StreamEngine {
  readonly #listeners = new Map<keyof StreamEvents, Set<Listener<never>>>();
  /** Room calls run and answer in the order in which they are made. */
  readonly #calls = new StepQueue();
  readonly #session: RoomSession;
  #user = { userId: '', userName: '' };
  #levels?: ReturnType<typeof setInterval>;
  #idle?: ReturnType<typeof setTimeout>;

  readonly room: StreamEngine['room'] = {
    prepare: (streams) => {
      if (this.#session.roomId) return;
      this.#session.connect();
      setTimeout(() => this.player.prepare(streams)); // that takes a moment, in which requests should be on their way
      clearTimeout(this.#idle);
      this.#idle = setTimeout(() => !this.#session.roomId && this.#hangUp(), IDLE);
    },
    login: (roomId, _roomName, role, known = []) =>
      this.#calls.add(async () => {
        if (this.#session.roomId) this.#leave();
        void setInRoom(true);
        this.player.prepare();
        const play = () => known.forEach((streamId) => void this.player.start(streamId));
        const answer = await this.#session.enter({ ...this.#user, roomId, role }, play);
        if (answer.code !== OK) {
          this.player.stopAll(); // nobody else would let go of what was prepared
          void setInRoom(false);
        }
        return answer;
      }),
    logout: () =>
      this.#calls.add(() => {
        this.#leave();
        return true;
      }),
    startSoundLevels: (cycleMs) => {
      clearInterval(this.#levels);
      this.#levels = setInterval(() => void this.#measure(), cycleMs);
    },
    stopSoundLevels: async () => {
      clearInterval(this.#levels);
      return true;
    },
  };
  readonly player: Player;
  readonly publisher: Publisher;
  readonly media: MediaPlayer;
  readonly effects: Effects;

  /** A listener that fails doesn't keep the others from hearing of it. */
  readonly #emit: Emit = (event, ...args) => {
    for (const listener of [...(this.#listeners.get(event) ?? [])] as Listener<typeof event>[]) {
      try {
        listener(...args);
      } catch (error) {
        Logger.error(`A listener of ${event} failed: ${error}`);
      }
    }
  };

  constructor(address: string) {
    this.#session = new RoomSession(address, {
      emit: this.#emit,
      onSignal: (message) => {
        if (message.type === 'play') return this.publisher.answer(message);
        this.player.take(message);
        this.publisher.take(message);
      },
      onStreams: (isBack) => this.player.hurry(isBack),
      onRemoved: (streams) => {
        for (const { streamId } of streams) this.player.stop(streamId);
      },
      onThrownOut: () => this.#leave(),
    });
    this.player = new Player(this.#session, this.#emit);
    this.publisher = new Publisher(this.#session, this.#emit);
    this.media = new MediaPlayer(this.publisher, this.#emit);
    this.effects = new Effects((soundId) => this.#emit('effectEnd', soundId));
  }

  on<E extends keyof StreamEvents>(event: E, listener: Listener<E>): () => void {
    const listeners = this.#listeners.get(event) ?? new Set();
    this.#listeners.set(event, listeners.add(listener));
    return () => void listeners.delete(listener);
  }

  /** Nothing is loaded or connected before it is needed. */
  async init(): Promise<number> {
    return OK;
  }

  uninit(): Promise<boolean> {
    return this.room.logout();
  }

  async setConfig(entry: string) {
    const [key, value] = entry.split('=');
    if (!(Number(value) >= 0)) return;
    if (key === 'room_retry_time') this.#session.retrySeconds = Number(value);
    if (key === 'av_retry_time') this.player.retrySeconds = Number(value);
  }

  async setUser(userId: string, userName: string): Promise<boolean> {
    this.#user = { userId, userName };
    this.publisher.userId = userId;
    return true;
  }

  #hangUp() {
    this.player.stopAll();
    this.#session.leave();
  }

  #leave() {
    this.publisher.end();
    this.#hangUp();
    void setInRoom(false);
  }

  async #measure() {
    const levels = await this.player.levels();
    if (levels.length) this.#emit('soundLevels', levels);
    const own = await this.publisher.level();
    if (own) this.#emit('captureLevel', own);
  }
}

export const streamEngine: StreamEngine = new Engine(settings.stream.url);
