import type { Leap } from './tab_controller';

/** A tab's place in a row, in points. */
export interface Place {
  left: number;
  width: number;
}

export const middleOf = ({ left, width }: Place) => left + width / 2;

/** The scroll offset that brings a place to the middle of the window, as far as the row's ends allow. */
export const centred = (place: number, window: number, length: number) =>
  Math.max(0, Math.min(place - window / 2, length - window));

/** The value at a position between tabs, from the values of the tabs. */
export function between(values: readonly number[], position: number, leap?: Leap): number {
  const from = leap?.from ?? Math.floor(Math.max(0, Math.min(position, values.length - 1)));
  const to = leap?.to ?? from + 1;
  const share = Math.max(0, Math.min((position - from) / (to - from), 1));
  const [start = 0, end = start] = [values[from], values[to]];
  return start + (end - start) * share;
}
