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
  for (const times of [0, 1]) {
    touch(place);
    expect(turn).toHaveBeenCalledTimes(times);
  }
});

test('a second tap doesn’t take somebody off the black list whom the first has put there', () => {
  vi.useFakeTimers();
  const turn = vi.fn();
  const box = (value: boolean) => <Toggle aria-label="加入黑名单" value={value} onValueChange={turn} />;
  const { rerender } = render(box(false));
  act(() => vi.advanceTimersByTime(5000));
  touch();
  rerender(box(true));
  touch();
  expect(turn.mock.calls).toEqual([[true]]);
  touch();
  expect(turn.mock.calls).toEqual([[true], [false]]);
});

function touch(place = { pageX: 320, pageY: 230 }) {
  act(() => vi.advanceTimersByTime(350));
  const target = screen.getByRole('switch');
  const finger = [{ identifier: 0, target, ...place }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  fireEvent.click(target);
}
