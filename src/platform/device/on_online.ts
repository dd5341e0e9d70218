import type { Controller } from '#/base/controller';
import { connectivity } from './connectivity';
import { isOffline } from './is_offline';

/** Each time the phone tells that there is a network, also if there was one before. The result ends it. */
export const onOnline = (listener: () => unknown) =>
  connectivity.onChange((connection) => void (connection !== 'none' && listener()));

/** In so many milliseconds, or as soon as there is a network again, or `owner` closes. */
export const nextChance = (pause: number, owner?: Controller) =>
  new Promise<void>((go) => {
    const timer = setTimeout(() => end(), pause);
    const endListening = onOnline(() => end());
    const stop = () => {
      clearTimeout(timer);
      endListening();
      go();
    };
    const end = owner?.atClose(stop) ?? stop;
  });

/** At once where there is a network. A phone that has just woken, or changes from one to another, is given `patience`. */
export async function untilOnline(patience: number, owner?: Controller) {
  if (await isOffline()) await nextChance(patience, owner);
}
