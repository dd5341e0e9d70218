/** The height of rows not yet drawn is guessed from so many others. */
const SAMPLE = 20;

/** The places of the rows of a long list, by their measured heights or, for rows not yet drawn, by a guess. */
export class RowTrack {
  count = 0;
  #keyOf: (row: number) => number = (row) => row;
  #guess = 80;
  readonly #heights = new Map<number, number>();
  /** Where each row ends, from the first to the last one that was asked for. */
  readonly #ends: number[] = [];

  /** The rows may be others now; those that were measured keep their height under their key. */
  lay(count: number, keyOf: (row: number) => number) {
    this.count = count;
    this.#keyOf = keyOf;
    this.#ends.length = 0;
  }

  /** Until then, all places are guesses. */
  get isMeasured(): boolean {
    return this.#heights.size > 0;
  }

  /** False if the height was known. */
  measure(row: number, height: number): boolean {
    const key = this.#keyOf(row);
    if (this.#heights.get(key) === height) return false;
    const measured = this.#heights.size;
    this.#ends.length = measured < SAMPLE ? 0 : Math.min(this.#ends.length, row);
    if (measured < SAMPLE) this.#guess = (this.#guess * measured + height) / (measured + 1);
    this.#heights.set(key, height);
    return true;
  }

  get length(): number {
    return (this.#ends.at(-1) ?? 0) + (this.count - this.#ends.length) * this.#guess;
  }

  start(row: number): number {
    while (this.#ends.length < row) this.#next();
    return row > 0 ? (this.#ends[row - 1] ?? 0) : 0;
  }

  /** The row at a distance from the start of the first one; beyond the ends, the nearest. */
  at(distance: number): number {
    while (this.#ends.length < this.count && (this.#ends.at(-1) ?? 0) <= distance) this.#next();
    let low = 0;
    let high = this.#ends.length - 1;
    while (low < high) {
      const middle = (low + high) >> 1;
      if ((this.#ends[middle] ?? 0) > distance) high = middle;
      else low = middle + 1;
    }
    return Math.max(0, low);
  }

  #next() {
    const row = this.#ends.length;
    this.#ends.push((this.#ends[row - 1] ?? 0) + (this.#heights.get(this.#keyOf(row)) ?? this.#guess));
  }
}

const ids = new WeakMap<object, number>();
let last = 0;

/** A key that stays with a record, so that its row keeps its state when others come in above. */
export function keyOfItem(item: unknown, index: number): number {
  if (typeof item !== 'object' || !item) return -index - 1;
  const id = ids.get(item) ?? ++last;
  ids.set(item, id);
  return id;
}
