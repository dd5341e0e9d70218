import { linear, radial, seeded, times } from '../drawing';
import { centred, disc, GREY, INK, icon, ORANGE, PINK, type Pictures, picture, ROSE, thing, VIOLET } from '../picture';

const LINK = '#576b95';

/** The actions on a moment: an icon on a soft disc. */
const deed = (name: string, colour: string) =>
  picture(52, 52, `${disc(26, 26, 26, colour, 0.12)}${icon(name, 25, colour, 13.5, 13.5)}`);

const ground = (from: string, to: string) =>
  picture(
    38,
    16,
    `<defs>${linear('tag', [from, to], [1, 0.3])}</defs><rect width="38" height="16" rx="8" fill="url(#tag)"/>`,
  );

/** The sky above a topic or a place. */
const band = (seed: string, from: string, to: string, things: [name: string, size: number, x: number, y: number][]) => {
  const random = seeded(seed);
  return picture(
    375,
    230,
    `<defs>${linear('sky', [from, to], [1, 0.5])}${radial('light', ['#fff/.55', '#fff/0'])}</defs>
<rect width="375" height="230" fill="url(#sky)"/><circle cx="330" cy="30" r="150" fill="url(#light)"/>
${times(9, () => disc(random() * 375, random() * 170, 8 + random() * 26, '#fff', 0.16))}
${things.map(([name, size, x, y]) => thing(name, size, x, y)).join('')}`,
    2,
  );
};

export const moments: Pictures = {
  dynamic_like: centred('heart-fill', 40, 21, PINK),
  dynamic_unlike: centred('heart', 40, 21, GREY),
  dynamic_unlike_white: centred('heart', 40, 21, '#fff'),
  dynamic_comment: centred('chat-circle', 40, 21, GREY),
  dynamic_comment_white: centred('chat-circle', 40, 21, '#fff'),
  dynamic_emoji: centred('smiley', 40, 27, INK),
  dynamic_keybroad: centred('keyboard', 40, 27, INK),
  dynamic_show_dialog: centred('dots-three-bold', 40, 22, GREY),
  dynamic_more_new: centred('dots-three-bold', 30, 24, INK),

  dynamic_location_pos: centred('map-pin-fill', 15, 14, LINK),
  dynamic_location_arrow: centred('caret-right-bold', 12, 10, '#a9b3c8'),
  dynamic_topic_icon: centred('hash-bold', 13, 12, LINK),
  good_friends_bg: ground('#4be08f', '#14b85c'),
  follows_other_bg: ground('#57dcff', '#00b4ee'),

  dynamic_attention: deed('user-plus-fill', PINK),
  dynamic_send_msg: deed('chat-circle-dots-fill', VIOLET),
  dynamic_say_hello: deed('hand-waving-fill', ORANGE),
  dynamic_no_interest: deed('eye-slash-fill', GREY),
  dynamic_report: deed('flag-fill', GREY),

  near_action_top_topic: band('topic', '#ffc9dc', '#d9ccff', [
    ['speech-balloon', 74, 276, 26],
    ['red-heart', 28, 258, 20],
  ]),
  near_action_top_place: band('place', '#bfe3ff', '#d9ccff', [
    ['world-map', 74, 276, 34],
    ['round-pushpin', 32, 310, 14],
  ]),
  dynamic_mine_bg: evening(),
  topic_tip: picture(28, 28, `${plate('topic', ROSE, PINK)}${icon('hash-bold', 17, '#fff', 5.5, 5.5)}`),
  place_tip: picture(28, 28, `${plate('place', '#7fb4ff', '#4a8cff')}${icon('map-pin-fill', 18, '#fff', 5, 5)}`),
};

/** Above the user's own moments, with the user's name in white. */
function evening() {
  const random = seeded('evening');
  return picture(
    375,
    240,
    `<defs>${linear('sky', ['#7a63c9', '#d977a8', '#ffae86'], [0.35, 1])}${radial('sun', ['#fff2d8/.9', '#ffd9a8/0'])}</defs>
<rect width="375" height="240" fill="url(#sky)"/><circle cx="104" cy="168" r="120" fill="url(#sun)"/>${disc(104, 168, 25, '#fff3dc', 0.9)}
${times(26, () => disc(random() * 375, random() * 110, 0.5 + random() * 1.1, '#fff', 0.25 + random() * 0.6))}
<path d="M0 196C54 160 92 186 142 176 206 162 250 190 300 168 336 154 356 166 375 160V240H0Z" fill="#8a5aa8" fill-opacity=".55"/>
<path d="M0 218C60 190 120 214 190 202 262 190 320 214 375 192V240H0Z" fill="#553a80" fill-opacity=".8"/>`,
    2,
  );
}

function plate(id: string, from: string, to: string) {
  return `<defs>${linear(id, [from, to], [0.7, 1])}</defs><rect width="28" height="28" rx="9" fill="url(#${id})"/>`;
}
