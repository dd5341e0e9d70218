import { linear, radial } from '../drawing';
import { disc, icon, type Pictures, picture, star, text, thing } from '../picture';

const COLOURS = `${linear('lid', ['#ff9abb', '#ff4f80'])}${linear('body', ['#ff5f8c', '#e02d62'])}${linear('gold', ['#fff0b8', '#ffbe45'])}`;
const BODY =
  '<path d="M7 29H53V46A7 7 0 0 1 46 53H14A7 7 0 0 1 7 46Z" fill="url(#body)"/><path d="M13 29H18V53H14A7 7 0 0 1 13 52.930ZM42 29H47V52.930L46 53H42Z" fill="url(#gold)" fill-opacity=".9"/>';

/** Of the chest's lid, closed. */
const LID = `<path d="M7 28V24A15 15 0 0 1 22 9H38A15 15 0 0 1 53 24V28Z" fill="url(#lid)"/><path d="M13 28V12.600A15 15 0 0 1 18 9.600V28ZM42 9.600A15 15 0 0 1 47 12.600V28H42Z" fill="url(#gold)" fill-opacity=".9"/>
<path d="M20 12H40" stroke="#fff" stroke-opacity=".55" stroke-width="2.500" stroke-linecap="round"/>`;

const closed = (front: string) =>
  picture(
    60,
    60,
    `<defs>${COLOURS}</defs><ellipse cx="30" cy="54" rx="22" ry="3.500" fill="#5b1030" fill-opacity=".18"/>${BODY}${LID}<rect x="5.500" y="26" width="49" height="5" rx="2.500" fill="url(#gold)"/>${front}`,
  );

/** What clubs have beside their chat. */
export const clubs: Pictures = {
  /** Its level is written on the plate. */
  corner_reward_icon: closed(
    `${disc(30, 28.5, 5.5, '#fff3c9')}${icon('heart-fill', 7, '#ff3f74', 26.5, 25)}<rect x="14" y="37" width="32" height="14" rx="7" fill="#8f0a3a" fill-opacity=".72"/>`,
  ),
  corner_reward_icon_old: closed(
    `<circle cx="30" cy="32" r="8.500" fill="url(#gold)"/>${icon('heart-fill', 11, '#ff3f74', 24.5, 26.8)}`,
  ),
  corner_get_reward_icon: picture(
    60,
    60,
    `<defs>${COLOURS}${radial('light', ['#fff2b0', '#ffd65e/.7', '#ffd65e/0'])}</defs><ellipse cx="30" cy="54" rx="22" ry="3.500" fill="#5b1030" fill-opacity=".18"/>
<path d="M9 24L12 9A7 7 0 0 1 19 4H41A7 7 0 0 1 48 9L51 24Z" fill="#b81c4e"/><circle cx="30" cy="22" r="22" fill="url(#light)"/>
${thing('coin', 17, 11, 13)}${thing('coin', 17, 32, 14)}${thing('wrapped-gift', 20, 20, 8)}${BODY}<rect x="5.500" y="27" width="49" height="5" rx="2.500" fill="url(#gold)"/>
<rect x="17" y="36" width="26" height="13" rx="6.500" fill="url(#gold)"/>${text('领取', 30, 45.6, 9, '#c2224f')}${star(10, 10, 3.5, '#ffd65e')}${star(52, 14, 3, '#ffd65e')}`,
  ),
  /** Nobody has this place among the most popular yet. */
  corner_avatar_default: picture(20, 20, `${disc(10, 10, 10, '#ffe3ec')}${icon('user-fill', 12, '#ff9abb', 4, 4)}`),
};
