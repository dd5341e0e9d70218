import { linear, radial, times } from '../drawing';
import { disc, icon, ORANGE, PINK, type Pictures, picture, star, thing, VIOLET } from '../picture';
import { people } from './people';

let faces = 0;

/** A masked stranger in a white ring. */
function stranger(who: 'female' | 'male', x: number, y: number, size: number) {
  const name = `face${++faces}`;
  const body = people[`match_avatar_${who}`]?.body.replaceAll('back', name) ?? '';
  return `<clipPath id="${name}c"><circle cx="60" cy="60" r="60"/></clipPath>${disc(x, y + size * 0.06, size / 2 + 2, '#7a2f6a', 0.16)}${disc(x, y, size / 2 + 4, '#fff')}<g transform="translate(${x - size / 2} ${y - size / 2})scale(${size / 120})" clip-path="url(#${name}c)">${body}</g>`;
}

const heart = (size: number, x: number, y: number, opacity: number) =>
  `<g opacity="${opacity}">${icon('heart-fill', size, '#fff', x, y)}</g>`;

/** Two strangers who find each other in the dark. */
export const matching: Pictures = {
  match_online_bg: picture(
    375,
    812,
    `<defs>${linear('sky', ['#ffd0df', '#f3dcff', '#f7f5fa', '#f7f5fa'])}${radial('left', ['#ffb0c8/.7', '#ffb0c8/0'])}${radial('right', ['#c3b0ff/.65', '#c3b0ff/0'])}</defs><rect width="375" height="812" fill="url(#sky)"/><circle cx="40" cy="90" r="210" fill="url(#left)"/><circle cx="350" cy="250" r="220" fill="url(#right)"/>`,
    1,
  ),
  match_heart_start: picture(
    375,
    300,
    `<defs>${radial('glow', ['#ffffff/.95', '#ffffff/0'])}${linear('heart', ['#ff9fbd', PINK])}</defs><circle cx="187.5" cy="150" r="150" fill="url(#glow)"/>
${times(3, (i) => `<ellipse cx="187.5" cy="150" rx="${96 + i * 34}" ry="${66 + i * 34}" fill="none" stroke="${PINK}" stroke-opacity="${0.22 - i * 0.06}" stroke-width="1.2" stroke-dasharray="${i === 1 ? '3 7' : 'none'}"/>`)}
${disc(66, 84, 5, ORANGE, 0.7)}${disc(318, 206, 6, VIOLET, 0.6)}${disc(104, 238, 4, VIOLET, 0.5)}${disc(290, 66, 4, PINK, 0.6)}${star(48, 176, 8, '#ffffff')}${star(334, 118, 9, '#ffffff')}${star(226, 40, 6, '#ffffff')}
${stranger('male', 128, 142, 118)}${stranger('female', 247, 158, 118)}
<g transform="translate(164 176)"><path transform="translate(-2 -1)scale(.82)" fill="#fff" d="M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z"/><path transform="translate(2.5 3)scale(.68)" fill="url(#heart)" d="M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z"/></g>`,
    2,
  ),
  match_heart_big: picture(64, 64, thing('growing-heart', 60, 2, 2), 2),

  /** The head of the card that tells how close two strangers are. */
  'match.intimate': picture(
    292,
    150,
    `<defs>${linear('sky', ['#ff9fbd', '#c0a4ff'], [1, 0.7])}${radial('light', ['#ffffff/.55', '#ffffff/0'])}</defs><rect width="292" height="150" fill="url(#sky)"/><circle cx="146" cy="76" r="104" fill="url(#light)"/>${heart(24, 30, 34, 0.5)}${heart(16, 250, 96, 0.5)}${heart(14, 62, 104, 0.4)}${star(238, 44, 7, '#ffffff')}
${stranger('male', 112, 78, 76)}${stranger('female', 180, 78, 76)}${thing('locked-with-key', 38, 127, 92)}`,
    2,
  ),
  match_info_card_bg: picture(
    351,
    132,
    `<defs>${linear('sky', ['#ffb3c9', '#e8b0f0', '#b9a6ff'], [1, 0.6])}${radial('light', ['#ffffff/.5', '#ffffff/0'])}</defs><rect width="351" height="132" fill="url(#sky)"/><circle cx="175" cy="66" r="120" fill="url(#light)"/>${heart(30, 34, 24, 0.5)}${heart(16, 70, 84, 0.4)}${heart(34, 290, 66, 0.45)}${heart(14, 276, 26, 0.5)}${star(104, 30, 6, '#ffffff')}${star(250, 104, 6, '#ffffff')}`,
    2,
  ),
  /** A question that two answer for each other. */
  match_answer_icon: picture(
    30,
    30,
    `<defs>${linear('card', ['#a48bff', VIOLET])}</defs><rect x="8" y="3" width="18" height="22" rx="5" fill="${ORANGE}" opacity=".85" transform="rotate(10 17 14)"/><rect x="4" y="4" width="18" height="22" rx="5" fill="url(#card)"/>${icon('heart-fill', 12, '#fff', 7, 9)}`,
  ),
};
