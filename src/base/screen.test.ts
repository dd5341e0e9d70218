import { afterEach, expect, test } from 'vitest';
import { screen, w } from './screen';

const { width: own } = screen;
afterEach(() => {
  screen.width = own;
});

test.each([320, 360, 390, 393, 402, 411, 414, 428, 430])(
  'a phone %i wide keeps the last item of a full row',
  (width) => {
    screen.width = width;
    for (const [items, each] of [
      [3, 125],
      [4, 86.25],
      [5, 67],
      [8, 41.9],
    ] as const) {
      let place = 0;
      for (let i = 0; i < items; i++) place = Math.fround(place + Math.fround(w(each)));
      expect(place).toBeLessThanOrEqual(Math.fround(w(items * each)));
    }
  },
);
