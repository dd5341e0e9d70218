import { expect, test, vi } from 'vitest';
import { Controller } from '#/base/controller';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import { untilAnswered, untilTold } from './until_told';

class Page extends Controller {}

test.each<
  [what: string, meanwhile: (page: Page, connect: (now: Connection) => void) => unknown, asked: number, told?: string]
>([
  ['asks again, each time after a longer pause', () => vi.advanceTimersByTimeAsync(6000), 3, 'news'],
  ['doesn’t hurry', () => vi.advanceTimersByTimeAsync(5900), 2],
  ['asks at once when the network is back', (_page, connect) => connect('wifi'), 2],
  ['… but not when it goes', (_page, connect) => connect('none'), 1],
  ['asks for nobody who has left', (page) => [page.end(), vi.advanceTimersByTime(9000)], 1],
])('%s', async (_what, meanwhile, asked, told) => {
  vi.useFakeTimers();
  const listeners = new Set<(now: Connection) => void>();
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  });
  const page = new Page().begin();
  const ask = vi.fn(async () => (ask.mock.calls.length > 2 ? 'news' : undefined));
  let result: string | undefined;
  const end = untilTold(page, ask).then((given) => {
    result = given;
  });
  await vi.advanceTimersByTimeAsync(0);
  await meanwhile(page, (now) => {
    for (const tell of [...listeners]) tell(now);
  });
  await vi.advanceTimersByTimeAsync(0);
  expect([ask.mock.calls.length, result]).toEqual([asked, told]);
  page.end();
  await end;
  expect([listeners.size, vi.getTimerCount()]).toEqual([0, 0]);
});

test('what has failed for an hour is there half a minute after the servers', async () => {
  vi.useFakeTimers();
  const page = new Page().begin();
  let isWell = false;
  const coming = untilTold(page, async () => isWell || undefined);
  await vi.advanceTimersByTimeAsync(3_600_000);
  isWell = true;
  await vi.advanceTimersByTimeAsync(30_000);
  page.end();
  expect(await coming).toBe(true);
});

test('what isn’t wanted any more isn’t asked for again', async () => {
  vi.useFakeTimers();
  const page = new Page().begin();
  let isWanted = true;
  const ask = vi.fn(async () => ({ isUnknown: true }));
  const coming = untilAnswered(page, ask, () => isWanted);
  await vi.advanceTimersByTimeAsync(1000);
  isWanted = false;
  await vi.advanceTimersByTimeAsync(1000);
  expect([await coming, ask.mock.calls.length]).toEqual([{ isUnknown: true }, 1]);
  page.end();
});
