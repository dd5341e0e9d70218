import { Controller, useModel } from '#/base/controller';
import { nextChance } from '#/platform/device/on_online';

/** Pauses between tries, in milliseconds: the first, doubled each time up to the last. */
const [FIRST_PAUSE, LONGEST_PAUSE] = [2000, 30_000];

/**
 * Repeats a request until it succeeds: after a pause, and at once when the network is back. `ask` gives nothing if it has
 * failed. The result is undefined only if `owner` has closed.
 *
 *   const ranks = await untilTold(this, async () => (await cornerAction.doGetRank(gid)).read(readRanks));
 *   if (!ranks) return;
 *
 * Not for what follows a tap: there the user is to be told that it failed.
 */
export async function untilTold<T>(owner: Controller, ask: () => Promise<T | undefined>): Promise<T | undefined> {
  for (let pause = FIRST_PAUSE; !owner.closed; pause = Math.min(pause * 2, LONGEST_PAUSE)) {
    const told = await owner.whileOpen(ask());
    if (told !== undefined) return told;
    await nextChance(pause, owner);
  }
}

/** The same for work that gives whether it has succeeded. */
export const untilDone = (owner: Controller, work: () => Promise<boolean>) =>
  untilTold(owner, async () => (await work()) || undefined);

/** The same with a request whose refusal is an answer, too. It is repeated only while `isWanted` says so. */
export function untilAnswered<R extends { readonly isUnknown?: boolean } | null>(
  owner: Controller,
  ask: () => Promise<R>,
  isWanted = () => true,
): Promise<R | undefined> {
  let answer: R | undefined;
  return untilTold(owner, async () => {
    if (!answer || isWanted()) answer = await ask();
    return answer?.isUnknown && isWanted() ? undefined : answer;
  });
}

/** The same for views: undefined until the answer is there. */
export const useTold = <T>(ask: () => Promise<T | undefined>) => useModel(() => new Told(ask)).told;

class Told<T> extends Controller {
  told?: T;

  constructor(readonly ask: () => Promise<T | undefined>) {
    super();
  }

  override async onInit() {
    this.told = await untilTold(this, this.ask);
    this.update();
  }
}
