import { linear } from './drawing';
import { during, ease, glint, glow, HIDDEN, part, rays } from './effects/stage';
import { thing } from './picture';
import type { Actor, MovieSource, Pose } from './svga';

const GOLD = '#ffcf5a';
/** On a user's seat, below the face. */
const LOW = 78;

const object = (name: string, size: number) => ({ body: thing(name, size), width: size, height: size, dots: 2 });

/** Coins that fly up at a moment, apart from each other, and fall. */
const coins = (count: number, size: number, far: number, [x, y]: [number, number], start: number, seconds: number) =>
  Array.from({ length: count }, (_, i): Actor => {
    const angle = -Math.PI * ((i + 0.5) / count);
    const way = far * (0.65 + 0.35 * ((i * 7) % 5) * 0.25);
    return {
      ...object('coin', size),
      at: (t) => {
        const age = part(t * seconds, start, start + 0.9 + 0.08 * (i % 4));
        if (age <= 0 || age >= 1) return HIDDEN;
        const gone = ease.out(age) * way;
        return {
          x: x + Math.cos(angle) * gone,
          y: y + Math.sin(angle) * gone + 0.5 * far * age * age,
          scale: 0.6 + 0.4 * ((i * 3) % 4) * 0.33,
          turn: 220 * age * Math.cos(angle),
          alpha: Math.min(1, 3 * (1 - age)),
        };
      },
    };
  });

/** It falls into the room, and bursts: its coins fly to the seats. */
function arrival(): MovieSource {
  const [seconds, middle, height, bursts] = [2.3, 187.5, 440, 1.55]; // below most faces
  const along = (pose: (now: number) => Pose) => (t: number) => pose(t * seconds);
  const light = (turn: number): Actor => ({
    ...rays(`packet ${turn}`, 380, '#ffe3a0'),
    at: along((now) => ({ x: middle, y: height, turn: now * turn, alpha: during(now, 0.35, seconds - 0.2, 0.3) })),
  });
  return {
    width: 375,
    height: 640,
    seconds,
    actors: [
      {
        ...glow(360, '#ff9a4d', 0.8),
        at: along((now) => ({ x: middle, y: height, alpha: during(now, 0.25, seconds - 0.1, 0.35) })),
      },
      light(16),
      light(-11),
      {
        ...object('red-envelope', 150),
        at: along((now) => {
          const fall = ease.over(part(now, 0, 0.5), 1.2);
          const shiver = part(now, 0.8, bursts);
          const burst = part(now, bursts, bursts + 0.25);
          return {
            x: middle,
            y: height - 560 * (1 - fall),
            scale: 0.9 + 0.08 * shiver + 0.5 * ease.out(burst),
            turn: -24 * (1 - fall) + 7 * shiver * Math.sin(now * 38),
            alpha: 1 - burst,
          };
        }),
      },
      ...coins(18, 34, 300, [middle, height], bursts, seconds),
      glint(60, [middle - 52, height - 58], 0.55, seconds),
      glint(44, [middle + 56, height + 30], 0.95, seconds),
    ],
  };
}

/**
 * It opens on the seat of somebody who gets a part of it. The app writes how much ("avatar"), and whose is the largest
 * ("content").
 */
function opening(): MovieSource {
  const [seconds, opens] = [3.4, 1.25];
  const along = (pose: (now: number) => Pose) => (t: number) => pose(t * seconds);
  const told = (y: number, from = opens) =>
    along((now) => ({
      x: 60,
      y,
      scale: 0.6 + 0.4 * ease.over(part(now, from, from + 0.3), 2),
      alpha: during(now, from, seconds - 0.05, 0.2),
    }));
  return {
    width: 120,
    height: 120,
    seconds,
    actors: [
      { ...glow(90, GOLD, 0.7), at: along((now) => ({ x: 60, y: LOW, alpha: during(now, 0.1, opens + 0.5, 0.3) })) },
      {
        ...object('red-envelope', 46),
        at: along((now) => {
          const burst = part(now, opens, opens + 0.25);
          return {
            x: 60,
            y: LOW,
            scale: ease.over(part(now, 0, 0.35), 2) * (1 + 0.4 * ease.out(burst)),
            turn: now > 0.5 ? 9 * Math.sin(now * 34) * part(now, 0.5, opens) : 0,
            alpha: 1 - burst,
          };
        }),
      },
      ...coins(10, 15, 60, [60, LOW], opens, seconds),
      {
        body: `<defs>${linear('plate', ['#ff5a4d', '#c9162f'])}</defs><rect x="1" y="1" width="82" height="21" rx="10.5" fill="url(#plate)" stroke="${GOLD}" stroke-width="1.2"/>`,
        width: 84,
        height: 23,
        dots: 4,
        at: told(82),
      },
      { body: '', key: 'avatar', width: 116, height: 26, at: told(82) },
      { body: '', key: 'content', width: 72, height: 18, at: told(103, opens + 0.25) },
    ],
  };
}

/** Diamonds for those on the mic of a room. */
export const redPacketMovies: Record<string, MovieSource> = {
  send_red_packet_start: arrival(),
  send_red_packet_end: opening(),
};
