import { Bonds } from './bonds';
import { Dice } from './dice';

const DAY = 86_400_000;

/** Who looked at whose page: how often, and when the last time. */
export class Visits extends Bonds {
  readonly #times = new Map<string, number>();
  /** Made-up dates of sample visits. */
  readonly #dates = new Map<string, number>();

  override set(from: number, to: number) {
    if (from === to) return;
    const visit = `${from}_${to}`;
    this.#dates.delete(visit);
    this.#times.set(visit, this.times(from, to) + 1);
    super.set(from, to);
  }

  /** Adds sample visits of the last days. */
  pretend(from: number, to: number) {
    const visit = `${from}_${to}`;
    const dice = new Dice(visit);
    this.set(from, to);
    this.#times.set(visit, dice.pick([1, 1, 1, 2, 3, 12]));
    this.#dates.set(visit, Date.now() - dice.int(0, 4 * DAY));
  }

  times(from: number, to: number): number {
    return this.#times.get(`${from}_${to}`) ?? 0;
  }

  override time(from: number, to: number): number {
    return this.#dates.get(`${from}_${to}`) ?? super.time(from, to);
  }

  override by(from: number): number[] {
    return super.by(from).sort((a, b) => this.time(from, b) - this.time(from, a));
  }

  override of(to: number): number[] {
    return super.of(to).sort((a, b) => this.time(b, to) - this.time(a, to));
  }
}
