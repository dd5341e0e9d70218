import { useEffect, useRef } from 'react';
import { onOnline } from '#/platform/device/on_online';

/** In milliseconds, before the first retry. Doubled after each that fails. */
const PAUSE = 2000;

/** Retries after a failure: less and less often, and at once when the network is back. */
export function useRetry(hasFailed: boolean, retry: () => void) {
  const again = useRef(retry);
  again.current = retry;
  const pause = useRef(PAUSE);
  useEffect(() => {
    if (!hasFailed) return;
    const timer = setTimeout(() => {
      pause.current *= 2; // only here: Android reports a changed network all day long
      again.current();
    }, pause.current);
    const endListening = onOnline(() => again.current());
    return () => {
      clearTimeout(timer);
      endListening();
    };
  }, [hasFailed]);
}
