export type Host = 'android' | 'ios';

/** A browser passes for an Android phone, with `?os=ios` in the address for an iPhone. */
export const hostPlatform = (): Host =>
  new URLSearchParams(globalThis.location?.search).get('os') === 'ios' ? 'ios' : 'android';
