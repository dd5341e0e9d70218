/** Works of one key follow each other in the order of the calls; those of different keys run side by side. */
export class Turns<K> {
  readonly #last = new Map<K, Promise<unknown>>();

  /** Returns the work's own result or failure. A failure doesn't stop the next. */
  take<T>(key: K, work: () => Promise<T>): Promise<T> {
    const result = this.#last.get(key)?.then(work) ?? work();
    const end = result.then(
      () => {},
      () => {},
    );
    this.#last.set(key, end);
    void end.then(() => {
      if (this.#last.get(key) === end) this.#last.delete(key);
    });
    return result;
  }
}
