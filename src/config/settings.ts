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
  http: {
    signSalt: 'StandInSalt4SignedBodiesOfTheSampleWorld0123456789abcdefghijklmn',
    giftSalt: 'sweetgifts',
    clientCode: '57a9d1a5a4d3b16e',
  },
  /** Beside the server itself: where files go, what is asked for the app's log, and what collects its analytics. */
  hosts: {
    upload: serverOrigin,
    trace: serverOrigin,
    analytics: serverOrigin,
    /** Certifies who somebody is. */
    cert: serverOrigin,
    /** Knows the remote configuration. */
    zt: serverOrigin,
    /** Another firm's, which compares faces. */
    tencentVerify: serverOrigin,
  },
  /** Encrypts what only the server may read, phone numbers above all. */
  serverKey: `-----BEGIN PUBLIC KEY-----
MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAy/wtGlfRUGQqc3kdnfgN
LeqXXeJ1EJCOfBTjz52QtPvnKxDn+ZJIxUH0FmWqtZ9uvCWbsZHa7HxvaEvkzEhA
sjxtIQ0ywJ3AyPCvFydzggakuXkl/mB8sgIYL8LuelavHewuU82cp5Pne+ObiTRa
CY+ABy7Nx31DhJHscFRL5fOZGfKmAiDJPu4Sw/IYzLYERdv5qcfviggeDajTpnYy
pJnbtVxcSIADuXNJki24bVE0ilOuOyZUmTWHhof/sMPK5VBzmqzz+87qeGaSnDh7
kT+eEXtbd2+T837lH2JEe8guLuBwwJkaXBXQwQpISPYVE5wKc7/YVOq7Hvq4my54
+wIDAQAB
-----END PUBLIC KEY-----`,
  /** Pictures on these hosts can be had reduced. */
  pictures: {
    scaler: `${serverOrigin}/imageproxy2/dimgm/scaleImage`,
    hosts: [`${serverOrigin}/sandbox/`, 'pictures.invalid'],
  },
  /** `iceServers` help apps to reach each other through the internet; in one network they need none. */
  stream: { url: `${socketOrigin}/stream`, appId: 1, appSign: 'stand-in', iceServers: [] as RTCIceServer[] },
  im: { url: `${socketOrigin}/im`, appKey: 'stand-in' },
  conn: { url: `${socketOrigin}/conn` },
  /** User id of the account that speaks for the house. */
  officialAccount: 10000,
};
