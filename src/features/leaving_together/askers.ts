import { Recent } from '#/utils/recent';
import { tooOften } from '#/utils/too_often';

/** By so many milliseconds a slow network may bring two messages closer together. */
const DELAY = 10_000;

/** Apps let people ask the others in a room for the same thing only so often. Whose app doesn't isn't heard meanwhile. */
export class Askers {
  readonly #askedAt = new Recent<number, number>(1000);
  /** The question lies over everything: several who take turns would lock the user in. */
  readonly #areTooMany = tooOften<'questions'>({ most: 6, within: 60_000 });

  /** Whether he may ask now. `pause`: from one time to the next, in seconds. */
  hear(uid: number, pause: number): boolean {
    const now = Date.now();
    if (now - (this.#askedAt.get(uid) ?? Number.NEGATIVE_INFINITY) < pause * 1000 - DELAY) return false;
    this.#askedAt.set(uid, now);
    return !this.#areTooMany('questions');
  }
}
