import { linear, radial } from '../drawing';
import { disc, icon, ORANGE, type Pictures, picture, thing } from '../picture';
import { whole } from '../say_love_movies';

const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';

/** Around people who are looked after: pushed rooms, couples on the mic, notices of the house. */
export const hosting: Pictures = {
  guard_sign: picture(30, 30, thing('shield', 26, 2, 2)),
  icon_alert: picture(
    80,
    80,
    `<defs>${linear('alert', ['#ffc46b', '#ff5a3c'], [0.4, 1])}${radial('light', ['#ff8a3c/.3', '#ff8a3c/0'])}</defs><circle cx="40" cy="40" r="40" fill="url(#light)"/><circle cx="40" cy="40" r="27" fill="url(#alert)"/>${icon('warning-fill', 32, '#fff', 24, 22.5)}`,
  ),

  hot_push_card_bg: picture(
    343,
    124,
    `<defs>${linear('card', ['#fff4e2', '#ffe3d2'], [1, 1])}${radial('glow', ['#ffb36b/.55', '#ffb36b/0'])}<mask id="ticket"><rect width="343" height="124" rx="14" fill="#fff"/>${disc(0, 82, 7, '#000')}${disc(343, 82, 7, '#000')}</mask></defs><g mask="url(#ticket)"><rect width="343" height="124" fill="url(#card)"/><circle cx="300" cy="10" r="90" fill="url(#glow)"/><g opacity=".16" transform="rotate(10 210 50)">${icon('fire-fill', 96, ORANGE, 150, -14)}</g></g>`,
    2,
  ),

  live_say_love_leg: picture(
    375,
    48,
    `<defs>${linear('left', ['#ff7aa2/0', '#ff9fbd/.9'], [1, 0])}${linear('right', ['#ff9fbd/.9', '#ff7aa2/0'], [1, 0])}${radial('light', ['#ff5a8c/.5', '#ff5a8c/0'])}</defs><ellipse cx="187.5" cy="24" rx="90" ry="24" fill="url(#light)"/><rect x="30" y="23" width="122" height="1.5" rx=".75" fill="url(#left)"/><rect x="223" y="23" width="122" height="1.5" rx=".75" fill="url(#right)"/><path transform="translate(140 19.500)scale(.14)" d="${HEART}" fill="#ff9fbd"/><path transform="translate(226 19.500)scale(.14)" d="${HEART}" fill="#ff9fbd"/>`,
    2,
  ),
  live_say_love_last_heart: picture(
    64,
    62,
    whole(
      `<defs>${radial('glass', ['#ffd6e4/.5', '#ff9fbd/.28'])}</defs><path d="${HEART}" fill="url(#glass)" stroke="#fff" stroke-width="2.600" stroke-linejoin="round"/><ellipse cx="17" cy="17" rx="6" ry="4" fill="#fff" opacity=".7" transform="rotate(-35 17 17)"/>`,
    ),
  ),
  live_room_say_love_expand: picture(
    64,
    62,
    whole(
      `<defs>${linear('love', ['#ff9fbd', '#ff2e68'])}</defs><path d="${HEART}" fill="url(#love)" stroke="#fff" stroke-width="2.600" stroke-linejoin="round"/><ellipse cx="17" cy="17" rx="7" ry="4.600" fill="#fff" opacity=".7" transform="rotate(-35 17 17)"/>`,
    ),
  ),
  live_say_love_pop_heart: picture(40, 40, thing('sparkling-heart', 36, 2, 2)),
  live_say_love_pop_bg: picture(
    291,
    364,
    `<defs>${linear('ground', ['#ff8fb4', '#ff6f96', '#a06af0'], [0.3, 1])}${radial('light', ['#fff/.4', '#fff/0'])}</defs><rect width="291" height="364" rx="24" fill="url(#ground)"/><circle cx="146" cy="150" r="130" fill="url(#light)"/><g fill="#fff" opacity=".16"><path transform="translate(18 60)rotate(-14)scale(.6)" d="${HEART}"/><path transform="translate(232 36)rotate(16)scale(.42)" d="${HEART}"/><path transform="translate(236 250)rotate(12)scale(.7)" d="${HEART}"/><path transform="translate(20 262)rotate(-10)scale(.4)" d="${HEART}"/></g>`,
    2,
  ),
};
