import { Obs } from '#/base/observable';
import type { LoadedMovie } from '#/base/svga/load';

export interface Scene {
  movie: LoadedMovie;
  once: boolean;
  /** By `performance.now()`; a movie that waits for its start shows its first frame. */
  startedAt?: number;
}

/** Plays movies on the `SvgaStage` that is given to it. */
export class SvgaPlayer {
  /** What is on stage: nothing after the end. */
  readonly scene = new Obs<Scene | undefined>(undefined);
  #finish: ((ended: boolean) => void) | undefined;

  /** Shows the movie's first frame. */
  show(movie: LoadedMovie) {
    this.stop();
    this.scene.value = { movie, once: true };
  }

  /** Plays from the first frame. The promise tells whether it came to its end: a repeated movie is only ever stopped. */
  play(movie: LoadedMovie, once: boolean): Promise<boolean> {
    this.stop();
    this.scene.value = { movie, once, startedAt: performance.now() };
    return new Promise((done) => {
      const timer = once ? setTimeout(() => this.#close(true), (movie.frames / movie.fps) * 1000) : undefined;
      this.#finish = (ended) => {
        clearTimeout(timer);
        done(ended);
      };
    });
  }

  stop() {
    this.#close(false);
  }

  #close(ended: boolean) {
    const finish = this.#finish;
    this.#finish = undefined;
    this.scene.value = undefined;
    finish?.(ended);
  }
}
