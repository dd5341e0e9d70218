import { serverOrigin } from '#/platform/server_origin';

const socketOrigin = serverOrigin.replace(/^http/, 'ws');

/**
 * Addresses, keys and salts of the services that the app talks to. These values belong to the stand-in server;
 * none is a secret of a real service.
 */
export const settings = {
  /** Development builds have pages for trying things out; so have the exports that tests run on. */
  labPages: __DEV__ || process.env.EXPO_PUBLIC_LAB === '1',
  server: serverOrigin,
  stream: { url: `${socketOrigin}/stream`, appId: 1, appSign: 'stand-in' },
  im: { url: `${socketOrigin}/im`, appKey: 'stand-in' },
  conn: { url: `${socketOrigin}/conn` },
};
