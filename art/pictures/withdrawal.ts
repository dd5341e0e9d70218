/*
 * Builds the SVG markup for the pictures around balances, payouts and withdrawals, and gathers it
 * in one table while the module loads. The cards come from one helper, which takes a size, a
 * palette and optional objects and places its lights by the size: on a card of 347 by 242 the glow
 * sits at 281, 87.12, and on one 132 high at 281, 47.52. Objects are put inside the clipped group,
 * after the glow, so they lie above it and are cut off at the rounded edge. Small signs are handed
 * as finished fragments to a helper that draws the coloured square beneath them.
 */
import { linear, radial, times } from '../drawing';
import { disc, icon, line, PALE, PINK, type Pictures, picture, star, text, thing } from '../picture';

/** The ground of a card with an amount on it. What stands at its right must not need to be read. */
const card = (width: number, height: number, colours: string[], objects = '') =>
  picture(
    width,
    height,
    `<defs>${linear('card', colours, [1, 0.7])}${radial('glow', ['#ffffff/.34', '#ffffff/0'])}<clipPath id="shape"><rect width="${width}" height="${height}" rx="18"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="${width}" height="${height}" fill="url(#card)"/>${disc(26, height + 14, 82, '#fff', 0.07)}${disc(width - 20, -18, 92, '#fff', 0.09)}<circle cx="${width - 66}" cy="${height * 0.36}" r="96" fill="url(#glow)"/>${objects}</g>`,
    2,
  );

/** A square of colour before a row. */
const square = (from: string, to: string, sign: string) =>
  picture(
    28,
    28,
    `<defs>${linear('square', [from, to], [0.6, 1])}</defs><rect width="28" height="28" rx="8.500" fill="url(#square)"/>${sign}`,
  );

/** The help of a supervisor. */
const benefit = (object: string, ground: string) =>
  picture(44, 44, `${disc(22, 22, 22, ground)}${thing(object, 29, 7.5, 7.5)}`);

/**
 * Two palettes, unpacked by position, so the order of the rows decides which name gets which.
 * Within a row the colours run from the start of a gradient to its end. Several pictures read the
 * same array: the first row colours two cards and the exchange picture, the second two other
 * cards, so a change here reaches all of them, and code that altered an array in place would
 * recolour whatever is built after it. The rows are left as plain string arrays because the card
 * helper asks for string[], which a readonly tuple would not fit.
 */
const [ROSES, EMBERS] = [
  ['#ff7a9c', '#f4508e', '#9a62f0'],
  ['#ffae4f', '#ff7747', '#f8475c'],
];

/**
 * Positions here are worked out by hand. The popup's 20 rays, 18 degrees apart, close a full
 * circle and share their centre, 157.5, 46, with the light. The envelope of 76 at 250, 14 turns
 * about 288, 52, its own middle, so moving it means changing both. A sign on a square of 28 is
 * centred by halving what is left: an icon of 18 starts at 5, one of 19 at 4.5. The outline of the
 * draw button is inset by .4, half its stroke of .8, so that the stroke ends at the picture's edge
 * and isn't cut.
 */
