import { expect, test } from 'vitest';
import { CropPlace } from './crop_place';

test.each([
  ['as it comes, its middle', { x: 0, y: 0 }, 1, { x: 250, y: 0, width: 500, height: 500 }],
  ['at its left end', { x: 150, y: 0 }, 1, { x: 0, y: 0, width: 500, height: 500 }],
  ['beyond its right end', { x: -400, y: 0 }, 1, { x: 500, y: 0, width: 500, height: 500 }],
  ['at twice the size', { x: 0, y: 0 }, 2, { x: 375, y: 125, width: 250, height: 250 }],
])('of a picture twice as wide as high is seen, %s', (_, at, scale, rect) => {
  const place = new CropPlace({ path: '', width: 1000, height: 500 }, 300);
  place.set(place.within(at, scale), scale);
  expect(place.rect).toEqual(rect);
});
