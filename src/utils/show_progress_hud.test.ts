import { beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp, showDialog } from '#/base/navigation';
import { ShowProgressHud } from './show_progress_hud';

let seen: string[];
beforeEach(() => {
  vi.useFakeTimers();
  seen = [];
  vi.spyOn(ShowProgressHud, 'showProgressHud').mockImplementation(async () => void seen.push('shown'));
  vi.spyOn(ShowProgressHud, 'dismissHud').mockImplementation(async () => void seen.push('gone'));
});

test.each<[ms: number, outcome: 'answered' | 'failed', seen: string[]]>([
  [200, 'answered', []],
  [2000, 'answered', ['shown', 'gone']],
  [2000, 'failed', ['shown', 'gone']],
])('of %i ms until something has %s, the user sees %j', async (ms, outcome, expected) => {
  const work = new Promise((answer, fail) => setTimeout(outcome === 'answered' ? answer : fail, ms));
  const ended = ShowProgressHud.during(work).catch(() => {});
  await vi.advanceTimersByTimeAsync(ms - 1);
  expect(ShowProgressHud.isAwaited).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  await ended;
  expect([seen, ShowProgressHud.isAwaited]).toEqual([expected, false]);
});

test('nothing lies over a question that belongs to what he waits for', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  const ended = ShowProgressHud.during(Promise.resolve().then(() => showDialog(null)));
  await vi.advanceTimersByTimeAsync(1000);
  nav.current.close();
  await ended;
  expect(seen).toEqual([]);
});

test('what ends sooner leaves the sign to what still takes its time', async () => {
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const both = [2000, 1000].map((ms) => ShowProgressHud.during(wait(ms)));
  await vi.advanceTimersByTimeAsync(1500);
  expect(seen).toEqual(['shown', 'shown']);
  await vi.advanceTimersByTimeAsync(500);
  await Promise.all(both);
  expect(seen).toEqual(['shown', 'shown', 'gone']);
});
