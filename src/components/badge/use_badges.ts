import { useEffect, useRef, useState } from 'react';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';

export const sumOf = (types: readonly BadgeType[]) =>
  types.reduce((total, type) => total + BadgeManager.instance.getBadgeCount(type), 0);

/** The sum of some counts. `onCount` is called at the start and after each change. */
export function useBadges(types: readonly BadgeType[], onCount?: () => void): number {
  const [count, setCount] = useState(() => sumOf(types));
  const latest = useRef(onCount);
  latest.current = onCount;
  useEffect(() => {
    const recount = () => {
      setCount(sumOf(types));
      latest.current?.();
    };
    recount();
    for (const type of types) BadgeManager.instance.on(type, recount);
    return () => {
      for (const type of types) BadgeManager.instance.off(type, recount);
    };
  }, [types]);
  return count;
}
