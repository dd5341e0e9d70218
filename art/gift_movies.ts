import { linear, radial, times } from './drawing';
import { part } from './effects/stage';
import { movingBox } from './gift_box';
import { nobleSign, rebateGround } from './pictures/gifts';
import { drawAHeart } from './scrawl_movie';
import type { Actor, MovieSource } from './svga';

/** A shine passes over it now and then. */
const noble: MovieSource = {
  width: 55,
  height: 22,
  seconds: 2.8,
  actors: [
    { body: nobleSign, width: 55, height: 22, at: () => ({ x: 27.5, y: 11 }) },
    {
      body: `<defs>${linear('shine', ['#ffffff/0', '#ffffff/.8', '#ffffff/0'], [1, 0])}</defs><path d="M8 0H16L8 20H0Z" fill="url(#shine)"/>`,
      width: 16,
      height: 20,
      at: (t) => ({ x: 8 + 39 * part(t, 0.1, 0.35), y: 11, alpha: Math.sin(Math.PI * part(t, 0.1, 0.35)) }),
    },
  ],
};

const STAR = 'M10 0C10.9 6.6 13.4 9.1 20 10 13.4 10.9 10.9 13.4 10 20 9.1 13.4 6.6 10.9 0 10 6.6 9.1 9.1 6.6 10 0Z';

/** Light behind a gift that is announced: rays that turn, and sparks that come and go. */
function shine(rays: string, light: string, sparks: string[], count: number): MovieSource {
  const middle = 37.5;
  const wedge = (i: number) => `<path d="M37.5 37.5L33.6 0H41.4Z" transform="rotate(${(i * 360) / count} 37.5 37.5)"/>`;
  const places = [
    [11, 18, 0.05],
    [64, 13, 0.35],
    [67, 55, 0.6],
    [14, 60, 0.8],
    [40, 5, 0.5],
  ] as const;
  return {
    width: 75,
    height: 75,
    seconds: 2.4,
    actors: [
      {
        body: `<defs>${radial('light', [`${light}/.75`, `${light}/.25`, `${light}/0`])}</defs><circle cx="37.5" cy="37.5" r="36" fill="url(#light)"/>`,
        width: 75,
        height: 75,
        at: (t) => ({ x: middle, y: middle, scale: 0.86 + 0.1 * Math.sin(t * 2 * Math.PI) }),
      },
      {
        body: `<defs>${radial('fade', ['#fff', '#fff/.7', '#fff/0'])}<mask id="soft"><circle cx="37.5" cy="37.5" r="37.5" fill="url(#fade)"/></mask></defs><g fill="${rays}" mask="url(#soft)">${times(count, wedge)}</g>`,
        width: 75,
        height: 75,
        at: (t) => ({ x: middle, y: middle, turn: (t * 360) / count }),
      },
      ...sparks.map((colour, i): Actor => {
        const [x, y, start] = places[i] ?? places[0];
        return {
          body: `<path d="${STAR}" fill="${colour}"/>`,
          width: 20,
          height: 20,
          at: (t) => {
            const age = ((t - start + 1) % 1) / 0.5;
            const size = age < 1 ? Math.sin(Math.PI * age) : 0;
            return { x, y, scale: 0.6 * size, turn: 60 * age, alpha: size };
          },
        };
      }),
    ],
  };
}

/** Light that passes over a banner, and leaves it alone for a while. */
const scan: MovieSource = {
  width: 170,
  height: 40,
  seconds: 2.4,
  actors: [
    {
      body: `<defs>${linear('scan', ['#ffffff/0', '#ffffff/.55', '#ffffff/0'], [1, 0])}</defs><path d="M16 0H46L30 40H0Z" fill="url(#scan)"/>`,
      width: 46,
      height: 40,
      at: (t) => ({ x: -24 + 218 * part(t, 0.1, 0.5), y: 20, alpha: t > 0.1 && t < 0.5 ? 1 : 0 }),
    },
  ],
};

/** The button that sells diamonds, while some come back. */
const rebate: MovieSource = {
  width: 90,
  height: 30,
  seconds: 2.8,
  actors: [
    { body: rebateGround, width: 90, height: 30, at: () => ({ x: 45, y: 15 }) },
    {
      body: `<defs>${linear('gleam', ['#ffffff/0', '#ffffff/.7', '#ffffff/0'], [1, 0])}</defs><path d="M9 0H20L11 28H0Z" fill="url(#gleam)"/>`,
      width: 20,
      height: 28,
      at: (t) => ({ x: 16 + 58 * part(t, 0.1, 0.4), y: 15, alpha: Math.sin(Math.PI * part(t, 0.1, 0.4)) }),
    },
  ],
};

/** What moves around the gifts of a room. */
export const giftMovies: Record<string, MovieSource> = {
  gift_box: movingBox,
  gift_wrap_noble: noble,
  gift_tip_scan: scan,
  gift_tip_shine_mid: shine('#ffd9e6', '#ff7aa2', ['#ffffff', '#ffe3ec', '#fff0c4'], 10),
  gift_tip_shine_high: shine('#ffe9a8', '#ffb638', ['#ffffff', '#fff0c4', '#ffd36e', '#ffffff', '#ffe3ec'], 12),
  recharge_back_diamond: rebate,
  scrawl_send_hint: drawAHeart,
};
