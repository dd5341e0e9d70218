import { createEvent, fireEvent, screen } from '@testing-library/react';

/** For tests: a tap, and when the finger left the glass. */
export function tapAt(label: string, timeStamp = performance.now()) {
  const button = screen.getByLabelText(label);
  const click = createEvent.click(button);
  Object.defineProperty(click, 'timeStamp', { value: timeStamp });
  fireEvent(button, click);
}
