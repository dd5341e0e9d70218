import { assetFile } from '#/base/asset';
import { playSound, type Sound } from '#/platform/media/player';
import type { StreamEffects } from './types';

/** The app's short sounds. Each id plays one sound at a time. */
export class Effects implements StreamEffects {
  readonly #playing = new Map<number, Sound>();

  constructor(readonly onEnd: (soundId: number) => void) {}

  /** Once, and then again as often as `loops` says. */
  play(asset: string, soundId: number, loops = 0) {
    this.stop(soundId);
    const end = () => {
      this.#playing.delete(soundId);
      this.onEnd(soundId);
    };
    const file = assetFile(asset);
    if (file === undefined) return void setTimeout(end);
    const onEnd = loops > 0 ? () => this.play(asset, soundId, loops - 1) : end;
    this.#playing.set(soundId, playSound(file, { onEnd, onFail: end }));
  }

  stop(soundId: number) {
    this.#playing.get(soundId)?.stop();
    this.#playing.delete(soundId);
  }
}
