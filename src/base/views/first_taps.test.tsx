import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FirstTaps } from './first_taps';

/** Until it is in sight, in milliseconds: nobody can have seen it before. */
const FRAME = 17;

test.each([
  ['whoever taps on answers nothing that has come up under his finger', 0, [200, 200, 200], 400],
  ['but a button that he taps again and again isn’t dead', 0, [200, 200, 200, 200, 200], 200],
  ['nor does a tap on a card that still comes have it answer the next one sooner', 600, [50], 650],
  ['whoever has not tapped can answer it as soon as he has seen it', 600, [], 700],
])('%s', (_who, after, taps, left) => {
  vi.useFakeTimers();
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const { container } = render(<FirstTaps after={after} />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  pass(FRAME);
  for (const ms of taps) {
    pass(ms);
    const target = container.firstElementChild as Element;
    const finger = [{ identifier: 0, target, pageX: 9, pageY: 9, clientX: 9, clientY: 9 }];
    fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
    fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
  }
  pass(left - 1);
  expect(container.firstElementChild).not.toBeNull();
  pass(1);
  expect(container.firstElementChild).toBeNull();
});
