import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { BackArrow } from './back_arrow';

function tap() {
  const arrow = screen.getByLabelText('返回');
  const click = createEvent.click(arrow);
  for (const [name, value] of Object.entries({ pageX: 30, pageY: 60, timeStamp: performance.now() }))
    Object.defineProperty(click, name, { value });
  fireEvent(arrow, click);
}

test.each([
  ['whoever goes back through several pages taps on at once', 350, 1],
  ['a double tap leads back from one page', 150, 0],
])('%s', (_who, ms, times) => {
  vi.useFakeTimers();
  vi.advanceTimersByTime(5000);
  const above = render(<BackArrow onPress={() => {}} />);
  tap();
  above.unmount();
  const back = vi.fn();
  render(<BackArrow onPress={back} />);
  vi.advanceTimersByTime(ms);
  tap();
  expect(back).toHaveBeenCalledTimes(times);
});
