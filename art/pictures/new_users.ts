import { linear, radial, times } from '../drawing';
import { BUTTON, disc, type Pictures, picture, star, text, thing } from '../picture';

/** A pouch of luck, 40 wide, in parts: its neck opens. */
export const pouch = {
  body: `<defs>${linear('silk', ['#ff6f7f', '#e8204f'], [0.4, 1])}${linear('gold', ['#fff0c4', '#ffb93f'], [0.3, 1])}${radial('light', ['#ffffff/.5', '#ffffff/0'], [0.36, 0.3, 0.5])}</defs>
<path d="M14 15C7 19 4.500 24.500 4.500 29 4.500 34.500 9 37 20 37S35.500 34.500 35.500 29C35.500 24.500 33 19 26 15Z" fill="url(#silk)"/><path d="M14 15C7 19 4.500 24.500 4.500 29 4.500 34.500 9 37 20 37S35.500 34.500 35.500 29C35.500 24.500 33 19 26 15Z" fill="url(#light)"/>
<circle cx="20" cy="26.500" r="7" fill="url(#gold)"/>${text('福', 20, 30, 9.5, '#d3163f', 900)}`,
  neck: `<defs>${linear('hem', ['#ff93a0', '#f0315c'])}${linear('cord', ['#fff0c4', '#ffb93f'])}</defs>
<path d="M10.500 7C12.500 4.500 14.500 7.500 16.500 5.500S19 4 20 5.500 22.500 7.500 24 5.500 27.500 4.500 29.500 7L26 15.500H14Z" fill="url(#hem)"/><rect x="12" y="13.200" width="16" height="3.800" rx="1.900" fill="url(#cord)"/>
<path d="M20 15C16 20 12.500 19 13 16.500ZM20 15C24 20 27.500 19 27 16.500Z" fill="url(#cord)"/>`,
};

/** Light behind what somebody has got. */
const rays = (x: number, y: number, length: number) =>
  times(
    14,
    (i) =>
      `<path transform="rotate(${(i * 360) / 14} ${x} ${y})" d="M${x} ${y}L${x - 13} ${y - length}H${x + 13}Z" fill="url(#ray)"/>`,
  );

/** What new users give each other for nothing, and get for it. */
export const newUsers: Pictures = {
  live_room_gift_bag_icon: picture(
    37.5,
    37.5,
    `<g transform="translate(5.75 4.500)scale(.65)">${pouch.body}${pouch.neck}</g>`,
  ),

  task_center_gift_reward: picture(
    120,
    120,
    `<defs>${radial('glow', ['#ffc4d6', '#ffc4d6/0'])}${radial('under', ['#7a4a6a/.24', '#7a4a6a/0'])}</defs><circle cx="60" cy="58" r="58" fill="url(#glow)"/><ellipse cx="60" cy="103" rx="34" ry="6" fill="url(#under)"/>
${thing('heart-with-ribbon', 78, 21, 24)}${thing('sparkles', 22, 88, 12)}${star(20, 34, 5, '#ffb347')}${star(104, 78, 4, '#b59bff')}${disc(16, 76, 2.6, '#ff9fbd')}${disc(32, 14, 2, '#b59bff')}`,
  ),

  reward_gift_back: picture(
    375,
    420,
    `<defs>${linear('ray', ['#ffe9b8/0', '#ffe9b8/.3'])}${radial('glow', ['#ffd98a/.85', '#ff9fbd/.3', '#ff9fbd/0'])}</defs><circle cx="187" cy="200" r="186" fill="url(#glow)"/>${rays(187, 200, 190)}`,
    2,
  ),
  reward_gift_front: picture(
    280,
    330,
    `<defs>${linear('card', ['#ffc4d6', '#fff1f5', '#ffffff'])}${linear('button', BUTTON, [1, 0])}${radial('light', ['#ffffff', '#ffffff/0'])}</defs><rect width="280" height="330" rx="24" fill="url(#card)"/><circle cx="140" cy="150" r="92" fill="url(#light)"/>
${text('回复有礼', 140, 48, 24, '#2b1a33')}${text('你回复了新朋友，奖励已放入钱包', 140, 74, 12.5, '#6d5f78', 400)}${thing('red-envelope', 108, 86, 96)}${thing('coin', 40, 60, 168)}${thing('two-hearts', 38, 184, 92)}${star(64, 122, 6, '#ffb347')}${star(222, 184, 5, '#ff9fbd')}
<rect x="53" y="252" width="174" height="44" rx="22" fill="url(#button)"/>${text('开心收下', 140, 279.5, 16)}`,
  ),
};
