import { linear } from '../drawing';
import { CROPPED, type Hair, womensHair } from '../hair';
import { BLUE, disc, icon, ORANGE, PINK, type Pictures, picture, ROSE, sign, VIOLET } from '../picture';

/** The light around somebody who is live. */
const halo = (from: string, to: string) =>
  picture(
    80,
    80,
    `<defs>${linear('ring', [from, to], [1, 1])}<radialGradient id="soft"><stop offset=".78" stop-color="${to}" stop-opacity="0"/><stop offset="1" stop-color="${to}" stop-opacity=".45"/></radialGradient></defs>
<circle cx="40" cy="40" r="40" fill="url(#soft)"/><circle cx="40" cy="40" r="38.6" fill="none" stroke="url(#ring)" stroke-width="2.8"/>`,
  );

/** A stranger behind a mask. */
function masked(from: string, to: string, [rear, front]: Hair) {
  return picture(
    120,
    120,
    `<defs>${linear('back', [from, to], [0.6, 1])}</defs><rect width="120" height="120" fill="url(#back)"/><circle cx="100" cy="16" r="34" fill="#fff" opacity=".14"/><circle cx="12" cy="78" r="26" fill="#fff" opacity=".12"/>
<g transform="translate(0 4)scale(.6)"><path d="${rear}" fill="#fff" opacity=".55"/><path d="M30 200C32 164 62 150 86 146V128H114V146C138 150 168 164 170 200Z" fill="#fff" opacity=".8"/><path d="M63 84C62 50 138 50 137 84C138 114 118 137 100 137 82 137 62 114 63 84Z" fill="#fff"/><path d="${front}" fill="${to}" opacity=".55"/>
<path d="M66 92C78 84 92 88 100 94 108 88 122 84 134 92 134 108 122 114 112 110 106 107 103 103 100 103 97 103 94 107 88 110 78 114 66 108 66 92Z" fill="${to}"/><ellipse cx="83" cy="99" rx="6.5" ry="4.5" fill="#fff"/><ellipse cx="117" cy="99" rx="6.5" ry="4.5" fill="#fff"/></g>`,
    2,
  );
}

const LEVELS = [
  ['1_9', '#8fd3b6', '#4fb08c', 'plant-fill'],
  ['10_24', '#7cc4ff', '#3d8bff', 'star-fill'],
  ['25_39', '#a99bff', '#6f5bf5', 'sparkle-fill'],
  ['40_59', '#ff9fbd', '#f0417a', 'heart-fill'],
  ['60_79', '#ffb866', '#ff6a3c', 'fire-fill'],
  ['80', '#ffd978', '#e8932b', 'crown-simple-fill'],
] as const;

const levels: Pictures = Object.fromEntries(
  LEVELS.flatMap(([band, from, to, symbol]) => [
    [
      `level_tag_bg_${band}`,
      picture(
        34,
        16,
        `<defs>${linear('ground', [from, to], [1, 0.4])}${linear('shine', ['#ffffff/.45', '#ffffff/0'])}</defs><rect width="34" height="16" rx="8" fill="url(#ground)"/><rect x="1" y=".6" width="32" height="8" rx="4" fill="url(#shine)"/>`,
      ),
    ],
    [
      `level_tag_icon_${band}`,
      picture(12.5, 12.5, `${disc(6.25, 6.25, 6.25, '#fff', 0.92)}${icon(symbol, 9, to, 1.75, 1.75)}`),
    ],
  ]),
);

const NOBLES = [
  [1, '骑士', '#a8b8c8', '#71869c', 'shield-fill'],
  [2, '子爵', '#8fd3b6', '#3f9f7c', 'medal-fill'],
  [4, '伯爵', '#7cb8ff', '#3f6fe8', 'seal-fill'],
  [8, '侯爵', '#b39bff', '#6a48e0', 'diamond-fill'],
  [16, '公爵', '#ff8fa8', '#c9275f', 'crown-simple-fill'],
  [32, '国王', '#ffd56b', '#d9771e', 'crown-fill'],
] as const;

const nobles: Pictures = Object.fromEntries(
  NOBLES.map(([rank, name, from, to, symbol]) => [`noble_tag_${rank}`, sign(42, 16, from, to, name, symbol)]),
);

export const people: Pictures = {
  match_avatar_female: masked('#ffb9cf', '#f0608f', womensHair[0] ?? CROPPED),
  match_avatar_male: masked('#b3c9ff', '#5f7cf0', CROPPED),
  ...levels,
  ...nobles,
  on_live_three_bg: halo('#ff9fbd', PINK),
  on_live_seven_bg: halo('#c3aeff', VIOLET),
  home_blind_date: halo('#ffb38a', PINK),
  home_making_friends: halo('#8fc4ff', VIOLET),
  // Leaves room for the dot beside it.
  tag_face_verified: picture(
    56,
    16,
    `<g transform="translate(14 4)">${sign(28, 12, '#5fb4ff', BLUE, '真人').body}</g>`,
  ),
  mi_friend_card_tag: sign(38, 14, ORANGE, PINK, '密友', 'heart-fill'),
  mine_black_uploadIcon: picture(
    80,
    80,
    `<defs>${linear('veil', ['#1a0820/.25', '#1a0820/.6'])}${linear('plus', [ROSE, PINK])}</defs><circle cx="40" cy="40" r="40" fill="url(#veil)"/>${icon('camera-fill', 26, '#fff', 27, 19)}<text x="40" y="60" font-family="Noto Sans CJK SC" font-weight="500" font-size="11" fill="#fff" text-anchor="middle">上传头像</text>`,
  ),
};
