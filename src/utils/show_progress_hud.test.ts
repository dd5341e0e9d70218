import { expect, test, vi } from 'vitest';
import { ShowProgressHud } from './show_progress_hud';

test.each<[ms: number, outcome: 'answered' | 'failed', seen: string[]]>([
  [200, 'answered', []],
  [2000, 'answered', ['shown', 'gone']],
  [2000, 'failed', ['shown', 'gone']],
])('of %i ms until something has %s, the user sees %j', async (ms, outcome, expected) => {
  vi.useFakeTimers();
  const seen: string[] = [];
  vi.spyOn(ShowProgressHud, 'showProgressHud').mockImplementation(async () => void seen.push('shown'));
  vi.spyOn(ShowProgressHud, 'dismissHud').mockImplementation(async () => void seen.push('gone'));
  const work = new Promise((answer, fail) => setTimeout(outcome === 'answered' ? answer : fail, ms));
  const ended = ShowProgressHud.during(work).catch(() => {});
  await vi.advanceTimersByTimeAsync(ms - 1);
  expect(ShowProgressHud.isAwaited).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  await ended;
  expect([seen, ShowProgressHud.isAwaited]).toEqual([expected, false]);
});
