import { expect, test } from 'vitest';
import { BeautyPainter, type Look } from './beauty_painter';

const WIDTH = 192;
const HEIGHT = 192;
const plain: Look = { smooth: 0, white: 0, redden: 0, pink: 0 };
const SKIN = [224, 172, 140];
const WALL = [70, 96, 150];

/** Skin with pores at the left, a wall at the right, and an eye in the middle of the skin. */
function picture() {
  const bytes = new Uint8ClampedArray(4 * WIDTH * HEIGHT);
  for (let y = 0, at = 0; y < HEIGHT; y++)
    for (let x = 0; x < WIDTH; x++, at += 4) {
      const isEye = Math.hypot(x - 48, y - 96) < 8;
      const pore = (x + 3 * y) % 5 ? 0 : -12;
      const colour = isEye ? [30, 24, 22] : x < 96 ? SKIN.map((part) => part + pore) : WALL;
      bytes.set([...colour, 255], at);
    }
  return { bytes, width: WIDTH, height: HEIGHT };
}

function painted(look: Partial<Look>) {
  const pixels = picture();
  new BeautyPainter().change(pixels, { ...plain, ...look });
  const light = (x: number, y: number) => pixels.bytes[4 * (y * WIDTH + x) + 1] ?? 0;
  const cheek = Array.from({ length: 400 }, (_, i) => light(20 + (i % 20), 30 + Math.floor(i / 20)));
  return {
    pores: Math.max(...cheek) - Math.min(...cheek),
    cheek: cheek.reduce((all, one) => all + one, 0) / cheek.length,
    eye: light(48, 96),
    wall: light(150, 96),
  };
}

test('skin loses its pores and becomes lighter; eyes and walls stay as they are', () => {
  const before = painted({});
  expect([before.pores, before.eye, before.wall]).toEqual([12, 24, 96]);

  const smooth = painted({ smooth: 1 });
  expect(smooth.pores).toBeLessThan(3);
  expect(Math.abs(smooth.cheek - before.cheek)).toBeLessThan(3);
  expect([smooth.eye, smooth.wall]).toEqual([24, 96]);

  const white = painted({ white: 1 });
  expect(white.cheek - before.cheek).toBeGreaterThan(15);
  expect(white.wall - before.wall).toBeLessThan(8);
});
