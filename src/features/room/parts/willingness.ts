import { Controller } from '#/base/controller';

const MINUTE = 60_000;
/** A user who waits for the mic, or is on it, may leave the app for so long without being asked again. */
const BREAK = 10 * MINUTE;

/** Whether the user waits for the mic, also to return after a lost connection, or is on it. */
export type OwnMic = 'awaited' | 'taken' | undefined;

/**
 * Whether the user consents to being seen or heard. Consent lasts a minute, and longer while he waits for the mic or is on
 * it. After a break of more than `BREAK` it has expired and the user is asked again.
 */
export class Willingness extends Controller {
  /** When the consent expires, in milliseconds. */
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
