/*
 * Builds the SVG markup for a wallet's pictures and for the banners of its paid privileges, and
 * gathers it in one table while the module loads. The banners share a stage: each hands over a
 * name, which seeds the scattered dust, and a string of objects, which is laid on top. Smaller
 * helpers return either a whole picture or a mere fragment to be joined into such a string, and
 * the two can't be swapped.
 */
import { linear, radial, seeded, times } from '../drawing';
import { disc, icon, line, PALE, PINK, type Pictures, picture, star, text, thing } from '../picture';

/** A privilege of members: what it is about, in warm light on a dark stage. The words below it are the app's. */
function privilege(name: string, objects: string) {
  // The name alone is the seed, so other objects can be put on a banner without moving its dust,
  // while a new name scatters it anew.
  const random = seeded(name);
  // Each speck takes five numbers in a fixed order: x, y, radius, colour and opacity. One more
  // draw in between would shift all that follow.
  const dust = times(26, () => {
    const [x, y] = [random() * 375, random() * 215];
    // With draws from 0 to 1 the radius runs from 0.6 to 2.2 and the opacity from 0.25 to 0.75. A
    // colour draw of exactly 0.5 gives the pink.
    return disc(x, y, 0.6 + random() * 1.6, random() > 0.5 ? '#ffd98a' : '#ff9fc0', 0.25 + random() * 0.5);
  });
  // What comes later covers what came before, so the objects must stay last. The 18 rays, 20
  // degrees apart, close the circle around the light's centre at 187.5, 84. The flat shadow at 138
  // lies just under the middle object: a gift of 92 placed at 141.5, 42 is centred on 187.5 and
  // ends at 134.
  return picture(
    375,
    215,
    `<defs>${linear('stage', ['#47235c', '#6b2550', '#2a1638'], [0.8, 1])}${radial('light', ['#ffcf8a/.62', '#ff7aa2/.24', '#ff7aa2/0'])}${radial('shade', ['#12061c/.5', '#12061c/0'])}</defs>
<rect width="375" height="215" fill="url(#stage)"/><circle cx="187.5" cy="84" r="150" fill="url(#light)"/>
${times(18, (i) => `<path transform="rotate(${i * 20} 187.5 84)" d="M187.5 84L179-140H196Z" fill="#ffe3b0" opacity=".035"/>`)}
${dust}<ellipse cx="187.5" cy="138" rx="62" ry="8" fill="url(#shade)"/>${objects}`,
    2,
  );
}

/**
 * Shared by the banners that show objects in the middle. It is added last to their strings, so the
 * stars lie over the objects.
 */
const stars = star(118, 58, 7, '#ffe3a6') + star(262, 46, 9, '#fff') + star(250, 118, 5, '#ffe3a6');

/**
 * Here x and y are the centre, not the upper left corner as for a thing: at 236, 52 the icon of 20
 * starts at 226, 42. The white disc is 2.5 wider all round than the pink one and so forms its rim.
 */
const badge = (name: string, x: number, y: number) =>
  `${disc(x, y, 19, '#fff')}${disc(x, y, 16.5, PINK)}${icon(name, 20, '#fff', x - 10, y - 10)}`;

/** An icon on a soft disc, before a line of a list. */
const entry = (name: string, from: string, to: string) =>
  picture(
    28,
    28,
    `<defs>${linear('disc', [from, to], [0.6, 1])}</defs>${disc(14, 14, 14, 'url(#disc)')}${icon(name, 17, '#fff', 5.5, 5.5)}`,
  );

/**
 * A tilted object turns about its own middle, so its place is written twice: the large gem of 88
 * at 232, 18 has its centre at 276, 62, the point its rotation names. Move one without the other
 * and the gem swings away.
 */
