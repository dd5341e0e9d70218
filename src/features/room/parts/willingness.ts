import { Controller } from '#/base/controller';

const MINUTE = 60_000;
/** Whoever has something of the mic may look at something else for so long, and still wants it when he is back. */
const BREAK = 10 * MINUTE;

/** What somebody has of the mic. Whoever has lost his connection there waits to be back. */
export type OwnMic = 'awaited' | 'taken' | undefined;

/**
 * Whether somebody wants to be seen or heard. His yes lasts a minute, and longer while he waits for the mic, or talks there
 * with his phone in his pocket. One that has slept says nothing: he may come back to it hours later, from bed.
 */
export class Willingness extends Controller {
  /** He does until then, in milliseconds. */
  until = 0;
  #rest = () => {};

  constructor(readonly mic: () => OwnMic) {
    super();
  }

  override onInit() {
    this.#watch(true);
    this.listen('app_lifecycle_paused', () => {
      if (!this.holds)
        this.until = 0; // coming back is no new yes
      else if (this.mic()) this.agree();
      this.#watch(false);
    });
    this.listen('app_lifecycle_resumed', () => {
      if (this.mic() && Date.now() < this.until + BREAK) this.agree();
      this.#watch(true);
    });
  }

  get holds(): boolean {
    return Date.now() < this.until;
  }

  agree() {
    this.until = Date.now() + MINUTE;
  }

  #watch(isInApp: boolean) {
    this.#rest();
    this.#rest = this.every(MINUTE / 2, () => {
      const mic = this.mic();
      const seesHimself = isInApp && mic === 'taken';
      const goesOn = mic === 'taken' || (isInApp && mic === 'awaited');
      if (seesHimself || (goesOn && this.holds)) this.agree();
    });
  }
}
