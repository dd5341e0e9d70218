import { after } from './after';
import type { Presents } from './presents';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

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
    const level = levelAt(score);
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

  /** The number that somebody has left for the other. */
  numberLeft(female: number, male: number, from: number): string | undefined {
    return this.#numbers.get(`${female} ${male} ${from}`);
  }

  /** The one that was left last. */
  numberOf(uid: number): string {
    return this.#numbers.get(String(uid)) ?? '';
  }
}

const levelAt = (score: number) => LEVELS.filter((least) => score >= least).length;

const INTIMACY = 13;

/** A gift has made two closer: both hear of it, and find a level that they have reached in their chat. */
export function tellAffinity(world: World, from: number, to: number, diamonds: number) {
  const pair = [world.people.get(from), world.people.get(to)];
  const [female, male] = [1, 2].map((gender) => pair.find((person) => person?.gender === gender)?.id);
  if (!female || !male) return;
  const now = world.affinities.of(female, male);
  const { level, score } = now;
  const hasRisen = level > levelAt(score - diamonds);
  for (const [uid, target_uid] of [
    [female, male],
    [male, female],
  ] as const) {
    const news = { changed_type: INTIMACY, changed_value: { target_uid, score, level } };
    if (world.messages.isHere(uid)) tellUser(world, uid, PrivateCtrl.UserDataChanged, news);
    const body = { ctrl: PrivateCtrl.IntimacyUpgrade, extra: { target_uid, ...now } };
    // Below the gift itself, which the giver's app puts into the chat.
    if (hasRisen) after(1000, () => world.messages.sendPrivate(target_uid, uid, 'QV:PrivateCtrlMsgP', body));
  }
}
