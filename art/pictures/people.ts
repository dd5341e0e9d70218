import { linear, radial } from '../drawing';
import { BLUE, disc, icon, ORANGE, PINK, type Pictures, picture, ROSE, sign, VIOLET } from '../picture';

/** Lies on the portrait of somebody who is live: light from the rim, and a ground for the words at the foot. */
const liveGround = (rim: string, foot: string) =>
  picture(
    80,
    80,
    `<defs>${radial('rim', [`${rim}/0`, `${rim}/0`, `${rim}/0`, `${rim}/.12`, `${rim}/.95`])}${linear('foot', [`${foot}/0`, `${foot}/0`, `${foot}/.75`, `${foot}/1`])}</defs>
<circle cx="40" cy="40" r="40" fill="url(#foot)"/><circle cx="40" cy="40" r="40" fill="url(#rim)"/>`,
  );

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
  ...levels,
  ...nobles,
  on_live_three_bg: liveGround(PINK, '#f0256a'),
  on_live_seven_bg: liveGround(VIOLET, '#6a45ee'),
  home_blind_date: liveGround(PINK, '#f0256a'),
  home_making_friends: liveGround(VIOLET, '#6a45ee'),
  tag_face_verified: sign(38, 14, '#5fb4ff', BLUE, '真人', 'seal-check-fill'),
  mi_friend_card_tag: sign(38, 14, ORANGE, PINK, '密友', 'heart-fill'),
  mine_black_uploadIcon: picture(
    80,
    80,
    `<defs>${linear('veil', ['#1a0820/.25', '#1a0820/.6'])}${linear('plus', [ROSE, PINK])}</defs><circle cx="40" cy="40" r="40" fill="url(#veil)"/>${icon('camera-fill', 26, '#fff', 27, 19)}<text x="40" y="60" font-family="Noto Sans CJK SC" font-weight="500" font-size="11" fill="#fff" text-anchor="middle">上传头像</text>`,
  ),
};
