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

/** Behind a high noble's portrait, above the card: wings in the rank's colour, and the sign of the rank. */
function wings(light: string, colour: string, symbol: string) {
  const wing = FEATHERS.map(
    ([turn, length]) =>
      `<path transform="rotate(${turn})translate(0 -40)" d="M0 0C-12-${length * 0.35}-14-${length * 0.8} -4-${length} 12-${length * 0.75} 13-${length * 0.3} 0 0Z" fill="url(#feather)" stroke="#fff" stroke-opacity=".5" stroke-width=".8"/>`,
  ).join('');
  return picture(
    375,
    100,
    `<defs>${linear('feather', [light, colour])}</defs><g transform="translate(187.5 90)"><g>${wing}</g><g transform="scale(-1 1)">${wing}</g></g>${thing(symbol, 30, 172.5, 16)}${star(96, 40, 5, '#fff')}${star(284, 52, 4, '#fff')}`,
    2,
  );
}
/** By their turn from above, the lowest first, which lies behind the others. */
const FEATHERS = [
  [80, 98],
  [69, 92],
  [58, 82],
  [47, 68],
  [36, 52],
] as const;

/** The upper part of a noble's card, in the rank's colour. */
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
  noble_card_wings_4: wings('#dbeaff', '#7cb8ff', 'military-medal'),
  noble_card_wings_8: wings('#e9e1ff', '#b39bff', 'gem-stone'),
  noble_card_wings_16: wings('#ffdfe7', '#ff8fa8', 'trophy'),
  noble_card_wings_32: wings('#fff0c9', '#ffcf5c', 'crown'),
  charm_icon: mark('heart-fill'),
  glory_icon: mark('trophy-fill'),
};
