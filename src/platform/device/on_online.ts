import { connectivity } from './connectivity';
import { isOffline } from './is_offline';

/** Each time the phone tells that there is a network, also if there was one before. The result ends it. */
export const onOnline = (listener: () => unknown) =>
  connectivity.onChange((connection) => void (connection !== 'none' && listener()));

/** Waits for a network where there is none, at most so many milliseconds. */
export async function untilOnline(ms: number) {
  if (!(await isOffline())) return;
  await new Promise<void>((go) => {
    const timer = setTimeout(() => end(), ms);
    const endListening = onOnline(() => end());
    const end = () => {
      clearTimeout(timer);
      endListening();
      go();
    };
  });
}
