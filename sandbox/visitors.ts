import type { IncomingHttpHeaders } from 'node:http';
import { networkInterfaces } from 'node:os';

/** `web.localhost` is the name under which the app's frames load web pages. */
const LOOPBACK = ['localhost', 'web.localhost', '127.0.0.1', '[::1]'];

/**
 * False for requests of other web sites in the developer's browser, also of those whose host name leads to this machine:
 * they could read the answers. Requests that no page makes have no origin.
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
