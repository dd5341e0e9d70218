import type { IncomingHttpHeaders } from 'node:http';
import { networkInterfaces } from 'node:os';

/** `web.localhost` is the name under which the app's frames load web pages. */
const LOOPBACK = ['localhost', 'web.localhost', '127.0.0.1', '[::1]'];

/**
 * Whether a request means this server and comes from one of its own pages. Any web site that a developer looks at could
 * send some, and one whose name leads here could read the answers. Requests that come from no page have no origin.
 */
export function isWelcome({ host = '', origin }: IncomingHttpHeaders, listensAt?: string): boolean {
  const name = host.replace(/:\d+$/, '');
  const isHere = LOOPBACK.includes(name) || (isOpen(listensAt) && [listensAt, ...ownAddresses()].includes(name));
  return isHere && (origin === undefined || origin.replace('//web.', '//') === `http://${host.replace(/^web\./, '')}`);
}

const isOpen = (address = '127.0.0.1') => !LOOPBACK.includes(address);

const ownAddresses = () =>
  Object.values(networkInterfaces()).flatMap((all = []) =>
    all.map(({ family, address }) => (family === 'IPv6' ? `[${address}]` : address)),
  );
