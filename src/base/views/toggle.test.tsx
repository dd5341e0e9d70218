import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from './tap';
import { tapAt } from './test_taps';
import { Toggle } from './toggle';

test('a second tap turns no switch of the page to which the first has led', () => {
  vi.useFakeTimers();
  const turn = vi.fn();
  const place = { pageX: 320, pageY: 388 };
  const before = render(<Tap aria-label="举报" onPress={() => {}} />);
  act(() => vi.advanceTimersByTime(5000));
  tapAt('举报', place);
  before.unmount();
  render(<Toggle aria-label="同时拉黑对方" value onValueChange={turn} />);
  const box = screen.getByRole('switch');
  for (const times of [0, 1]) {
    act(() => vi.advanceTimersByTime(350));
    const finger = [{ identifier: 0, target: box, ...place }];
    fireEvent.touchStart(box, { touches: finger, changedTouches: finger });
    fireEvent.click(box);
    expect(turn).toHaveBeenCalledTimes(times);
  }
});
