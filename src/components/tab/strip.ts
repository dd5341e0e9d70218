import type { Leap } from './tab_controller';

/** A tab's place in a row, in points. */
export interface Place {
  left: number;
  width: number;
}

export const middleOf = ({ left, width }: Place) => left + width / 2;

/** How far a row is scrolled that has a place in its middle, as far as its ends allow. */
export const centred = (place: number, window: number, length: number) =>
  Math.max(0, Math.min(place - window / 2, length - window));

/** What stands at a position between tabs that have a value each. */
export function between(values: readonly number[], position: number, leap?: Leap): number {
  const from = leap?.from ?? Math.floor(Math.max(0, Math.min(position, values.length - 1)));
  const to = leap?.to ?? from + 1;
  const share = Math.max(0, Math.min((position - from) / (to - from), 1));
  const [start = 0, end = start] = [values[from], values[to]];
  return start + (end - start) * share;
}
