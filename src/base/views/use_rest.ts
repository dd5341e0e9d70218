import { useEffect, useState } from 'react';

/** False while something comes up, and has enough to draw with what is in sight. */
export function useRest() {
  const [isAtRest, setAtRest] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setAtRest(true), 120);
    return () => clearTimeout(timer);
  }, []);
  return isAtRest;
}
