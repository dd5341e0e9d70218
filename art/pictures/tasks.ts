/*
 * Builds SVG markup from template strings and gathers it in one table from name to picture. The
 * table is filled while the module loads: its entries either call a helper with the few values
 * that differ, such as a height, a width or whether a packet is earned, or spell out their markup
 * in place. So the helpers and the shared colour have to be declared above it. Each picture
 * defines the gradients and clip paths that its own shapes refer to, and ids such as "red", "glow"
 * and "shine" recur with different colours, so two pictures put inline into one page would take
 * each other's fills.
 */
import { linear, radial, times } from '../drawing';
import { disc, icon, type Pictures, picture, star, text, thing } from '../picture';

/** The ground of a reward's card: words stand at its upper left, rewards in its light. */
const card = (height: number, object: string, light: number) =>
  picture(
    302,
    height,
    `<defs>${linear('sky', ['#ffc4d6', '#ffe4ec', '#fff7f9', '#ffffff'])}${radial('warm', ['#ffd98a/.55', '#ffd98a/0'])}${radial('glow', ['#ffffff', '#ffffff/0'])}</defs>
<rect width="302" height="${height}" fill="url(#sky)"/>${disc(24, 8, 70, '#ffffff', 0.16)}${disc(286, 120, 62, '#ffffff', 0.2)}
<circle cx="246" cy="70" r="80" fill="url(#warm)"/><circle cx="151" cy="${light}" r="104" fill="url(#glow)"/>
${thing(object, 60, 218, 42)}${star(208, 60, 5, '#ffffff')}${star(284, 112, 4, '#ffb347')}${star(40, 108, 4, '#ffffff')}`,
    2,
  );

/**
 * A pill that grows with its width while its ends keep their shape. Each layer is inset by a fixed
 * amount: at a width of 140 the body is 132 wide, with 4 free at either side, and the shine 116,
 * with 12 free. Both have a radius of half their height, 24 of 48 and 10 of 20, which makes the
 * ends round. The dark shape comes first and is as large as the body but 3 lower, so only a rim of
 * it shows below. A width of 24 or less would leave no shine, and below 56 the ends would no
 * longer be half circles.
 */
const gold = (width: number) =>
  picture(
    width,
    70,
    `<defs>${linear('gold', ['#fff6cf', '#ffd25e'])}${linear('shine', ['#ffffff/.8', '#ffffff/0'])}</defs><rect x="4" y="13" width="${width - 8}" height="48" rx="24" fill="#8f0a30" fill-opacity=".35"/><rect x="4" y="10" width="${width - 8}" height="48" rx="24" fill="url(#gold)"/><rect x="12" y="13" width="${width - 24}" height="20" rx="10" fill="url(#shine)"/>`,
    2,
  );

/** A red packet with its amount; once it is earned, that stands on paper. */
const packet = (isEarned: boolean) =>
  picture(
    90,
    90,
    `<defs>${linear('red', ['#ff6a5e', '#f5324f'], [0.3, 1])}${linear('paper', ['#fffdf4', '#ffe9c0'])}</defs><rect x="5" y="3" width="80" height="84" rx="10" fill="url(#red)"/>${
      isEarned
        ? '<rect x="11" y="9" width="68" height="46" rx="6" fill="url(#paper)"/>'
        : '<path d="M5 13A10 10 0 0 1 15 3H75A10 10 0 0 1 85 13V46Q45 66 5 46Z" fill="#fff" fill-opacity=".14"/>'
    }<path d="M5 57Q45 68 85 57V77A10 10 0 0 1 75 87H15A10 10 0 0 1 5 77Z" fill="#d3163f" fill-opacity=".55"/>`,
  );

/**
 * Joins the three pieces of the matchmaker card: the header's gradient ends in this colour, and
 * the body and the footer are filled with nothing else, so a new shade has to be set here and not
 * in one piece. The shapes are made to meet too. All are 325 wide, the header rounds its upper
 * corners by 22 and runs straight down to its lower edge at 136, and the footer starts straight at
 * 0 and rounds its lower corners by the same 22. The body between them is one flat colour and has
 * no detail that stretching could distort.
 */
const CREAM = '#fff1d8';

