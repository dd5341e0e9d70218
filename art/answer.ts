import { linear } from './drawing';
import { icon } from './picture';
import type { MovieSource } from './svga';

/** A phone that rings: somebody waits for an answer. */
export const inviteConfirm: MovieSource = {
  width: 56,
  height: 56,
  seconds: 1.5,
  actors: [
    ...[0, 0.5].map((start) => ({
      body: '<circle cx="28" cy="28" r="26" fill="none" stroke="#fff" stroke-width="2"/>',
      width: 56,
      height: 56,
      at: (t: number) => {
        const age = (t + start) % 1;
        return { x: 28, y: 28, scale: 0.5 + 0.5 * age, alpha: 0.7 * (1 - age) };
      },
    })),
    {
      body: `<defs>${linear('phone', ['#ffffff', '#eafff3'])}</defs>${icon('phone-fill', 28, '#ffffff')}`,
      width: 28,
      height: 28,
      at: (t: number) => ({ x: 28, y: 28, turn: t < 0.5 ? 16 * Math.sin(t * 12 * Math.PI) * (1 - 2 * t) : 0 }),
    },
  ],
};
