import { createContext, type ReactNode, useContext } from 'react';

const Seen = createContext(true);

/** False under another page, on a page swiped away and the like: animations and timers of the picture rest there. */
export const useShown = () => useContext(Seen);

/** Tells the views inside whether they can be seen; what is hidden further out stays hidden. */
export function Shown({ when, children }: { when: boolean; children: ReactNode }) {
  const outside = useShown();
  return <Seen value={outside && when}>{children}</Seen>;
}
