import { createEvent, fireEvent, screen } from '@testing-library/react';

interface Place {
  pageX: number;
  pageY: number;
}

/** For tests: a finger on the glass, where it lifts and when. */
export function tapAt(label: string, place: Partial<Place>, timeStamp = performance.now()) {
  const button = screen.queryByLabelText(label) ?? screen.getByText(label);
  const click = createEvent.click(button);
  for (const [name, value] of Object.entries({ ...place, timeStamp })) Object.defineProperty(click, name, { value });
  fireEvent(button, click);
}