/** What tasks are about and what they bring. */
export const tasks: Pictures = {
  sign_in_dialog_bg_new: card(492, 'spiral-calendar', 190),
  sign_in_dialog_single_bg_new: card(372, 'wrapped-gift', 190),
  task_gift_two_bg_image: card(338.5, 'wrapped-gift', 170),
  task_gift_three_bg_image: card(302, 'wrapped-gift', 160),
  task_pop_btn_bg_img: picture(
    245,
    42,
    `<defs>${linear('red', ['#ff7aa2', '#ff3f74'], [1, 0.3])}${linear('shine', ['#ffffff/.4', '#ffffff/0'])}</defs><rect width="245" height="42" rx="21" fill="url(#red)"/><rect x="6" y="2.500" width="233" height="17" rx="8.500" fill="url(#shine)"/>`,
    2,
  ),

  /** A card for the mic, and its price. */
  link_card_reward: picture(
    120,
    120,
    `<defs>${linear('card', ['#ff9ab8', '#ff3f74'], [1, 1])}${radial('glow', ['#ffcf6a/.6', '#ffcf6a/0'])}${linear('shine', ['#ffffff/.45', '#ffffff/0'])}</defs><circle cx="60" cy="60" r="60" fill="url(#glow)"/>
<g transform="rotate(-8 60 62)"><rect x="14" y="32" width="92" height="60" rx="10" fill="url(#card)"/><rect x="14" y="32" width="92" height="26" rx="10" fill="url(#shine)"/>${thing('studio-microphone', 40, 20, 42)}${text('上麦卡', 80, 68, 14)}</g>${star(102, 28, 6, '#ffb347')}${star(16, 100, 5, '#ff9ab8')}`,
  ),
  link_card_price: picture(
    50,
    18,
    `<defs>${linear('gold', ['#ffb347', '#ff7a3c'], [1, 0.3])}</defs><path d="M9 0H41A9 9 0 0 1 41 18H0V9A9 9 0 0 1 9 0Z" fill="url(#gold)"/>${text('限时特惠', 25, 12.9, 10)}`,
  ),

  open_live_room: picture(
    34,
    34,
    `<defs>${linear('red', ['#ff7aa2', '#ff3f74'], [1, 1])}</defs>${disc(17, 17, 16, 'url(#red)')}${icon('video-camera-fill', 19, '#fff', 7.5, 7.5)}`,
  ),

  /** Three pieces of one card: what it is about, its steps, and the way to them. */
  matchmaker_key_task_bg_header: picture(
    325,
    136,
    `<defs>${linear('light', ['#ffcf8a', '#ffe2b4', CREAM])}${radial('glow', ['#ffffff/.8', '#ffffff/0'])}<clipPath id="shape"><path d="M0 136V22A22 22 0 0 1 22 0H303A22 22 0 0 1 325 22V136Z"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="325" height="136" fill="url(#light)"/>${times(14, (i) => `<path transform="rotate(${i * 26} 264 62)" d="M264 62L252-240H276Z" fill="#fff" fill-opacity=".14"/>`)}<circle cx="264" cy="62" r="76" fill="url(#glow)"/></g>
${thing('trophy', 82, 222, 24)}${thing('coin', 26, 204, 78)}${star(212, 36, 5, '#ffffff')}${star(308, 96, 4, '#ffffff')}`,
    2,
  ),
  matchmaker_key_task_bg_body: picture(325, 40, `<rect width="325" height="40" fill="${CREAM}"/>`, 1),
  matchmaker_key_task_bg_footer: picture(
    325,
    104,
    `<path d="M0 0H325V82A22 22 0 0 1 303 104H22A22 22 0 0 1 0 82Z" fill="${CREAM}"/>`,
    2,
  ),

  /** The amount stands on the paper. */
  activity_heavenly_red_packet_detail_bg: picture(
    355,
    110,
    `<defs>${linear('red', ['#ff6a5e', '#f5324f', '#d3163f'], [1, 0.6])}${linear('paper', ['#fffdf4', '#ffe9c0'])}${radial('glow', ['#ffcf6a/.5', '#ffcf6a/0'])}</defs><rect width="355" height="110" fill="url(#red)"/><circle cx="320" cy="8" r="90" fill="url(#glow)"/>${disc(340, 104, 44, '#ffffff', 0.07)}
<rect x="12" y="11" width="106" height="88" rx="12" fill="url(#paper)"/>${thing('coin', 22, 322, 78)}${star(330, 24, 4, '#fff3b8')}`,
    2,
  ),
  activity_heavenly_red_packet_detail_icon: picture(
    14,
    25.5,
    '<path d="M7 0V6M7 15V18" stroke="#e0283c" stroke-width="1.2"/><path d="M7 5L12 10.500 7 16 2 10.500Z" fill="#f5324f"/><path d="M3.500 18H10.500L11.500 25.500H2.500Z" fill="#ffb347"/>',
  ),
  activity_card_bg_uncompleted: packet(false),
  activity_card_bg_completed: packet(true),

  /** The buttons under the rain of red envelopes. */
  red_packet_not_join: picture(
    147,
    70,
    '<rect x="5" y="11" width="137" height="46" rx="23" fill="#8f0a30" fill-opacity=".45" stroke="#ffdf9a" stroke-opacity=".8" stroke-width="1.5"/>',
    2,
  ),
  activity_reward_open_room: gold(140),
  live_room_activity_reward_bottom: gold(217),
};
