import { assetFile } from '#/base/asset';
import { afterTap } from './sound_device';
import type { StreamEffects } from './types';

/** The app's short sounds. Each id plays one sound at a time. */
export class Effects implements StreamEffects {
  readonly #playing = new Map<number, HTMLAudioElement>();

  constructor(readonly onEnd: (soundId: number) => void) {}

  play(asset: string, soundId: number, loops = 0) {
    this.stop(soundId);
    const address = assetFile(asset);
    if (typeof address !== 'string') return void setTimeout(() => this.onEnd(soundId));
    const audio = new Audio(address);
    let left = loops;
    audio.onended = () => {
      if (left-- > 0) return void audio.play();
      this.#playing.delete(soundId);
      this.onEnd(soundId);
    };
    audio.onerror = () => {
      this.#playing.delete(soundId);
      this.onEnd(soundId);
    };
    this.#playing.set(soundId, audio);
    audio.play().catch(() => afterTap(() => this.#playing.get(soundId) === audio && audio.play()));
  }

  stop(soundId: number) {
    this.#playing.get(soundId)?.pause();
    this.#playing.delete(soundId);
  }
}
