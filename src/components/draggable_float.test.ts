import { expect, test } from 'vitest';
import { screen, w } from '#/base/screen';
import { placeOfRest } from './draggable_float';

const float = { width: 150, height: 40, inset: 10, bottomInset: 110 };
const glass = { ...screen, width: 360, height: 640 };
const top = w(90);

test.each([
  ['the left side', [20, 300], [10, 300]],
  ['the left side, below the title', [20, 96], [10, 96]],
  ['the upper edge', [200, 20], [200, top]],
  ['the lower edge', [20, 600], [10, 530]],
  ['the right side', [205, 400], [200, 400]],
  ['the right side, above the lower bar', [209, 545], [200, 530]],
] as const)('rests at %s', (_, [x, y], [left, end]) => {
  expect(placeOfRest({ x, y }, float, glass)).toEqual({ x: left, y: end });
});
