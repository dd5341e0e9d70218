import { linear, radial, times } from '../drawing';
import { disc, icon, line, type Picture, type Pictures, picture, sign, star, thing } from '../picture';

/** Feathers spread from one root, the longest on top; `turn` mirrors them. */
const wing = (x: number, y: number, size: number, colour: string, opacity: number, turn = 1) =>
  `<g transform="translate(${x} ${y})scale(${size * turn} ${size})" fill="${colour}" opacity="${opacity}">${times(
    5,
    (i) => {
      const [tipX, tipY] = [1 - i * 0.14, -0.42 + i * 0.2];
      return `<path d="M0 .1C${tipX * 0.3} ${tipY - 0.22} ${tipX * 0.75} ${tipY - 0.16} ${tipX} ${tipY}C${tipX * 0.85} ${tipY + 0.24} ${tipX * 0.4} ${tipY + 0.34} 0 .1Z"/>`;
    },
  )}</g>`;

/** The sky over an angel room: it opens as the first guest rises. */
const sky = (night: string[], light: string, rays: number): Picture =>
  picture(
    375,
    812,
    `<defs>${linear('night', night)}${radial('light', [`${light}/.75`, `${light}/0`])}${linear('ray', [`${light}/.32`, `${light}/0`])}</defs>
<rect width="375" height="812" fill="url(#night)"/><circle cx="187" cy="40" r="${230 + rays * 14}" fill="url(#light)"/>${times(
      rays,
      (i) => {
        const x = 187 + (i - (rays - 1) / 2) * 74;
        return `<path d="M187 -30L${x - 24} 520H${x + 24}Z" fill="url(#ray)"/>`;
      },
    )}${wing(206, 560, 190, '#ffffff', 0.05)}${wing(169, 560, 190, '#ffffff', 0.05, -1)}${times(12, (i) =>
      star((i * 83 + 20) % 375, (i * 137 + 30) % 790, 1.5 + (i % 3), '#d9d0ff'),
    )}`,
    1,
  );

/** Behind the words about the first guest. */
const card = (from: string, to: string, feather: string, opacity: number) =>
  picture(
    234,
    44,
    `<defs>${linear('card', [from, to], [1, 0.3])}</defs><rect width="234" height="44" fill="url(#card)"/>${wing(150, 20, 62, feather, opacity)}${wing(146, 20, 62, feather, opacity, -1)}`,
  );

export const angels: Pictures = {
  angel_room_start_angel_bg: sky(['#3c2f78', '#5d4396', '#2a2058'], '#a9b8ff', 0),
  angel_room_one_angel_bg: sky(['#4b4aa8', '#8a5fb4', '#33266a'], '#ffe3a8', 3),
  angel_room_two_angel_bg: sky(['#b5679c', '#8f5fc0', '#3d2c7a'], '#ffe9a0', 5),
  angel_room_rank_list_btn_normal_bg: card('#f4f1fb', '#e2dcf4', '#ffffff', 0.5),
  angel_room_rank_list_btn_one_bg: card('#fff0cc', '#ffd78f', '#ffffff', 0.4),
  angel_room_rank_list_btn_bg: card('#ff7aa2', '#8f6bf6', '#ffffff', 0.16),
  imperial_crown: picture(26, 26, thing('crown', 24, 1, 1)),
  rank_first: sign(62, 16, '#8fd0ff', '#7b66f6', '一级天使', 'sparkle-fill'),
  rank_second: sign(62, 16, '#ffb648', '#ff5a4c', '二级天使', 'sparkle-fill'),
  angel_hot_bg: picture(
    58,
    16,
    `<defs>${linear('hot', ['#ff8a3c', '#ff3f5c'], [1, 0])}</defs><rect width="58" height="16" rx="8" fill="url(#hot)"/>${icon('fire-fill', 11, '#ffe9a0', 4, 2.4)}`,
  ),
  angel_room_rank_list_item_best_bg: picture(
    310,
    92,
    `<defs>${linear('best', ['#fff7e2', '#ffe2ec'], [1, 0.4])}</defs><rect width="310" height="92" fill="url(#best)"/>${wing(240, 44, 84, '#ffffff', 0.65)}${wing(236, 44, 84, '#ffffff', 0.65, -1)}`,
    2,
  ),
  angel_room_angel_empty: picture(
    141,
    141,
    `<defs>${radial('cloud', ['#e9e2ff', '#e9e2ff/0'])}</defs><circle cx="70" cy="72" r="66" fill="url(#cloud)"/>${wing(84, 70, 52, '#cbbdf5', 0.75)}${wing(57, 70, 52, '#cbbdf5', 0.75, -1)}${disc(70.5, 76, 21, '#f7f3ff')}${disc(63, 74, 2.4, '#a999dd')}${disc(78, 74, 2.4, '#a999dd')}${line('M65 83Q70.5 87.5 76 83', '#a999dd', 2)}<ellipse cx="70.5" cy="45" rx="17" ry="5" fill="none" stroke="#ffcf6b" stroke-width="3.4"/>${star(112, 40, 5, '#ffcf6b')}${star(26, 48, 4, '#c9b8ff')}`,
    2,
  ),
};
