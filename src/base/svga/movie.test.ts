import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { bytes, floats, int } from '../../../art/protobuf';
import { svga } from '../../../art/svga';
import { type Matrix, readMovie } from './movie';

const made = svga({
  width: 100,
  height: 50,
  fps: 10,
  seconds: 0.4,
  actors: [
    {
      body: '<rect width="20" height="10" fill="#f00"/>',
      width: 20,
      height: 10,
      at: (t) => ({ x: 40 + 40 * t, y: 25, scale: 2, alpha: t < 0.5 ? 1 : 0 }),
    },
  ],
});

test('reads size, speed, pictures and the way of each sprite', async () => {
  const movie = readMovie(await made);
  expect(movie).toMatchObject({ width: 100, height: 50, fps: 10, frames: 4 });
  expect([...(movie.images.get('p0')?.subarray(1, 4) ?? [])]).toEqual([...Buffer.from('PNG')]);
  const [sprite] = movie.sprites;
  expect(sprite?.image).toBe('p0');
  expect(sprite?.frames.map((frame) => frame.alpha)).toEqual([1, 1, 0, 0]);
  expect(sprite?.frames[1]).toMatchObject({ width: 20, height: 10, matrix: [2, 0, 0, 2, 30, 15] satisfies Matrix });
});

test('a frame can keep the shapes of an earlier one, also after frames that show nothing', () => {
  const red = bytes(1, floats(1, 0, 0, 0.5));
  const box = bytes(5, Buffer.concat([int(1, 1), bytes(3, floats(1, 2, 30, 40, 5)), bytes(10, red)]));
  const keep = bytes(5, int(1, 3));
  const frames = [
    Buffer.concat([floats(1), box]),
    Buffer.alloc(0),
    Buffer.concat([floats(1), bytes(4, 'M0 0H9V9Z'), keep]),
  ];
  const sprite = bytes(4, Buffer.concat(frames.map((frame) => bytes(2, frame))));
  const size = bytes(2, Buffer.concat([floats(10, 10), int(3, 20), int(4, 3)]));
  const [first, second, third] = readMovie(deflateSync(Buffer.concat([size, sprite]))).sprites[0]?.frames ?? [];
  expect(first?.shapes).toMatchObject([{ rect: [1, 2, 30, 40, 5], fill: 'rgba(255,0,0,0.5)' }]);
  expect(second?.alpha).toBe(0);
  expect(third).toMatchObject({ clip: 'M0 0H9V9Z' });
  expect(third?.shapes).toBe(first?.shapes);
});

test.each([
  ['no bytes', new Uint8Array()],
  ['a web page', new TextEncoder().encode('<!doctype html>')],
  ['nothing in it', deflateSync(Buffer.alloc(0))],
  ['a field longer than the file', deflateSync(Buffer.from([0x22, 200, 1, 0]))],
  ['a number that never ends', deflateSync(Buffer.from([0x20, 255, 255]))],
])('refuses %s', (_, file) => {
  expect(() => readMovie(file)).toThrow();
});

const ellipse = bytes(5, bytes(4, floats(9)));
const lasting = (frames: number, ...size: [number, number]) =>
  Buffer.concat([bytes(2, Buffer.concat([floats(...size), int(4, frames)])), bytes(4, Buffer.alloc(0))]);
test.each([
  ['unpacks to 40 MB', bytes(3, Buffer.alloc(40 << 20))],
  ['has a million fields', bytes(4, Buffer.alloc(2 << 20, 8))],
  ['lasts for a year', lasting(630_000_000, 9, 9)],
  ['is as large as a town', lasting(9, 1e6, 1e6)],
  ['draws 6000 shapes at once', bytes(4, bytes(2, Buffer.concat(new Array(6000).fill(ellipse))))],
])('refuses a small file that %s', (_, much) => {
  const file = deflateSync(much);
  expect(file.length).toBeLessThan(50_000);
  expect(() => readMovie(file)).toThrow('too large');
});
