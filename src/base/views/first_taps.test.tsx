import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FirstTaps } from './first_taps';

test('whoever taps on and on answers nothing that has come up under his finger', () => {
  vi.useFakeTimers();
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const { container } = render(<FirstTaps />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  for (let i = 0; i < 5; i++) {
    pass(200);
    const target = container.firstElementChild as Element;
    const finger = [{ identifier: 0, target, pageX: 9, pageY: 9, clientX: 9, clientY: 9 }];
    fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
    fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
  }
  pass(399);
  expect(container.firstElementChild).not.toBeNull();
  pass(1);
  expect(container.firstElementChild).toBeNull();
});
