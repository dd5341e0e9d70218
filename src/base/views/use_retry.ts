import { useEffect, useRef } from 'react';
import { onOnline } from '#/platform/device/on_online';

/** In milliseconds, until the first retry. After each that was in vain it is twice as long. */
const PAUSE = 2000;

/** Fetches again what hasn't come: less and less often, and at once when there is a network. */
export function useRetry(hasFailed: boolean, retry: () => void) {
  const again = useRef(retry);
  again.current = retry;
  const pause = useRef(PAUSE);
  useEffect(() => {
    if (!hasFailed) return;
    const timer = setTimeout(() => {
      pause.current *= 2; // not by what the network tells: Android does so all day long
      again.current();
    }, pause.current);
    const endListening = onOnline(() => again.current());
    return () => {
      clearTimeout(timer);
      endListening();
    };
  }, [hasFailed]);
}
