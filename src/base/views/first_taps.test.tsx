import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FirstTaps } from './first_taps';

test('a dialog that comes up by itself takes taps after half a second', () => {
  vi.useFakeTimers();
  const { container } = render(<FirstTaps />);
  const isCoveredAfter = (ms: number) => {
    act(() => vi.advanceTimersByTime(ms));
    return !!container.firstElementChild;
  };
  expect([isCoveredAfter(400), isCoveredAfter(100)]).toEqual([true, false]);
});
