import { useEffect, useState } from 'react';

/** False for the first moment of a view: what isn't in sight can be drawn later. */
export function useRest() {
  const [isAtRest, setAtRest] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setAtRest(true), 120);
    return () => clearTimeout(timer);
  }, []);
  return isAtRest;
}
