import { expect, test } from 'vitest';
import { keyOfItem, RowTrack } from '#/base/views/row_track';

const trackOf = (items: readonly unknown[], track = new RowTrack()) => {
  track.lay(items.length, (row) => keyOfItem(items[row], row));
  return track;
};

test('places measured rows exactly and guesses the others from them', () => {
  const track = trackOf(Array.from({ length: 10_000 }, (_, id) => ({ id })));
  [100, 50, 60].forEach((height, row) => void track.measure(row, height));
  expect([0, 1, 2, 3, 4].map((row) => track.start(row))).toEqual([0, 100, 150, 210, 280]);
  expect([-5, 0, 99, 100, 209, 210].map((distance) => track.at(distance))).toEqual([0, 0, 0, 1, 2, 3]);
  expect(track.length).toBe(210 + 9997 * 70);
  expect(track.at(Number.MAX_SAFE_INTEGER)).toBe(9999);
  expect(track.at(track.start(5000))).toBe(5000);
});

test('rows keep their height when others come in above them or one is unfolded', () => {
  const [a, b, c] = [{}, {}, {}];
  const track = trackOf([a, b]);
  track.measure(0, 30);
  track.measure(1, 90);
  trackOf([c, a, b], track);
  expect(track.start(3) - track.start(1)).toBe(120);
  expect([track.measure(1, 30), track.measure(1, 200)]).toEqual([false, true]);
  expect(track.start(3) - track.start(1)).toBe(290);
});
