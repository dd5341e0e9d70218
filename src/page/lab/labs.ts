import type { ComponentType } from 'react';

/** Pages for trying things out, in development builds only: `?lab=NAME` in the address opens one. */
export const labs: Record<string, () => Promise<{ default: ComponentType }>> = {
  navigation: () => import('./navigation'),
  im: () => import('./im'),
  messages: () => import('./messages'),
  chat: () => import('./chat'),
  stream: () => import('./stream'),
  room: () => import('./room'),
  public_screen: () => import('./public_screen'),
  mic: () => import('./mic'),
  stream_bench: () => import('./stream_bench'),
  phone: () => import('./phone'),
  channels: () => import('./channels'),
  art: () => import('./art'),
  gallery: () => import('./gallery'),
  rows: () => import('./rows'),
  people: () => import('./people'),
  requests: () => import('./requests'),
  home: () => import('./home'),
  links: () => import('./links'),
  moments: () => import('./moments'),
  visitors: () => import('./visitors'),
  wallet: () => import('./wallet'),
  login: () => import('./login'),
  common: () => import('./common'),
  config: () => import('./config'),
};
