import type { Publisher } from './publisher';
import type { Emit } from './room_session';
import { sourceOf } from './song_source';
import { afterTap, soundDevice } from './sound_device';
import { newTexture, paint } from './textures';
import type { StreamMedia } from './types';

/** By the browser's error codes: aborted, network, decoding, source. */
const ERRORS = [-1, -1, -2, -3, -1];

/** Songs and gift sounds, one at a time. */
export class MediaPlayer implements StreamMedia {
  readonly #texture = newTexture({ whole: true });
  #stage?: ReturnType<typeof buildStage>;
  #picture?: MediaStream;
  #shown = false;
  #mixed = false;
  #address = '';

  constructor(
    readonly publisher: Publisher,
    readonly emit: Emit,
  ) {}

  setMixed(mixed: boolean) {
    if (mixed === this.#mixed) return;
    this.#mixed = mixed;
    if (mixed) this.publisher.voice.mixIn(this.#getStage().output);
    else this.publisher.voice.mixOut(this.#getStage().output);
  }

  async createRenderer(): Promise<number> {
    this.#shown = true;
    this.#paint();
    return this.#texture;
  }

  /** What plays next is a gift sound again, which the room doesn't hear. */
  async destroyRenderer(): Promise<boolean> {
    this.#shown = false;
    this.#paint();
    this.setMixed(false);
    return true;
  }

  async play(url: string) {
    const { video } = this.#getStage();
    this.#address = url;
    const source = await sourceOf(url);
    if (!source) return this.emit('playerError', -2);
    if (this.#address !== url) return; // something else, or nothing, was asked for meanwhile
    video.src = source;
    try {
      await video.play();
    } catch (error) {
      // Only a first tap is missing. All else comes as an error event.
      if ((error as Error).name === 'NotAllowedError') afterTap(() => this.#address === url && video.play());
    }
  }

  async stop() {
    if (!this.#address) return;
    this.#address = '';
    const { video } = this.#getStage();
    video.pause();
    video.removeAttribute('src');
    video.load();
    this.#show(undefined);
  }

  setVolume(volume: number) {
    this.#getStage().volume.gain.value = volume / 100;
  }

  setAudioTrack(index: 0 | 1) {
    this.#getStage().sing(index === 0);
  }

  #getStage() {
    if (this.#stage) return this.#stage;
    const stage = buildStage();
    const { video } = stage;
    this.#stage = stage;
    video.onloadeddata = () => video.videoWidth && this.#show(captureOf(video));
    video.onwaiting = () => this.emit('playerBuffering', true);
    video.onplaying = () => this.emit('playerBuffering', false);
    video.onended = () => this.emit('playerEnd');
    video.onerror = () => this.#address && this.emit('playerError', ERRORS[video.error?.code ?? 0] ?? -1);
    return stage;
  }

  #show(picture?: MediaStream) {
    this.#picture = picture;
    this.#paint();
    this.publisher.setSong(picture?.getVideoTracks()[0]);
  }

  #paint() {
    paint(this.#texture, { media: this.#shown ? this.#picture : undefined });
  }
}

/** The player with its way to the loudspeaker. */
function buildStage() {
  const device = soundDevice();
  const video = document.createElement('video');
  const song = device.createMediaElementSource(video);
  const volume = device.createGain();
  const output = device.createGain();
  video.crossOrigin = 'anonymous';
  volume.connect(output).connect(device.destination);
  song.connect(volume);

  // Browsers play only the first sound track of a file. Songs for them have the accompaniment alone on the right.
  const sides = device.createChannelSplitter(2);
  sides.connect(volume, 1);
  const sing = (withVoice: boolean) => {
    song.disconnect();
    song.connect(withVoice ? volume : sides);
  };
  return { video, volume, output, sing };
}

function captureOf(video: HTMLVideoElement): MediaStream | undefined {
  return (video as { captureStream?(): MediaStream }).captureStream?.();
}
