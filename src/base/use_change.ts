import { useLayoutEffect, useRef } from 'react';

/** Calls `tell` each time when `value` is another one, before that is drawn. */
export function useChange(value: unknown, tell: () => void) {
  const last = useRef(value);
  useLayoutEffect(() => {
    if (last.current === value) return;
    last.current = value;
    tell();
  });
}
