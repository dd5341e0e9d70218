import type { Controller } from '#/base/controller';
import { connectivity } from './connectivity';
import { isOffline } from './is_offline';

/** Called whenever the phone reports a network, also if there was one before. The result ends it. */
export const onOnline = (listener: () => unknown) =>
  connectivity.onChange((connection) => void (connection !== 'none' && listener()));

/** Waits `pause` milliseconds, or until the phone reports a network or `owner` closes. */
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

/** Waits for a network, `patience` milliseconds at most. A phone that has just woken up may need a moment for it. */
export async function untilOnline(patience: number, owner?: Controller) {
  if (await isOffline()) await nextChance(patience, owner);
}
