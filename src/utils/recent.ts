/** A map that holds the last so many entries: whatever comes in for long must not grow for as long. */
export class Recent<K, V = true> {
  readonly #entries = new Map<K, V>();

  constructor(readonly most: number) {}

  has(key: K): boolean {
    return this.#entries.has(key);
  }

  get(key: K): V | undefined {
    return this.#entries.get(key);
  }

  set(key: K, value: V) {
    this.#entries.delete(key);
    this.#entries.set(key, value);
    if (this.#entries.size <= this.most) return;
    for (const oldest of this.#entries.keys()) {
      this.#entries.delete(oldest);
      return;
    }
  }
}
