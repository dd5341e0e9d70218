import { useEffect, useState } from 'react';
import { useShown } from './shown';

/** The time in milliseconds, drawn anew each second while the view can be seen. */
export function useNow(): number {
  const isShown = useShown();
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!isShown) return;
    const tick = () => setNow(Date.now());
    tick(); // it may have been hidden for long
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [isShown]);
  return now;
}
