import { type AudioPlayer, createAudioPlayer } from 'expo-audio';
import { assetFile } from '#/base/asset';
import type { StreamEffects } from './types';

/** The app's short sounds. Each id plays one sound at a time. */
export class Effects implements StreamEffects {
  readonly #playing = new Map<number, AudioPlayer>();

  constructor(readonly onEnd: (soundId: number) => void) {}

  play(asset: string, soundId: number, loops = 0) {
    this.stop(soundId);
    const file = assetFile(asset);
    if (file === undefined) return void setTimeout(() => this.onEnd(soundId));
    const player = createAudioPlayer(file);
    let left = loops;
    player.addListener('playbackStatusUpdate', async ({ didJustFinish }) => {
      if (!didJustFinish || this.#playing.get(soundId) !== player) return;
      if (left-- > 0) {
        await player.seekTo(0);
        return player.play();
      }
      this.stop(soundId);
      this.onEnd(soundId);
    });
    this.#playing.set(soundId, player);
    player.play();
  }

  stop(soundId: number) {
    this.#playing.get(soundId)?.remove();
    this.#playing.delete(soundId);
  }
}
