import { linear, mix, times } from '../art/drawing';
import { saleBox, saleSign } from '../art/gift_box';
import { disc, icon, type Picture, picture, sign, text, thing } from '../art/picture';
import { svga } from '../art/svga';
import { md5 } from './api/signature';
import { drawings } from './world/drawings';

/** A card that leads from a gift to a page about it: "intro-wrapped-gift". */
const introduction = (gift: string) =>
  picture(
    105,
    50,
    `<defs>${linear('card', ['#8a5cff', '#ff5c93'], [1, 0.5])}</defs><rect width="105" height="50" rx="10" fill="url(#card)"/>${thing(gift, 34, 6, 8)}${text('玩法介绍', 72, 24, 12)}${text('去看看 ›', 72, 39, 9.5, '#ffe3ee', 500)}`,
  );

const burst = (x: number, y: number, size: number, from: string, to: string) =>
  `<g transform="translate(${x} ${y})scale(${size})">${disc(0, 0, 4.5, '#fff6d8')}${times(12, (i) => {
    const ray = `<path d="M0-9V${i % 2 ? -20 : -25}" stroke="${i % 2 ? to : from}" stroke-width="3.4" stroke-linecap="round"/>`;
    return `<g transform="rotate(${i * 30})">${ray}${i % 2 ? disc(0, -27, 2, from) : ''}</g>`;
  })}</g>`;

/** Gifts whose icons have a ground, drawn without one like the others. */
export const cutOut: Record<string, () => string> = {
  fireworks: () =>
    `${burst(38, 25, 0.84, '#ff5c93', '#ffc35c')}${burst(16, 43, 0.5, '#7b8cff', '#8fe3ff')}${burst(45, 52, 0.36, '#ffb03c', '#ff8fb0')}`,
  'shooting-star': () =>
    `<defs>${linear('trail', ['#ffd36e/0', '#ffc35c'])}</defs><path d="M62 4L20 27 37 45Z" fill="url(#trail)"/><path d="M46 2L14 26 24 36ZM62 20L30 40 38 50Z" fill="url(#trail)" opacity=".7"/>${thing('star', 38, 3, 23)}`,
};

/** A frame around a portrait. */
function frame(from: string, to: string): Picture {
  const ring = '<circle cx="35" cy="35" r="31" fill="none" stroke="url(#ring)" stroke-width="5"/>';
  return picture(
    70,
    70,
    `<defs>${linear('ring', [from, to], [1, 1])}</defs>${ring}${icon('crown-simple-fill', 20, to, 25, -3)}`,
  );
}

const marks = (): Record<string, Picture> => ({
  new: sign(30, 14, '#ff8a5c', '#ff3f74', '新品'),
  hot: sign(30, 14, '#ffb04d', '#ff6a3c', '热门'),
  vip: sign(30, 14, '#f7c869', '#c98416', '会员'),
  sale: sign(42, 14, '#ff7aa2', '#f0215c', '特惠'),
  box: saleSign,
  'angel-1': sign(58, 20, '#8fd0ff', '#7b66f6', '一级天使'),
  'angel-2': sign(58, 20, '#ffb648', '#ff5a4c', '二级天使'),
  'angel-frame': frame('#fff3c4', '#f5a83c'),
  'guard-frame': frame('#e9e2ff', '#8f7bff'),
});

/** The small signs on gifts. */
export function mark(name: string): Picture {
  const found = name.startsWith('intro-') ? introduction(name.slice('intro-'.length)) : marks()[name];
  if (!found) throw new Error(`There is no mark ${name}`);
  return found;
}

/** What a template of a drawing looks like: a dot for each gift. */
export function drawing(name: string): Picture {
  const spots = drawings[name];
  if (!spots) throw new Error(`There is no drawing ${name}`);
  const [xs, ys] = [spots.map(([x]) => x), spots.map(([, y]) => y)];
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  const [width, height] = [Math.max(...xs) - left, Math.max(...ys) - top];
  const scale = 30 / Math.max(width, height);
  const dots = spots.map(([x, y], i) => {
    const colour = mix('#ff5c8a', '#ffd36e', i / spots.length);
    return disc(18 + (x - left - width / 2) * scale, 18 + (y - top - height / 2) * scale, 1.5, colour);
  });
  return picture(36, 36, dots.join(''));
}

let drawn: Promise<Buffer> | undefined;

/** The gift box while there is something at a reduced price. */
export const saleMovie = () => {
  drawn ??= svga(saleBox);
  return drawn;
};

export async function saleBubble() {
  const movie = await saleMovie();
  return { show_flag: 1, svga: '/sandbox/gift_box_sale.svga', svga_md5: md5(movie), icon: '/sandbox/mark/box.png' };
}
