import { linear, radial, times } from '../drawing';
import { type Pictures, picture, star, text, thing } from '../picture';

/** A rank, large enough for the card that congratulates. */
const rank = (from: string, to: string, object: string) =>
  picture(
    144,
    144,
    `<defs>${linear('badge', [from, to], [0.4, 1])}${linear('rim', ['#ffffff/.9', '#ffffff/.25'])}</defs><circle cx="72" cy="72" r="71" fill="url(#badge)"/><circle cx="72" cy="72" r="67" fill="none" stroke="url(#rim)" stroke-width="5"/>${thing(object, 98, 23, 23)}`,
    2,
  );

const PRIVILEGES = [
  ...['name-badge', 'wrapped-gift', 'framed-picture', 'sparkles', 'racing-car', 'performing-arts'],
  ...['identification-card', 'speech-balloon', 'megaphone', 'ghost', 'shield'],
];

const privileges: Pictures = Object.fromEntries(
  PRIVILEGES.map((object, i) => [
    `noble_privilege_${i + 1}`,
    picture(
      50,
      50,
      `<defs>${linear('disc', ['#5d4a36', '#2c2230'], [0.6, 1])}${linear('rim', ['#ffe9b8', '#b9793a'], [1, 1])}</defs><circle cx="25" cy="25" r="24" fill="url(#disc)" stroke="url(#rim)" stroke-width="1.4"/>${thing(object, 28, 11, 11)}`,
    ),
  ]),
);

export const nobility: Pictures = {
  noble_icon_1: rank('#e6edf4', '#a8b8c8', 'shield'),
  noble_icon_2: rank('#dcf5ea', '#8fd3b6', 'sports-medal'),
  noble_icon_4: rank('#dbeaff', '#7cb8ff', 'military-medal'),
  noble_icon_8: rank('#e9e1ff', '#b39bff', 'gem-stone'),
  noble_icon_16: rank('#ffdfe7', '#ff8fa8', 'trophy'),
  noble_icon_32: rank('#fff0c9', '#ffcf5c', 'crown'),
  ...privileges,
  /** Stands at the corner of the plan that lasts longest. */
  nobility_recharge_tip: picture(
    34,
    17,
    `<defs>${linear('tip', ['#ff8a5c', '#f0354e'], [1, 0.4])}</defs><path d="M0 8.500A8.500 8.500 0 0 1 8.500 0H25.500A8.500 8.500 0 0 1 25.500 17H0Z" fill="url(#tip)"/>${text('超值', 17, 12.3, 10.5)}`,
  ),
  nobility_recharge_bg: picture(
    315,
    470,
    `<defs>${linear('night', ['#4a3527', '#2b2030', '#1d1622'], [0.3, 1])}${radial('gold', ['#ffd98a/.6', '#ffb45e/.18', '#ffb45e/0'])}${linear('rim', ['#ffe9b8', '#8a5a2c', '#ffdf9e'], [1, 1])}<clipPath id="shape"><rect width="315" height="470" rx="22"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="315" height="470" fill="url(#night)"/>${times(18, (i) => `<path transform="rotate(${i * 20} 157 172)" d="M157 172L143-180H171Z" fill="#ffe3a6" opacity=".05"/>`)}<circle cx="157.500" cy="172" r="170" fill="url(#gold)"/>
${star(52, 118, 7, '#ffe9b8')}${star(266, 104, 9, '#ffffff')}${star(44, 214, 5, '#ffffff')}${star(276, 226, 6, '#ffe9b8')}${star(236, 62, 4, '#ffe9b8')}</g><rect x="1" y="1" width="313" height="468" rx="21" fill="none" stroke="url(#rim)" stroke-width="2"/>`,
    2,
  ),
};
