import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from './tap';

test('a double tap counts once, also where the app was busy between its halves', () => {
  vi.useFakeTimers();
  const save = vi.fn(() => void vi.advanceTimersByTime(1000));
  render(<Tap guard="own" aria-label="保存" onPress={save} />);
  const button = screen.getByLabelText('保存');
  for (const timeStamp of [5000, 5150]) {
    const tap = createEvent.click(button);
    Object.defineProperty(tap, 'timeStamp', { value: timeStamp });
    fireEvent(button, tap);
  }
  expect(save).toHaveBeenCalledTimes(1);
});
