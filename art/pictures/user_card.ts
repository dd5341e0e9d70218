import { linear } from '../drawing';
import { icon, type Pictures, picture, star, thing } from '../picture';

/** The round badge of a small card about somebody, with an object in it. */
function badge(from: string, to: string, object: string, size = 21) {
  const at = (30 - size) / 2;
  return picture(
    30,
    30,
    `<defs>${linear('badge', [from, to], [0.4, 1])}</defs><circle cx="15" cy="15" r="15" fill="url(#badge)"/><circle cx="15" cy="15" r="14.2" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="1.2"/>${thing(object, size, at, at)}`,
  );
}

/** The upper part of a noble's card: his colour falls from above, and glints. */
const ground = (colour: string) =>
  picture(
    375,
    150,
    `<defs>${linear('fall', [`${colour}/.5`, `${colour}/0`])}</defs><rect width="375" height="150" fill="url(#fall)"/>${GLINTS.map(([x, y, size]) => star(x, y, size, '#fff')).join('')}`,
    2,
  );
const GLINTS = [
  [28, 74, 5],
  [96, 30, 7],
  [128, 92, 4],
  [262, 24, 5],
  [300, 84, 8],
  [348, 62, 4],
] as const;

const mark = (symbol: string) => picture(16, 16, icon(symbol, 12, '#fff', 2, 2));

export const userCard: Pictures = {
  user_level_default: badge('#d8f3e4', '#8ad0ae', 'seedling'),
  user_level_1: badge('#d3e9ff', '#7fb6ff', 'star'),
  user_level_2: badge('#e3dcff', '#a492ff', 'glowing-star'),
  user_level_3: badge('#ffdce8', '#ff92b4', 'sports-medal'),
  user_level_4: badge('#ffe3c7', '#ffab6b', 'fire'),
  user_level_5: badge('#fff1c4', '#ffc95c', 'crown'),
  live_room_gift_wall: badge('#f1ddff', '#c08cff', 'wrapped-gift'),
  couple_card_tag: badge('#ffe0ec', '#ff94bb', 'two-hearts'),
  noble_card_ground_4: ground('#7cb8ff'),
  noble_card_ground_8: ground('#b39bff'),
  noble_card_ground_16: ground('#ff8fa8'),
  noble_card_ground_32: ground('#ffcf5c'),
  charm_icon: mark('heart-fill'),
  glory_icon: mark('trophy-fill'),
};
