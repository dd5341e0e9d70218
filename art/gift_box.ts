import { linear } from './drawing';
import { part } from './effects/stage';
import { picture, text } from './picture';
import type { Actor, MovieSource } from './svga';

/** The box at the bottom of rooms, 40 wide, in parts: its lid can jump. */
const giftBox = {
  body: `<defs>${linear('wall', ['#ff8fb0', '#f0316a'], [0.3, 1])}${linear('band', ['#ffe9ae', '#ffb93f'], [0.2, 1])}${linear('dark', ['#b3124a/.5', '#b3124a/0'])}</defs>
<path d="M8 19H32V32A4 4 0 0 1 28 36H12A4 4 0 0 1 8 32Z" fill="url(#wall)"/><rect x="17.2" y="19" width="5.6" height="17" fill="url(#band)"/><rect x="8" y="19" width="24" height="4" fill="url(#dark)"/>`,
  lid: `<defs>${linear('top', ['#ffb0c8', '#ff4d80'], [0.2, 1])}${linear('bow', ['#fff0c4', '#ffb93f'], [0.3, 1])}</defs>
<path d="M20 12C14 2 6 3.5 8 8.5 9.3 11.8 15 12.5 20 12.5ZM20 12C26 2 34 3.5 32 8.5 30.7 11.8 25 12.5 20 12.5Z" fill="url(#bow)"/>
<rect x="6" y="12" width="28" height="8" rx="2.6" fill="url(#top)"/><rect x="17.2" y="12" width="5.6" height="8" fill="url(#bow)"/><rect x="7.5" y="13" width="25" height="2" rx="1" fill="#fff" opacity=".35"/><ellipse cx="20" cy="11.5" rx="3" ry="2.3" fill="#ffd36e"/>`,
};

export const stillBox = `<g transform="translate(5.75 5)scale(.65)">${giftBox.body}</g><g transform="translate(5.75 5)scale(.65)">${giftBox.lid}</g>`;

const saleTag = `<defs>${linear('tag', ['#fff0c0', '#ffc23c'], [1, 1])}</defs><path d="M5 0H15A3 3 0 0 1 18 3V10A3 3 0 0 1 15 13H5L0 6.5Z" fill="url(#tag)"/>${text('惠', 10.6, 9.9, 9, '#c2185b')}`;
/** The still box with it. */
export const saleSign = picture(37.5, 37.5, `${stillBox}<g transform="rotate(8 27 8)translate(18 1.5)">${saleTag}</g>`);

const HEART = 'M10 17.8C2.5 11.9.6 8.8.6 5.6A4.7 4.7 0 0 1 10 3.7 4.7 4.7 0 0 1 19.4 5.6C19.4 8.8 17.5 11.9 10 17.8Z';

/** Shivers with what is in it, until the lid jumps and hearts come out. */
export const movingBox: MovieSource = (() => {
  const [middle, scale] = [18.75, 0.65];
  /** Twice in a turn: the second time the lid gives way. */
  const shiver = (t: number) =>
    [0.05, 0.3].reduce((turn, from) => {
      const age = part(t, from, from + 0.15);
      return turn + 7 * Math.sin(age * 6 * Math.PI) * Math.sin(age * Math.PI);
    }, 0);
  const jump = (t: number) => Math.sin(Math.PI * part(t, 0.45, 0.85)) ** 0.6;
  const heart = (colours: string[], start: number, aside: number): Actor => ({
    body: `<defs>${linear('heart', colours)}</defs><path d="${HEART}" fill="url(#heart)"/>`,
    width: 20,
    height: 18,
    at: (t) => {
      const age = part(t, start, start + 0.32);
      if (age <= 0 || age >= 1) return { x: 0, y: 0, alpha: 0 };
      return {
        x: middle + aside * Math.sin(age * 2),
        y: 18 - 15 * age,
        scale: 0.42 * Math.min(1, age * 4),
        turn: aside * 3 * age,
        alpha: Math.min(1, (1 - age) * 3),
      };
    },
  });
  return {
    width: 37.5,
    height: 37.5,
    seconds: 4,
    actors: [
      { body: giftBox.body, width: 40, height: 40, at: (t) => ({ x: middle, y: 18, scale, turn: shiver(t) }) },
      heart(['#ffd0de', '#ff5c8a'], 0.47, -8),
      heart(['#fff0c4', '#ffb93f'], 0.53, 7),
      heart(['#e3d6ff', '#9a7bff'], 0.6, -2),
      {
        body: giftBox.lid,
        width: 40,
        height: 40,
        at: (t) => ({ x: middle + 4 * jump(t), y: 18 - 6 * jump(t), scale, turn: shiver(t) + 20 * jump(t) }),
      },
    ],
  };
})();

/** While something in it has a reduced price. */
export const saleBox: MovieSource = {
  ...movingBox,
  actors: [
    ...movingBox.actors,
    {
      body: saleTag,
      width: 18,
      height: 13,
      at: (t) => ({ x: 27, y: 8, scale: 1 + 0.12 * Math.sin(t * 8 * Math.PI), turn: 8 }),
    },
  ],
};
