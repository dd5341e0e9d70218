/** A relation between people, such as likes or follows: from whom, to whom, and since when. */
export class Bonds {
  readonly #given = new Map<number, Map<number, number>>();
  readonly #taken = new Map<number, Map<number, number>>();

  constructor(readonly onNew?: (from: number, to: number) => void) {}

  set(from: number, to: number, on = true) {
    if (from === to) return;
    if (on) this.onNew?.(from, to);
    mark(this.#given, from, to, on);
    mark(this.#taken, to, from, on);
  }

  has(from: number, to: number): boolean {
    return this.#given.get(from)?.has(to) ?? false;
  }

  mutual(a: number, b: number): boolean {
    return this.has(a, b) && this.has(b, a);
  }

  /** All to whom `from` has this relation, the newest first. */
  by(from: number): number[] {
    return [...(this.#given.get(from)?.keys() ?? [])].reverse();
  }

  /** All who have this relation to `to`, the newest first. */
  of(to: number): number[] {
    return [...(this.#taken.get(to)?.keys() ?? [])].reverse();
  }

  /** Milliseconds since 1970, 0 for never. */
  time(from: number, to: number): number {
    return this.#given.get(from)?.get(to) ?? 0;
  }
}

function mark(sides: Map<number, Map<number, number>>, side: number, other: number, on: boolean) {
  const others = sides.get(side) ?? new Map<number, number>();
  others.delete(other);
  const last = [...others.values()].at(-1) ?? 0;
  if (on) others.set(other, Math.max(Date.now(), last + 1)); // each time is unique: pages of lists begin after one
  sides.set(side, others);
}
