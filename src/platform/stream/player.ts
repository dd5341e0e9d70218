import { AppState } from 'react-native';
import { newMedia, playTrack, watchSize } from './media';
import { PeerLink } from './peer_link';
import { Failure, type Signal } from './protocol';
import type { Emit, RoomSession } from './room_session';
import { loudnessOf, percent, watchFlow } from './sound_stats';
import { newTexture, paint } from './textures';
import { OK, type Size, type SoundLevel, type StreamPlayer } from './types';

interface Play {
  streamId: string;
  withVideo: boolean;
  reception?: Reception;
  /** Those that have fallen silent. They may recover, as after a tunnel, until a new one stands. */
  silent: Reception[];
  media?: MediaStream;
  size?: Size;
  /** Since when it has been trying to connect. */
  tryingSince: number;
  tries: number;
  timer?: ReturnType<typeof setTimeout>;
}

/** A connection over which a stream comes, or is to come. */
interface Reception {
  link: PeerLink;
  sound: RTCRtpReceiver;
  media?: MediaStream;
  size?: Size;
  end(): void;
}

/** A connection that waits to be used. */
interface Spare {
  link: PeerLink;
  sound: RTCRtpReceiver;
  video: RTCRtpReceiver;
  madeAt: number;
}

/** In milliseconds. Older spare connections aren't used: the phone may have changed its network since. */
const FRESH = 10_000;
const isFresh = ({ madeAt }: Spare) => Date.now() - madeAt < FRESH;
/** In milliseconds: longest time for a first connection. Each further attempt may take longer, for slow networks. */
const PATIENCE = 5000;
const LONGEST_PATIENCE = 20_000;
const LONGEST_PAUSE = 4000;
/** In milliseconds: while the app is in the background, it asks for sound alone this often. A short look elsewhere changes nothing. */
const GLANCE = 15_000;

/** Plays the streams of others. What was started plays on by itself after every break, until it is stopped. */
export class Player implements StreamPlayer {
  /** Seconds of trying before a play counts as failed. */
  retrySeconds = 70;
  readonly #plays = new Map<string, Play>();
  readonly #textures = new Map<string, number>();
  #links = 0;
  #preparing?: ReturnType<typeof setTimeout>;
  #spares: Spare[] = [];
  #unseen?: ReturnType<typeof setInterval>;

