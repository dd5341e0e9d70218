import { createVideoPlayer, type VideoPlayer } from 'expo-video';
import type { Publisher } from './publisher';
import type { Emit } from './room_session';
import { sourceOf } from './song_source';
import { newTexture, paint } from './textures';
import type { StreamMedia } from './types';

/** Songs and gift sounds, one at a time. On phones only this user hears them: WebRTC can't mix them in there. */
export class MediaPlayer implements StreamMedia {
  readonly #texture = newTexture({ whole: true });
  #player?: VideoPlayer;
  #shown = false;
  #track: 0 | 1 = 0;
  #address = '';

  constructor(
    _publisher: Publisher,
    readonly emit: Emit,
  ) {}

  setMixed() {}

  async createRenderer(): Promise<number> {
    this.#shown = true;
    this.#paint();
    return this.#texture;
  }

  async destroyRenderer(): Promise<boolean> {
    this.#shown = false;
    this.#paint();
    return true;
  }

  async play(url: string) {
    const player = this.#getPlayer();
    this.#address = url;
    const source = await sourceOf(url);
    if (!source) return this.emit('playerError', -2);
    if (this.#address !== url) return; // something else, or nothing, was asked for meanwhile
    await player.replaceAsync(source).catch(() => {}); // its status tells
    this.#paint();
    player.play();
  }

  async stop() {
    this.#address = '';
    await this.#player?.replaceAsync(null).catch(() => {});
  }

  setVolume(volume: number) {
    this.#getPlayer().volume = volume / 100;
  }

  setAudioTrack(index: 0 | 1) {
    this.#track = index;
    if (this.#player) this.#player.audioTrack = this.#player.availableAudioTracks[index] ?? this.#player.audioTrack;
  }

  #getPlayer(): VideoPlayer {
    if (this.#player) return this.#player;
    const player = createVideoPlayer(null);
    this.#player = player;
    player.audioMixingMode = 'mixWithOthers';
    player.addListener('playToEnd', () => this.emit('playerEnd'));
    player.addListener('statusChange', ({ status }) => {
      if (status === 'error') this.emit('playerError', -1);
      else if (status !== 'idle') this.emit('playerBuffering', status === 'loading');
    });
    player.addListener('availableAudioTracksChange', () => this.setAudioTrack(this.#track));
    return player;
  }

  #paint() {
    paint(this.#texture, { song: this.#shown ? this.#player : undefined });
  }
}
