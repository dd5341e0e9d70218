import type { Links } from './links';

/** In browsers the link is in the app's own address: `?link=quelvar://…`. */
export const links: Links = {
  first: async () => new URLSearchParams(globalThis.location?.search).get('link'),
  onLink: () => () => {},
};
