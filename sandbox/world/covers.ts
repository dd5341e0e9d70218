/** Time of the review. */
const REVIEW = 60_000;

interface Cover {
  picture: string;
  /** Shown until the new one is approved. */
  former: string;
  since: number;
}

/** The pictures that hosts give to their rooms. */
export class Covers {
  readonly #covers = new Map<number, Cover>();

  set(uid: number, picture: string) {
    this.#covers.set(uid, { picture, former: this.approved(uid), since: Date.now() });
  }

  get(uid: number) {
    const { picture = '' } = this.#covers.get(uid) ?? {};
    return { picture, approved: this.approved(uid), isInReview: this.approved(uid) !== picture };
  }

  approved(uid: number): string {
    const cover = this.#covers.get(uid);
    if (!cover) return '';
    return Date.now() < cover.since + REVIEW ? cover.former : cover.picture;
  }
}