export const wallet: Pictures = {
  /** The card of the balance. The number stands at its left. */
  pay_diamond_new: picture(
    351,
    124,
    `<defs>${linear('card', ['#ff7f9f', '#f0508f', '#8d62f5'], [1, 0.55])}${radial('glow', ['#ffffff/.55', '#ffffff/0'])}<clipPath id="shape"><rect width="351" height="124" rx="18"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="351" height="124" fill="url(#card)"/>${disc(40, 132, 74, '#fff', 0.08)}${disc(322, -8, 78, '#fff', 0.1)}<circle cx="276" cy="64" r="84" fill="url(#glow)"/>
<g transform="rotate(-14 212 96)">${thing('gem-stone', 30, 196, 80)}</g><g transform="rotate(10 276 62)">${thing('gem-stone', 88, 232, 18)}</g><g transform="rotate(18 330 100)">${thing('gem-stone', 24, 314, 86)}</g>
${star(226, 34, 7, '#fff')}${star(334, 42, 5, '#fff')}${star(214, 62, 3.5, '#ffe3f0')}</g>`,
    2,
  ),
  diamond_exchange_dia: entry('arrows-clockwise-bold', '#ffb86b', '#ff7d3c'),
  diamond_question: entry('question-bold', '#9db4ff', '#6f7bf6'),
  /** Points at the button below it. */
  gift_bag_down_indicator: picture(
    197,
    40.5,
    `<defs>${linear('bubble', ['#ffb648', '#ff5a4c'], [1, 0.4])}</defs><path d="M17 0H180A17 17 0 0 1 180 34H105L98.5 40.5 92 34H17A17 17 0 0 1 17 0Z" fill="url(#bubble)"/>${thing('wrapped-gift', 20, 13, 6.5)}${text('充值后可抽奖，大礼等你拿', 110, 21.6, 12.5, '#fff', 600)}`,
  ),

  exchange_diamond_top_bg: picture(
    300,
    100,
    `<defs>${linear('night', ['#56307a', '#2f1c46'], [0.8, 1])}${radial('warm', ['#ff7aa2/.5', '#ff7aa2/0'])}${radial('gold', ['#ffcf7a/.4', '#ffcf7a/0'])}</defs><rect width="300" height="100" fill="url(#night)"/><circle cx="276" cy="6" r="92" fill="url(#warm)"/><circle cx="22" cy="6" r="80" fill="url(#gold)"/>
<g opacity=".95">${thing('coin', 32, 38, 12)}${thing('gem-stone', 32, 230, 12)}</g>${star(84, 20, 4, '#ffe3a6')}${star(216, 44, 3.4, '#fff')}`,
    2,
  ),
  exchange_diamond_bottom_choose: picture(15, 7, line('M2 1.8Q7.5 7.4 13 1.8', '#ffe3a6', 2.2)),

  vip_pay_banner_name: privilege(
    'name',
    star(66, 66, 8, '#ffe3a6') + star(312, 58, 9, '#fff') + star(292, 132, 5, '#ffe3a6'),
  ),
  vip_pay_banner_gift: privilege(
    'gift',
    thing('wrapped-gift', 92, 141.5, 42) + thing('rose', 40, 102, 84) + thing('two-hearts', 40, 232, 40) + stars,
  ),
  vip_pay_banner_message: privilege(
    'message',
    thing('love-letter', 92, 141.5, 44) + badge('arrow-line-up-bold', 236, 52) + stars,
  ),
  vip_pay_banner_like: privilege(
    'like',
    thing('heart-with-arrow', 94, 140.5, 40) +
      thing('sparkling-heart', 36, 100, 88) +
      thing('sparkling-heart', 28, 244, 62) +
      stars,
  ),
  vip_pay_banner_notice: privilege(
    'notice',
    thing('speech-balloon', 94, 140.5, 38) + badge('checks-bold', 232, 104) + stars,
  ),
  vip_pay_black_choose: picture(
    30,
    30,
    `<rect x="3" y="3" width="24" height="24" rx="6" fill="#fff"/>${text('支', 15, 21.4, 17.5, '#00a9f2', 700)}`,
  ),
  vip_pay_white_choose: picture(30, 30, icon('wechat-logo-fill', 27, '#fff', 1.5, 1.5)),

  sign_in_vip_select: picture(20, 20, `${disc(10, 10, 9, PINK)}${line('M6.2 10.3L8.9 12.9 13.8 7.6', '#fff', 1.8)}`),
  sign_in_vip_normal: picture(
    20,
    20,
    `<circle cx="10" cy="10" r="8.4" fill="#fff" stroke="${PALE}" stroke-width="1.2"/>`,
  ),
};
