import type { ReactElement } from 'react';

/** Draws each row once, for lists whose rows stay as they are while others come. */
export function drawnOnce<T extends object>(draw: (row: T) => ReactElement): (row: T) => ReactElement {
  const drawn = new WeakMap<T, ReactElement>();
  return (row) => {
    const known = drawn.get(row) ?? draw(row);
    drawn.set(row, known);
    return known;
  };
}
