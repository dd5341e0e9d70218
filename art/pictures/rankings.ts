import { linear, radial, times } from '../drawing';
import { disc, icon, line, type Picture, type Pictures, picture, star, thing } from '../picture';

/** Somebody's place among the first three: a ring of metal with a crown, through which the portrait shows. */
function frame(from: string, to: string, place: number): Picture {
  return picture(
    54,
    62,
    `<defs>${linear('ring', [from, to], [1, 1])}</defs><circle cx="27" cy="34" r="22.5" fill="none" stroke="url(#ring)" stroke-width="3"/>
${icon('crown-simple-fill', 21, to, 16.5, -0.5)}${icon('crown-simple-fill', 18, from, 18, 0.5)}
<rect x="16" y="49" width="22" height="13" rx="6.5" fill="url(#ring)"/><text x="27" y="59" font-family="Noto Sans CJK SC" font-weight="700" font-size="10" fill="#4a2410" text-anchor="middle">${place}</text>`,
  );
}

const nobody = (ground: string, person: string) =>
  picture(44, 44, `<rect width="44" height="44" fill="${ground}"/>${icon('user-fill', 26, person, 9, 9)}`);

export const rankings: Pictures = {
  banner_rich_background: picture(
    351,
    90,
    `<defs>${linear('night', ['#5b2a1c', '#8a3f2a', '#3c1a17'], [1, 0.4])}${radial('gold', ['#ffcf7a/.55', '#ffcf7a/0'])}</defs><rect width="351" height="90" fill="url(#night)"/>
<circle cx="250" cy="40" r="120" fill="url(#gold)"/><circle cx="10" cy="90" r="80" fill="url(#gold)" opacity=".5"/>${times(
      4,
      (i) => line(`M${150 + i * 44} 96Q${190 + i * 44} 40 ${250 + i * 44} -6`, 'rgba(255, 220, 160, 0.1)', 10),
    )}${star(137, 18, 4, '#ffe2a8')}${star(332, 20, 5, '#ffe2a8')}${star(146, 70, 3, '#ffe2a8')}${disc(340, 66, 1.6, '#ffe2a8', 0.8)}`,
    2,
  ),
  banner_rich_champion: frame('#ffe89a', '#f0a62c', 1),
  banner_rich_secondplace: frame('#f2f6ff', '#a9b8d6', 2),
  banner_rich_thirdplace: frame('#ffd3a6', '#cf7d44', 3),
  banner_rich_champion_avatar: nobody('#7a4a2c', '#ffdf9a'),
  banner_rich_secondplace_avatar: nobody('#66505a', '#dfe6f5'),
  banner_rich_thirdplace_avatar: nobody('#6e4030', '#f0b98e'),

  chat_open_room_bg: picture(
    375,
    812,
    `<defs>${linear('night', ['#5a2f86', '#b5487e', '#37205e'])}${radial('warm', ['#ffb36b/.7', '#ffb36b/0'])}${radial('cool', ['#7f8cff/.7', '#7f8cff/0'])}</defs><rect width="375" height="812" fill="url(#night)"/>
<circle cx="320" cy="180" r="240" fill="url(#warm)"/><circle cx="30" cy="560" r="280" fill="url(#cool)"/>${times(16, (i) => disc((i * 97) % 375, (i * 151) % 812, 8 + ((i * 13) % 30), '#ffffff', 0.05))}`,
    1,
  ),
  chat_open_room_dice: picture(24, 24, thing('game-die', 22, 1, 1)),
};
