/*
 * Checks the noon calculation by itself, and then the countdown on a fake clock that jumps over
 * noon between two ticks.
 */
import { act, render } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { BlindDateCountDownWidget, nextNoon } from './noon';

/**
 * Months count from 0, so 11 is December; day 32 rolls over to 1 January.
 */
const at = (day: number, hour: number, ...rest: number[]) => new Date(2026, 11, day, hour, ...rest).getTime();

// One second before noon, noon itself, which already belongs to the next day, and the end of a
// year.
test.each([
  [at(24, 11, 59, 59), at(24, 12)],
  [at(24, 12), at(25, 12)],
  [at(31, 13), at(32, 12)],
])('the next noon', (now, noon) => expect(nextNoon(now)).toBe(noon));

test('new cards are fetched once, when noon has passed, also where a tick comes late', () => {
  // One and a half seconds before noon; the countdown rounds down to 1.
  vi.useFakeTimers({ now: at(24, 11, 59, 58, 500) });
  const fetched: number[] = [];
  const listen = () => void fetched.push(Date.now());
  emiter.on('refresh_blind_date_data', listen);
  onTestFinished(() => emiter.off('refresh_blind_date_data', listen));
  const { container } = render(<BlindDateCountDownWidget />);
  expect(container.textContent).toBe('00:00:01');
  act(() => void vi.advanceTimersByTime(1000));
  expect(fetched).toEqual([]);
  // Moves the clock without firing the timer, as if a tick came late. Of the three ticks that
  // follow, only the first finds noon passed.
  vi.setSystemTime(at(24, 12, 0, 1));
  act(() => void vi.advanceTimersByTime(3000));
  expect(fetched).toHaveLength(1);
  expect(container.textContent).toMatch(/^23:59:5\d$/);
});
