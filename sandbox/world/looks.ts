/** When users last opened each list: later entries are new. */
export class Looks {
  readonly #times = new Map<string, number>();

  look(uid: number, list: string) {
    this.#times.set(`${uid}_${list}`, Date.now());
  }

  /** Milliseconds since 1970, 0 for never. */
  last(uid: number, list: string): number {
    return this.#times.get(`${uid}_${list}`) ?? 0;
  }
}
