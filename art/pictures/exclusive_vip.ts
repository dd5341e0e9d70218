import { linear, radial } from '../drawing';
import { disc, type Pictures, picture, star, thing } from '../picture';

const privilege = (object: string) => picture(40, 40, `${disc(20, 20, 20, '#ffeaf1')}${thing(object, 25, 7.5, 7.5)}`);
const line = (object: string) => picture(20, 20, thing(object, 20));

/** The membership with one matchmaker. */
export const exclusiveVip: Pictures = {
  /** Her name stands at the left, and two tabs below it. */
  private_vip_popup_bg: picture(
    375,
    188,
    `<defs>${linear('dusk', ['#ff7aa2', '#e8407f', '#8a3fa8'], [1, 0.7])}${radial('warm', ['#ffd98a/.7', '#ffd98a/0'])}</defs><rect width="375" height="188" fill="url(#dusk)"/><circle cx="300" cy="40" r="130" fill="url(#warm)"/>${disc(20, 170, 80, '#fff', 0.07)}
<g opacity=".9" transform="rotate(10 282 62)">${thing('heart-with-ribbon', 68, 236, 22)}</g>${star(228, 34, 6, '#fff')}${star(322, 92, 5, '#fff6cf')}${star(206, 78, 4, '#fff6cf')}`,
    2,
  ),
  private_vip_enter_icon: picture(
    29,
    29,
    `<defs>${linear('badge', ['#ffe9a8', '#f5a93b'], [0.5, 1])}</defs>${disc(14.5, 14.5, 11, '#fff')}${disc(14.5, 14.5, 9.6, 'url(#badge)')}${thing('crown', 13, 8, 7.6)}`,
  ),
  private_vip_popup_lianmai: privilege('microphone'),
  private_vip_popup_duration: privilege('hourglass-done'),
  private_vip_popup_specify: privilege('pushpin'),
  private_vip_popup_blind: privilege('love-letter'),
  private_vip_popup_advisory: privilege('speech-balloon'),
  exclusive_matchmaker_complete: line('check-mark-button'),
  exclusive_matchmaker_money: line('money-bag'),
};
