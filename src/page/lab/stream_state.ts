import { Controller } from '#/base/controller';
import { settings } from '#/config/settings';
import { streamEngine as engine } from '#/platform/stream/engine';
import { OK, type Stream, type StreamEvents, Update } from '#/platform/stream/types';

/** `?room=880001` looks into a room of the sample world. */
export const ROOM = {
  id: new URLSearchParams(globalThis.location?.search).get('room') ?? 'lab',
  name: '试验直播间',
};
const MOODS = ['心情很好', '有点困', '想唱歌', '喝口水', '在听大家说'];
const SIZE = { width: 360, height: 480 };

export interface Seat extends Stream {
  textureId: number;
  /** 0 to 100. */
  level: number;
  ready: boolean;
}

/** Everybody on the mic of one room, and this window among them. */
export class StreamLabState extends Controller {
  inside = false;
  seats: Seat[] = [];
  guests = new Map<string, string>();
  mic = true;
  camera = true;
  singing = false;
  songTexture = -1;
  /** The last events, the newest first. */
  log: string[] = [];

  constructor(
    readonly me: { id: string; name: string },
    readonly host: boolean,
  ) {
    super();
  }

  get myStream() {
    return `${ROOM.id}_${this.me.id}`;
  }

  get onMic(): Seat | undefined {
    return this.seats.find(({ streamId }) => streamId === this.myStream);
  }

  override onInit() {
    this.#listen('streamUpdate', (type, streams) => {
      for (const stream of streams) {
        if (type === Update.Added) void this.#play(stream);
        else this.#drop(stream.streamId);
      }
    });
    this.#listen('extraInfoUpdate', (streams) => {
      for (const stream of streams) Object.assign(this.#seat(stream.streamId) ?? {}, stream);
    });
    this.#listen('userUpdate', (users) => {
      for (const user of users) {
        if (user.flag === 1) this.guests.set(user.userId, user.userName);
        else this.guests.delete(user.userId);
      }
    });
    this.#listen('videoSize', (streamId) => Object.assign(this.#seat(streamId) ?? {}, { ready: true }));
    this.#listen('soundLevels', (levels) => {
      for (const { streamId, level } of levels) Object.assign(this.#seat(streamId) ?? {}, { level });
    });
    this.#listen('captureLevel', ({ streamId, level }) => Object.assign(this.#seat(streamId) ?? {}, { level }));
    // Only for the log.
    for (const event of [
      'tempBroken',
      'reconnect',
      'publishState',
      'playState',
      'customCommand',
      'effectEnd',
      'log',
    ] as const)
      this.#listen(event, () => {});
    this.#listen('playerEnd', () => void this.sing());
    this.#listen('kickOut', () => this.#left());
    this.#listen('disconnect', () => {
      this.#left();
      void this.enter();
    });
    void this.enter();
  }

  override onClose() {
    void engine.room.logout();
  }

  enter = async () => {
    await engine.init({ appId: 1, appSign: '' });
    await engine.setUser(this.me.id, this.me.name);
    const { code, streams } = await engine.room.login(ROOM.id, ROOM.name, this.host ? 1 : 2);
    if (this.closed) return;
    if (code !== OK) {
      this.after(3000, () => void this.enter());
      return;
    }
    this.inside = true;
    engine.room.startSoundLevels(500);
    for (const stream of streams) void this.#play(stream);
    this.update();
  };

  leave = async () => {
    await engine.room.logout();
    this.#left();
  };

  goOnMic = async () => {
    const { publisher } = engine;
    publisher.setVideoConfig({ capture: SIZE, encode: SIZE, fps: 15, bitrate: 600_000 });
    await publisher.enableCamera(this.camera);
    const textureId = await publisher.createPreview(SIZE);
    await publisher.startPreview();
    await publisher.enableMic(this.mic);
    const extraInfo = MOODS[0] ?? '';
    await publisher.start(this.myStream, `${ROOM.id}_g_${this.myStream}`, extraInfo);
    const { id: userId, name: userName } = this.me;
    this.seats.push({ userId, userName, streamId: this.myStream, extraInfo, textureId, level: 0, ready: true });
    this.update();
  };

  leaveMic = () => {
    engine.publisher.stop();
    engine.publisher.destroyPreview();
    this.#drop(this.myStream);
  };

  switchMic = async () => {
    this.mic = !this.mic;
    await engine.publisher.enableMic(this.mic);
    this.update();
  };

  switchCamera = async () => {
    this.camera = !this.camera;
    await engine.publisher.enableCamera(this.camera);
    this.update();
  };

  changeMood = async () => {
    const seat = this.onMic;
    if (!seat) return;
    seat.extraInfo = MOODS[(MOODS.indexOf(seat.extraInfo) + 1) % MOODS.length] ?? '';
    await engine.publisher.updateExtraInfo(seat.extraInfo);
    this.update();
  };

  /** The room sees and hears the song in place of the camera, as in a room where people sing. */
  sing = async () => {
    const { publisher, media } = engine;
    this.singing = !this.singing;
    if (this.singing) {
      publisher.setVideoSource('player');
      media.setMixed(true);
      this.songTexture = await media.createRenderer(SIZE);
      await media.play(`${settings.server}/sandbox/song/jasmine.mp4`);
    } else {
      await media.stop();
      await media.destroyRenderer();
      publisher.setVideoSource('camera');
    }
    this.update();
  };

  applaud = () => engine.effects.play('assets/audios/applaud.mp3', 7);

  async #play(stream: Stream) {
    const { player } = engine;
    const { streamId } = stream;
    const textureId = await player.createRenderer(streamId, SIZE);
    await player.start(streamId);
    await player.enableVideo(streamId, true);
    await player.setViewMode(streamId, 1);
    this.seats = this.seats.filter((seat) => seat.streamId !== streamId);
    this.seats.push({ ...stream, textureId, level: 0, ready: false });
    this.update();
  }

  #drop(streamId: string) {
    engine.player.destroyRenderer(streamId);
    engine.player.stop(streamId);
    this.seats = this.seats.filter((seat) => seat.streamId !== streamId);
    this.update();
  }

  #left() {
    this.inside = false;
    this.seats = [];
    this.guests.clear();
    this.update();
  }

  #seat(streamId: string) {
    return this.seats.find((seat) => seat.streamId === streamId);
  }

  #listen<E extends keyof StreamEvents>(event: E, listener: (...args: StreamEvents[E]) => void) {
    const off = engine.on(event, (...args) => {
      const isFrequent = event === 'soundLevels' || event === 'captureLevel';
      if (!isFrequent) this.log = [`${event} ${JSON.stringify(args)}`, ...this.log].slice(0, 200);
      listener(...args);
      this.update();
    });
    this.atClose(off);
  }
}
