import type { ReactNode } from 'react';

/** What journeys and measurements open, in development builds only: `?lab=NAME` in the address opens one. */
export const labs: Record<string, () => Promise<{ default: () => ReactNode }>> = {
  gallery: () => import('./gallery'),
  rows: () => import('./rows'),
  people: () => import('./people'),
  navigation: () => import('./navigation'),
  phone: () => import('./phone'),
  im: () => import('./im'),
  stream: () => import('./stream'),
  stream_bench: () => import('./stream_bench'),
  home: () => import('./home'),
  pages: () => import('./pages'),
  links: () => import('./links'),
  chat: () => import('./chat'),
  moments: () => import('./moments'),
  marriage_cards: () => import('./marriage_cards'),
  wallet: () => import('./wallet'),
};