export const withdrawal: Pictures = {
  /** Its card may end anywhere below the light: what follows has the colour of its lower edge. */
  promote_system_popup: picture(
    315,
    420,
    `<defs>${linear('red', ['#ff7a52', '#f5453f', '#e8303f'])}${radial('light', ['#ffe9a8/.6', '#ffe9a8/0'])}</defs><rect width="315" height="420" fill="url(#red)"/><circle cx="157.500" cy="46" r="190" fill="url(#light)"/>
${times(20, (i) => `<path transform="rotate(${i * 18} 157.5 46)" d="M157.5 46L148-240H167Z" fill="#fff3cf" opacity=".07"/>`)}
${thing('coin', 26, 12, 76)}${thing('coin', 30, 274, 72)}${thing('coin', 18, 256, 10)}${star(52, 26, 5, '#fff3cf')}${star(292, 50, 4.5, '#ffffff')}${star(22, 62, 4, '#ffffff')}`,
    2,
  ),
  /** A ribbon. */
  promote_system_popup_title: picture(
    255,
    44,
    `<defs>${linear('silk', ['#ff5a6e', '#d81f3a'])}</defs><path d="M0 12H24V44H0L9 28Z" fill="#a3122b"/><path d="M255 12H231V44H255L246 28Z" fill="#a3122b"/><path d="M14 38L24 44V38ZM241 38L231 44V38Z" fill="#7a0c20"/><rect x="14" y="2" width="227" height="36" rx="5" fill="url(#silk)"/><rect x="18" y="5.500" width="219" height="29" rx="3" fill="none" stroke="#ffd98a" stroke-opacity=".7"/>`,
  ),

  balance_top_bg: card(347, 242, ROSES),
  /** Stands on it where there is room beside the amount. */
  balance_top_bag: picture(
    104,
    92,
    `<g transform="rotate(8 56 44)">${thing('money-bag', 74, 19, 7)}</g><g transform="rotate(-16 18 70)">${thing('coin', 26, 4, 58)}</g>${star(12, 26, 6, '#fff')}${star(96, 68, 5, '#ffe3f0')}${star(90, 10, 4, '#fff')}`,
  ),
  personal_red_bag_cash: card(
    347,
    186,
    EMBERS,
    `<g transform="rotate(12 288 52)">${thing('red-envelope', 76, 250, 14)}</g><g transform="rotate(-14 244 84)">${thing('coin', 26, 231, 70)}</g>${star(234, 30, 6, '#fff')}${star(332, 24, 4.5, '#ffe9c4')}`,
  ),
  /** Before how many coins an amount is. */
  coin_show_tip: picture(14, 14, thing('coin', 14)),
  wallet_exchange: picture(
    300,
    95,
    `<defs>${linear('sky', ROSES, [1, 0.5])}${radial('glow', ['#ffffff/.4', '#ffffff/0'])}</defs><rect width="300" height="95" fill="url(#sky)"/><circle cx="150" cy="20" r="112" fill="url(#glow)"/>
${thing('coin', 40, 34, 28)}${thing('gem-stone', 42, 224, 27)}${star(86, 26, 5, '#fff')}${star(208, 72, 4, '#ffe3f0')}${star(276, 24, 4, '#fff')}${star(24, 78, 3.5, '#ffe3a6')}`,
    2,
  ),

  profit_detail_top: card(347, 132, ROSES),
  activity_wallet_top: card(347, 132, EMBERS),
  /** Below the words of a small button on such a card. */
  profit_draw_bg: picture(
    82,
    28,
    '<rect x=".4" y=".4" width="81.200" height="27.200" rx="13.600" fill="#fff" fill-opacity=".2" stroke="#fff" stroke-opacity=".6" stroke-width=".8"/>',
  ),
  profit_wallet_next: picture(10, 10, line('M3.600 1.800L6.900 5 3.600 8.200', '#fff', 1.3)),
  profit_wallet_auth: square('#8f9cff', '#6a6cf2', icon('identification-card-fill', 18, '#fff', 5, 5)),
  profit_wallet_zhi: square('#3fb6f7', '#1180e8', text('支', 14, 20.2, 16.5)),
  profit_follow_wechat: square('#4fd07a', '#25ad57', icon('wechat-logo-fill', 19, '#fff', 4.5, 4.5)),

  /** In the corners of an amount that can be chosen: it is, and it can be only once. */
  activity_package_bg: picture(
    24,
    18,
    `<path d="M24 0V12A6 6 0 0 1 18 18H0Q13 16 24 0Z" fill="${PINK}"/>${line('M13.800 12.600L16 14.600 20.200 9.800', '#fff', 1.5)}`,
  ),
  activity_card_top_bg: picture(
    46,
    17,
    `<defs>${linear('tag', ['#ffb03f', '#ff6a3c'], [1, 0.3])}</defs><path d="M8.500 0H37.500A8.500 8.500 0 0 1 46 8.500V17H8.500A8.500 8.500 0 0 1 8.500 0Z" fill="url(#tag)"/>`,
  ),

  cash_draw_dialog_head: picture(
    300,
    122,
    `<defs>${linear('sky', ['#ff8fae', '#ff4f80'], [0.9, 1])}${radial('glow', ['#ffffff/.5', '#ffffff/0'])}<clipPath id="hill"><path d="M0 122V62Q0 44 18 40Q150 8 282 40Q300 44 300 62V122Z"/></clipPath></defs>
<g clip-path="url(#hill)"><rect width="300" height="122" fill="url(#sky)"/><circle cx="150" cy="62" r="90" fill="url(#glow)"/>${disc(20, 110, 44, '#fff', 0.1)}${disc(282, 60, 40, '#fff', 0.1)}</g>
<g transform="rotate(-8 150 56)">${thing('megaphone', 92, 104, 8)}</g>${star(78, 60, 7, '#fff')}${star(226, 46, 8, '#fff')}${star(212, 92, 5, '#ffe3a6')}`,
    2,
  ),
  cash_draw_three: benefit('shield', '#e9efff'),
  cash_draw_two: benefit('wrapped-gift', '#ffeaf0'),
  cash_draw_one: benefit('speech-balloon', '#fff2df'),

  month_down_indicator: picture(18, 18, line('M5 7.200L9 11.200 13 7.200', PALE, 1.8)),
  month_up_indicator: picture(18, 18, line('M5 11.200L9 7.200 13 11.200', PALE, 1.8)),
};