  constructor(
    readonly session: RoomSession,
    readonly emit: Emit,
  ) {
    AppState.addEventListener('change', (state) => this.#watch(state !== 'background'));
  }

  /** Makes connections before the room is entered, since each takes a moment. Pauses between them let requests through. */
  prepare(count = 1) {
    this.#dropStale();
    if (this.#spares.length >= count) return;
    this.#spares.push(this.#newLink());
    if (this.#spares.length < count) this.#preparing = setTimeout(() => this.prepare(count));
  }

  /** A stream keeps its texture id for good, so that a seat may go on using an old one. */
  async createRenderer(streamId: string): Promise<number> {
    const media = this.#plays.get(streamId)?.media;
    if (media) paint(this.#textureOf(streamId), { media });
    return this.#textureOf(streamId);
  }

  /** Pictures take the size of the views that show them. */
  async resizeRenderer() {}

  destroyRenderer(streamId: string) {
    paint(this.#textureOf(streamId), { media: undefined });
  }

  async start(streamId: string): Promise<boolean> {
    if (!this.session.roomId) return false;
    const play = this.#plays.get(streamId) ?? { streamId, withVideo: true, silent: [], tries: 0, tryingSince: 0 };
    this.#plays.set(streamId, play);
    if (!play.reception) {
      play.tries = 0;
      this.#connect(play);
    }
    setTimeout(() => {
      if (this.#plays.get(streamId) !== play) return;
      this.emit('playState', OK, streamId);
      if (play.size) this.emit('videoSize', streamId, play.size.width, play.size.height);
    });
    return true;
  }

  stop(streamId: string) {
    const play = this.#plays.get(streamId);
    if (!play) return;
    this.#plays.delete(streamId);
    this.#hangUp(play);
    this.#endSilent(play);
    paint(this.#textureOf(streamId), { media: undefined });
  }

  stopAll() {
    clearTimeout(this.#preparing);
    for (const { link } of this.#spares.splice(0)) link.close();
    for (const streamId of [...this.#plays.keys()]) this.stop(streamId);
  }

  async enableVideo(streamId: string, on: boolean): Promise<number> {
    const play = this.#plays.get(streamId);
    if (!play) return Failure.Unreachable;
    play.withVideo = on;
    for (const track of play.media?.getVideoTracks() ?? []) track.enabled = on;
    return OK;
  }

  async setViewMode(streamId: string, mode: 0 | 1): Promise<boolean> {
    paint(this.#textureOf(streamId), { whole: mode === 0 });
    return true;
  }

  take(signal: Signal) {
    for (const { reception } of this.#plays.values())
      if (reception?.link.id === signal.link) reception.link.take(signal);
  }

  /**
   * The room has changed for the better: what is not connected tries again at once. `isBack`: over a new line, where
   * nobody answers what was asked over the old one.
   */
  hurry(isBack = false) {
    for (const play of this.#plays.values()) {
      if (isBack && !play.reception?.link.connected) this.#hangUp(play);
      if (!play.reception) this.#connect(play);
    }
  }

  /** In the background a room is heard without its pictures, which would only cost data. */
  #watch(isSeen: boolean) {
    const tell = () => {
      for (const { reception } of this.#plays.values())
        if (reception) this.session.send({ type: 'watch', link: reception.link.id, isSeen });
    };
    clearInterval(this.#unseen);
    if (isSeen) tell();
    else this.#unseen = setInterval(tell, GLANCE);
  }

  levels(): Promise<SoundLevel[]> {
    return Promise.all(
      [...this.#plays.values()].map(async ({ streamId, reception }) => {
        return { streamId, level: reception ? percent(await loudnessOf(reception.sound)) : 0 };
      }),
    );
  }

  #textureOf(streamId: string): number {
    const textureId = this.#textures.get(streamId) ?? newTexture();
    this.#textures.set(streamId, textureId);
    return textureId;
  }

  #newLink(): Spare {
    const link = new PeerLink(`${this.session.clientId}/${++this.#links}`, (message) => this.session.send(message));
    const sound = link.peer.addTransceiver('audio', { direction: 'recvonly' }).receiver;
    const video = link.peer.addTransceiver('video', { direction: 'recvonly' }).receiver;
    void link.step(() => link.peer.setLocalDescription());
    return { link, sound, video, madeAt: Date.now() };
  }

  #takeLink(): Spare {
    clearTimeout(this.#preparing);
    this.#dropStale();
    return this.#spares.shift() ?? this.#newLink();
  }

  #dropStale() {
    while (this.#spares[0] && !isFresh(this.#spares[0])) this.#spares.shift()?.link.close();
  }

  #connect(play: Play) {
    clearTimeout(play.timer);
    if (this.session.broken) return; // `hurry` follows when the room is back
    const { streamId } = play;
    const { link, sound, video } = this.#takeLink();
    const reception: Reception = {
      link,
      sound,
      end: () => {
        for (const end of watches) end();
        this.session.send({ type: 'hangUp', link: link.id });
        link.close();
      },
    };
    play.reception = reception;
    const isCurrent = () => play.reception === reception;
    const lost = () => isCurrent() && this.#lost(play);
    link.onLost = link.onSilence = lost;
    link.peer.addEventListener('connectionstatechange', () => {
      if (!isCurrent() || !link.connected) return;
      this.#endSilent(play);
      this.emit('playState', OK, streamId);
    });
    // A phone can show or switch off a track only once the other side has answered.
    link.peer.addEventListener('track', ({ track }) => {
      if (track !== video.track || !isCurrent()) return;
      track.enabled = play.withVideo;
      reception.media = newMedia([track]);
      this.#show(play, reception);
    });
    const seen = (size: Size) => {
      reception.size = size;
      this.#tellSize(play, size);
    };
    const recover = () => this.#recover(play, reception);
    const watches = [playTrack(sound.track), watchSize(video.track, video, seen), watchFlow(sound, lost, recover)];
    void link.step(async () => link.introduce((sdp) => ({ type: 'play', link: link.id, streamId, sdp })));
    play.timer = setTimeout(
      () => {
        if (link.connected) play.tries = 0;
        else this.#lost(play);
      },
      Math.min(PATIENCE * 1.5 ** play.tries, LONGEST_PATIENCE),
    );
  }

  #show(play: Play, { media }: Reception) {
    play.media = media;
    paint(this.#textureOf(play.streamId), { media });
  }

  #tellSize(play: Play, size: Size) {
    play.size = size;
    this.emit('videoSize', play.streamId, size.width, size.height);
  }

  /** A silent connection brings the stream again, before a new one does. */
  #recover(play: Play, reception: Reception) {
    this.#hangUp(play);
    play.silent = play.silent.filter((other) => other !== reception);
    this.#endSilent(play);
    play.reception = reception;
    play.tries = 0;
    this.#show(play, reception);
    this.emit('playState', OK, play.streamId);
    if (reception.size) this.#tellSize(play, reception.size);
  }

  #endSilent(play: Play) {
    for (const { end } of play.silent.splice(0)) end();
  }

  #lost(play: Play) {
    const { streamId, reception } = play;
    if (play.tries === 0) play.tryingSince = Date.now();
    const state = reception?.link.peer.connectionState;
    this.emit('log', 'play interrupted', { streamId, tries: play.tries, state });
    if (reception?.link.mayRecover) {
      play.silent.push(reception);
      play.reception = undefined;
    }
    this.#hangUp(play);
    play.size = undefined;
    this.emit('pictureLost', streamId);
    if (Date.now() - play.tryingSince > this.retrySeconds * 1000) {
      play.tries = 0;
      return this.emit('playState', Failure.Unreachable, streamId);
    }
    const pause = Math.min(100 * 4 ** play.tries++, LONGEST_PAUSE);
    play.timer = setTimeout(() => this.#connect(play), pause);
  }

  #hangUp(play: Play) {
    clearTimeout(play.timer);
    play.timer = undefined;
    play.reception?.end();
    play.reception = undefined;
  }
}
