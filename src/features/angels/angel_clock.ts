import { Controller } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import { constructTime } from '#/utils/time_util';

/** The warning begins so many seconds before the end. */
const LAST = 60;

/** Counts down a game. At 0 nothing follows from it: the server ends the game. */
export class AngelClock extends Controller {
  remaining = 0;
  #stop = () => {};

  /** `start` and `length`: in seconds, by the server's clock. */
  run(start: number, length: number) {
    this.#stop();
    const tick = () => {
      this.remaining = Math.max(0, start + length - Dadavav.instance.getServerTimestampInSeconds());
      if (!this.remaining) this.#stop();
      this.update();
    };
    this.#stop = this.every(1000, tick);
    tick();
  }

  get timeText(): string {
    return constructTime(this.remaining);
  }
  get isWarning(): boolean {
    return this.remaining > 0 && this.remaining <= LAST;
  }
}
