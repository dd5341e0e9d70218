import { seeded } from '../drawing';
import type { Actor } from '../svga';
import type { At } from './meeting';
import { blend, type Drawing, HIDDEN, part } from './stage';

interface Fall {
  seed: string;
  count: number;
  /** When the first and the last one start. */
  from: number;
  to: number;
  /** How much of them is there by now. */
  shown: (now: number) => number;
}

/** Light things that tumble down the whole screen; the large ones are near and faster. */
export function falling(at: At, drawings: readonly Drawing[], { seed, count, from, to, shown }: Fall): Actor[] {
  const random = seeded(seed);
  return Array.from({ length: count }, (_, i) => {
    const [x, start, near, phase] = [random() * 375, blend(from, to, random()), random() ** 2, random() * 6];
    return at(drawings[i % drawings.length] as Drawing, 0, (now) => {
      const way = part(now, start, start + 2.9 - near);
      if (way <= 0 || way >= 1) return HIDDEN;
      return {
        x: x + 34 * Math.sin(way * 6 + phase),
        y: -30 + 880 * way,
        scaleX: (0.45 + 0.9 * near) * Math.cos(way * 9 + phase),
        scaleY: 0.45 + 0.9 * near,
        turn: 200 * way + phase * 50,
        alpha: shown(now),
      };
    });
  });
}
