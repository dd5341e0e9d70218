/*
 * Checks isWelcome with pairs of host and origin headers: a table of askers for the default
 * loopback address, then a phone's request for a server that listens on the network.
 */
import { networkInterfaces } from 'node:os';
import { expect, test } from 'vitest';
import { isWelcome } from './visitors';

/**
 * The first outside IPv4 address of this machine. It is undefined without a network, and then the
 * last test is skipped.
 */
const own = Object.values(networkInterfaces())
  .flat()
  .find((it) => it?.family === 'IPv4' && !it.internal)?.address;

test.each([
  ['a program', 'localhost:8080', undefined, true],
  ['the app', 'localhost:8080', 'http://localhost:8080', true],
  ['the app by number', '127.0.0.1:8080', 'http://127.0.0.1:8080', true],
  ['a web page in the app', 'web.localhost:8080', 'http://web.localhost:8080', true],
  ['another web site', 'localhost:8080', 'https://example.com', false],
  ['another server of this machine', 'localhost:8080', 'http://localhost:3000', false],
  ['a page that hides where it is from', 'localhost:8080', 'null', false],
  ['a web site whose name leads here', 'example.com:8080', 'http://example.com:8080', false],
  ['a request without a host', undefined, undefined, false],
])('%s asks', (_, host, origin, answered) => {
  expect(isWelcome({ host, origin })).toBe(answered);
});

test.runIf(own)('phones in the local network are let in only where the server is open to them', () => {
  const phone = { host: `${own}:8080`, origin: `http://${own}:8080` };
  // Without a second argument the server counts as listening on loopback, so only the second call
  // accepts the machine's own address.
  expect([isWelcome(phone), isWelcome(phone, '0.0.0.0')]).toEqual([false, true]);
  // No origin is given here, so the refusal comes from the host name alone.
  expect(isWelcome({ host: 'example.com:8080' }, '0.0.0.0')).toBe(false);
});
