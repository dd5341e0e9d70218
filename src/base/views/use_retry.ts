import { useEffect, useRef } from 'react';
import { connectivity } from '#/platform/device/connectivity';

/** In milliseconds, until the first retry. Each further one takes twice as long. */
const PAUSE = 2000;

/** Fetches again what hasn't come: less and less often, and at once when there is a network. */
export function useRetry(hasFailed: boolean, retry: () => void) {
  const again = useRef(retry);
  again.current = retry;
  const failures = useRef(0);
  useEffect(() => {
    if (!hasFailed) return;
    const timer = setTimeout(() => again.current(), PAUSE * 2 ** failures.current++);
    const endListening = connectivity.onChange((connection) => void (connection !== 'none' && again.current()));
    return () => {
      clearTimeout(timer);
      endListening();
    };
  }, [hasFailed]);
}
