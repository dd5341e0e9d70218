import type { ReactElement } from 'react';

/** Memoizes rows by their records, for lists whose rows don't change. */
export function drawnOnce<T extends object>(draw: (row: T) => ReactElement): (row: T) => ReactElement {
  const drawn = new WeakMap<T, ReactElement>();
  return (row) => {
    const known = drawn.get(row) ?? draw(row);
    drawn.set(row, known);
    return known;
  };
}
