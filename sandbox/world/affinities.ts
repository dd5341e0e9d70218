import type { Presents } from './presents';

/** Scores at which the levels begin. */
const LEVELS = [10, 100, 520, 1314, 3344, 9999];

/** How close women and men are: what they gave each other makes it. */
export class Affinities {
  readonly #presents: Presents;
  /** The level whose animation a pair has seen. */
  readonly #shown = new Map<string, number>();
  readonly #numbers = new Map<string, string>();

  constructor(presents: Presents) {
    this.#presents = presents;
  }

  /** The pair's record, under the server's keys. */
  of(female: number, male: number) {
    const given = (from: number, to: number) => this.#presents.givers(to).find(({ uid }) => uid === from)?.diamond ?? 0;
    const score = given(female, male) + given(male, female);
    const level = LEVELS.filter((least) => score >= least).length;
    const pair = `${female} ${male}`;
    return {
      female_uid: female,
      male_uid: male,
      level,
      score,
      is_draw_reward: false,
      reward_expire_at: 0,
      is_play_animate: (this.#shown.get(pair) ?? 0) >= level,
      female_wechat_status: this.#numbers.has(`${pair} ${female}`) ? 2 : 1,
      male_wechat_status: this.#numbers.has(`${pair} ${male}`) ? 2 : 1,
      is_current_draw_reward: false,
    };
  }

  show(female: number, male: number) {
    this.#shown.set(`${female} ${male}`, this.of(female, male).level);
  }

  /** Leaves somebody's number for the other one of the pair. */
  leaveNumber(female: number, male: number, from: number, number: string) {
    this.#numbers.set(`${female} ${male} ${from}`, number);
    this.#numbers.set(String(from), number);
  }

  /** The one that was left last. */
  numberOf(uid: number): string {
    return this.#numbers.get(String(uid)) ?? '';
  }
}
