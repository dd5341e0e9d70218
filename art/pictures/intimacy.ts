import { linear, radial, times } from '../drawing';
import { disc, icon, type Pictures, picture, star, thing } from '../picture';

const HEART = 'M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z';

/** How close two people are. */
export const intimacy: Pictures = {
  /** Before anything has begun. */
  intimacy_unlock_status_icon: picture(
    21,
    21,
    `<defs>${linear('heart', ['#dcd8e6', '#b9b3c8'])}</defs><g transform="translate(1 1.6)scale(.297)"><path d="${HEART}" fill="url(#heart)"/><ellipse cx="17" cy="17" rx="7" ry="4.6" fill="#fff" opacity=".6" transform="rotate(-35 17 17)"/></g>`,
  ),
  intimacy_lock: picture(
    28,
    28,
    `<defs>${linear('lock', ['#d6d4e8', '#b3b0cf'], [0.4, 1])}</defs>${disc(14, 14, 14, '#ffffff', 0.75)}${disc(14, 14, 11.5, 'url(#lock)')}${icon('lock-simple-fill', 14, '#fff', 7, 6.6)}`,
  ),
  intimacy_btn: picture(46, 18, icon('caret-down-bold', 18, '#8f83c9', 14, 0)),
  personal_question: picture(20, 20, icon('question-fill', 20, '#a79cd6')),
  /** The reward stands on the paper, the time left below it. */
  intimacy_reward_card: picture(
    50.5,
    50.5,
    `<defs>${linear('packet', ['#ff7a8f', '#f5324f', '#d3163f'], [0.3, 1])}${linear('paper', ['#fffdf6', '#ffe9c4'])}${radial('light', ['#fff/.35', '#fff/0'])}</defs>
<rect width="50.5" height="50.5" rx="10" fill="url(#packet)"/><circle cx="25" cy="44" r="26" fill="url(#light)"/><rect x="4.500" y="4.500" width="41.500" height="23" rx="6" fill="url(#paper)"/><path d="M0 27Q25.250 37 50.500 27V26Q25.250 35 0 26Z" fill="#ffd98a" opacity=".9"/>`,
  ),
};

/** What a matchmaker has earned. */
export const rewards: Pictures = {
  /** The sums stand above, the tasks on the paper. */
  matchmaker_task_bg: picture(
    350,
    439,
    `<defs>${linear('card', ['#ff5f7f', '#f5324f', '#c9123f'], [0.3, 1])}${radial('glow', ['#ffe7a8/.85', '#ffcf6a/.3', '#ffcf6a/0'])}${linear('paper', ['#fffaf0', '#ffffff'])}<clipPath id="shape"><rect width="350" height="439" rx="24"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="350" height="439" fill="url(#card)"/>
${times(18, (i) => `<path transform="rotate(${i * 20} 175 66)" d="M175 66L161-360H189Z" fill="#fff" opacity=".05"/>`)}
<circle cx="175" cy="60" r="130" fill="url(#glow)"/></g>
${thing('red-envelope', 46, 22, 22)}${thing('coin', 30, 296, 26)}${thing('coin', 20, 280, 62)}${star(84, 26, 5, '#fff3b8')}${star(268, 28, 4, '#ffffff')}
<rect x="20" y="124" width="310" height="229" rx="18" fill="url(#paper)"/>`,
    2,
  ),
  matchmaker_task_btn: picture(
    214,
    50,
    `<defs>${linear('gold', ['#fff6cf', '#ffd25e'])}${linear('shine', ['#ffffff/.8', '#ffffff/0'])}</defs><rect y="3" width="214" height="47" rx="23.5" fill="#8f0a30" fill-opacity=".4"/><rect width="214" height="46" rx="23" fill="url(#gold)"/><rect x="6" y="3" width="202" height="19" rx="9.5" fill="url(#shine)"/>`,
    2,
  ),
  /** What chance brings, before and after it is known. */
  matchmaker_task_random_wait: picture(40, 40, thing('wrapped-gift', 36, 2, 2)),
  matchmaker_task_random_get: picture(40, 40, thing('money-bag', 36, 2, 2)),

  host_close_room_dialog_bg: picture(
    320,
    306,
    `<defs>${linear('sky', ['#ffd3df', '#ffeef0', '#ffffff', '#ffffff'])}${radial('glow', ['#ffcf6a/.75', '#ffcf6a/0'])}${radial('shade', ['#c96a7a/.35', '#c96a7a/0'])}<clipPath id="shape"><rect width="320" height="306" rx="20"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="320" height="306" fill="url(#sky)"/>${disc(30, 20, 56, '#ffffff', 0.35)}${disc(296, 92, 66, '#ffffff', 0.4)}<circle cx="160" cy="86" r="104" fill="url(#glow)"/></g>
<ellipse cx="160" cy="146" rx="52" ry="8" fill="url(#shade)"/>${thing('red-envelope', 104, 108, 36)}${thing('coin', 38, 206, 98)}${thing('coin', 28, 82, 104)}
${star(76, 58, 8, '#ffffff')}${star(246, 52, 7, '#ffffff')}${star(232, 84, 4, '#ffb347')}${star(94, 88, 4, '#ff9fb4')}`,
    2,
  ),
  host_complete_task_icon: picture(24, 24, thing('red-envelope', 22, 1, 1)),
  host_complete_task_more: picture(12, 12, icon('caret-right-bold', 11, '#fff', 0.5, 0.5)),
  live_room_takefund_pop_icon: picture(
    39.65,
    39.65,
    `${disc(19.8, 19.8, 19.8, '#ffe6ec')}${thing('heart-with-ribbon', 28, 5.8, 5.8)}`,
  ),
};
