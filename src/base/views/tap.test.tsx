import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from './tap';
import { tapAt } from './test_taps';

test('a double tap counts once, also where the app was busy between its halves', () => {
  vi.useFakeTimers();
  const save = vi.fn(() => void vi.advanceTimersByTime(1000));
  render(<Tap guard="own" aria-label="保存" onPress={save} />);
  for (const timeStamp of [5000, 5150]) tapAt('保存', timeStamp);
  expect(save).toHaveBeenCalledTimes(1);
});

test('after a long press with a mouse only the click of its end is ignored', () => {
  vi.useFakeTimers();
  const [copy, open] = [vi.fn(), vi.fn()];
  render(<Tap aria-label="消息" onLongPress={copy} />);
  render(<Tap aria-label="主页" onPress={open} />);
  const click = (label: string, ms: number) => {
    const button = screen.getByLabelText(label);
    fireEvent.pointerDown(button);
    fireEvent.mouseDown(button, { buttons: 1 });
    vi.advanceTimersByTime(ms);
    fireEvent.mouseUp(button);
    fireEvent.click(screen.getByLabelText('主页')); // it may have come up below the mouse
  };
  click('消息', 1000);
  expect([copy.mock.calls.length, open.mock.calls.length]).toEqual([1, 0]);
  click('主页', 50);
  expect(open).toHaveBeenCalledTimes(1);
});
