import { refuse } from '../refusal';
import { dayOf } from './person';

/** Diamonds for each of the seven days. */
export const REWARDS = [2, 4, 6, 8, 10, 12, 20];

const DAY = 86_400_000;

interface Signed {
  /** Days in a row, up to seven. */
  days: number;
  /** "2026-01-31" */
  last: string;
  /** The reward for seven days was claimed. */
  isClaimed?: boolean;
}

/** Who came how many days in a row. */
export class SignIns {
  /** Who takes part in the daily task. */
  readonly members = new Set<number>();
  readonly #signed = new Map<number, Signed>();

  /** `done`: today is among the days. */
  of(uid: number): { days: number; done: boolean } {
    const { days, last } = this.#signed.get(uid) ?? { days: 0, last: '' };
    if (last === dayOf()) return { days, done: true };
    const goesOn = last === dayOf(Date.now() - DAY) && days < REWARDS.length;
    return { days: goesOn ? days : 0, done: false };
  }

  /** Gives the diamonds that today is worth. */
  sign(uid: number): number {
    const { days, done } = this.of(uid);
    if (done) throw refuse(1501, '今天的奖励已经领取过了');
    this.#signed.set(uid, { days: days + 1, last: dayOf() });
    return REWARDS[days] ?? 0;
  }

  /** As if the user had signed in on seven days. */
  complete(uid: number) {
    this.#signed.set(uid, { days: REWARDS.length, last: dayOf() });
  }

  /** The reward for seven days. 0: not earned yet, 1: to be claimed, 2: claimed. */
  rewardOf(uid: number): 0 | 1 | 2 {
    const { days = 0, isClaimed } = this.#signed.get(uid) ?? {};
    return days < REWARDS.length ? 0 : isClaimed ? 2 : 1;
  }

  /** False where there is nothing to claim. */
  claim(uid: number): boolean {
    const signed = this.#signed.get(uid);
    if (!signed || this.rewardOf(uid) !== 1) return false;
    signed.isClaimed = true;
    return true;
  }
}
