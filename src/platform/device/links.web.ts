import type { Links } from './links';

/** A browser hands over what stands as `?link=quelvar://…` in the app's own address. */
export const links: Links = {
  first: async () => new URLSearchParams(globalThis.location?.search).get('link'),
  onLink: () => () => {},
};
