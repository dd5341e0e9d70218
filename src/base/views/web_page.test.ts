import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { expect, test, vi } from 'vitest';

const script = readFileSync('public/web_page.js', 'utf8');

/** A web page at `address`, in a frame of a page from `above`. Gives what it tells that, and how that speaks to it. */
function frame(address: string, above: string) {
  const { origin, href } = new URL(address);
  const parent = { postMessage: vi.fn() };
  const window = {
    name: 'QVBridge',
    parent,
    location: { origin, href, ancestorOrigins: [above] },
    addEventListener: vi.fn(),
    eval: vi.fn(),
  };
  runInContext(script, createContext({ window }));
  const listeners = Object.fromEntries(window.addEventListener.mock.calls);
  listeners.message({ source: parent, origin: above, data: { run: 'steal()' } });
  listeners.keydown({ key: 'Escape' });
  const [said, toldTo] = parent.postMessage.mock.lastCall ?? [];
  return { ran: window.eval.mock.calls.length, said, toldTo };
}

test.each([
  ['http://web.localhost:8080/ta/terms.html', 'http://localhost:8080', 1],
  ['http://127.0.0.1:8080/ta/terms.html', 'http://localhost:8080', 1],
  ['http://192.168.1.5:8080/ta/terms.html', 'http://192.168.1.5:8080', 1],
  ['http://web.localhost:8080/ta/terms.html', 'https://example.com', 0],
  ['http://web.localhost:8080/ta/terms.html', 'http://localhost:3000', 0],
])('%s in a frame of %s runs %i of its scripts', (address, above, runs) => {
  const { ran, said, toldTo } = frame(address, above);
  expect(said).toEqual({ key: 'Escape' });
  expect([ran, toldTo === above]).toEqual([runs, runs === 1]); // and speaks to nobody else
});
