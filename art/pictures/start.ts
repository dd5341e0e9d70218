import { linear, radial, seeded, times } from '../drawing';
import { emblem } from '../emblem';
import { centred, disc, GREY, INK, icon, line, PALE, PINK, type Pictures, picture, text } from '../picture';

const emblemAt = (x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y})scale(${scale})">${emblem()}</g>`;
const logo = (height: number) =>
  picture(375, height, `${emblemAt(187.5, height * 0.45, height * 0.0027)}${text('同城暖柚', 187.5, height - 6, 22)}`);

const TABS = { live: 'heart', reward: 'hand-heart', social: 'chat-circle-dots', attention: 'star' };

/** Of the bar at the foot of the home page: grey, and warm where one is. */
export const warmTab = (name: keyof typeof TABS) =>
  `<defs>${linear('warm', ['#ff8fb0', PINK])}</defs>${icon(`${TABS[name]}-fill`, 27, 'url(#warm)', 0.5, 0.5).replaceAll('currentColor', 'url(#warm)')}`;

const tabs: Pictures = Object.fromEntries(
  (Object.keys(TABS) as (keyof typeof TABS)[]).flatMap((name) => [
    [`new_index_tab_${name}`, centred(`${TABS[name]}-duotone`, 28, 27, '#5d5168')],
    [`new_index_tab_select_${name}`, picture(28, 28, warmTab(name))],
  ]),
);

/** The city at dusk, with a light on for everybody who is still up. */
function city(height: number) {
  const random = seeded('city');
  const row = (count: number, low: number, high: number, colour: string, lights: number) =>
    times(count, (i) => {
      const width = 375 / count + 2;
      const tall = low + random() * (high - low);
      const x = (i * 375) / count - 1;
      const windows = times(Math.floor(tall / 14) * 2, (k) =>
        random() < lights
          ? `<rect x="${x + 6 + (k % 2) * (width / 2 - 2)}" y="${height - tall + 8 + Math.floor(k / 2) * 14}" width="5" height="6" rx="1" fill="#ffe3a8" opacity="${0.5 + random() * 0.5}"/>`
          : '',
      );
      return `<path d="M${x} ${height}V${height - tall + 4}q0-4 4-4h${width - 8}q4 0 4 4V${height}Z" fill="${colour}"/>${windows}`;
    });
  const heart = (x: number, y: number, size: number, opacity: number) =>
    `<path transform="translate(${x} ${y})scale(${size})" fill="#fff" opacity="${opacity}" d="M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z"/>`;
  return `<defs>${linear('dusk', ['#6f4fb8', '#e0609c', '#ff8f7a', '#ffc18a'])}${radial('sun', ['#fff2c8/.9', '#ffd9a0/.3', '#ffd9a0/0'])}</defs>
<rect width="375" height="${height}" fill="url(#dusk)"/><circle cx="262" cy="${height * 0.7}" r="150" fill="url(#sun)"/><circle cx="262" cy="${height * 0.7}" r="34" fill="#fff4d6"/>
${times(9, (i) => heart(random() * 340, height * (0.12 + random() * 0.5), 0.12 + random() * 0.3, 0.08 + (i % 4) * 0.05))}
${row(9, 90, 210, '#b0508f', 0.12)}${row(7, 60, 150, '#7a3a80', 0.25)}${row(8, 30, 92, '#4a2566', 0.35)}`;
}

const tick = (size: number, ground: string, mark: string) =>
  picture(
    size,
    size,
    `${disc(size / 2, size / 2, size * 0.44, ground)}${line(`M${size * 0.31} ${size * 0.51}L${size * 0.45} ${size * 0.64}L${size * 0.7} ${size * 0.37}`, mark, size * 0.09)}`,
  );
const ring = (size: number, colour: string, fill = 'none') =>
  picture(
    size,
    size,
    `<circle cx="${size / 2}" cy="${size / 2}" r="${size * 0.41}" fill="${fill}" stroke="${colour}" stroke-width="${size * 0.075}"/>`,
  );
const round = (name: string, ground: string) =>
  picture(48, 48, `${disc(24, 24, 24, ground)}${icon(name, 28, '#fff', 10, 10)}`);

export const start: Pictures = {
  ...tabs,
  new_index_tab_quelvar: picture(
    28,
    28,
    `<circle cx="14" cy="15" r="10.5" fill="#5d5168" fill-opacity=".2" stroke="#5d5168" stroke-width="2"/><path d="M14.5 4.5C15 1.5 18 .6 21 1.3 20.5 4 17.5 5.6 14.5 4.5Z" fill="#5d5168"/>${icon('heart-fill', 11, '#5d5168', 8.5, 9.8)}`,
  ),
  new_index_tab_select_quelvar: picture(28, 28, emblemAt(14, 15.6, 0.115)),

  login_logo: logo(110),
  login_new_logo: logo(100),
  login_new_bg_img: picture(375, 812, city(812), 2),
  login_cover: picture(
    375,
    667,
    `<defs>${linear('veil', ['#2a1436/.35', '#2a1436/0', '#2a1436/.55'])}</defs><rect width="375" height="667" fill="url(#veil)"/>`,
    1,
  ),
  loading_splash_focus: picture(
    375,
    130,
    `${emblemAt(128, 58, 0.24)}${text('同城暖柚', 212, 60, 24, INK)}${text('认真的人，值得遇见', 212, 82, 12, GREY, 400)}`,
  ),
  wechat_login: round('wechat-logo-fill', '#1fc46a'),
  apple_login_icon: round('apple-logo-fill', '#16131a'),
  phone_login: centred('device-mobile-fill', 20, 18, '#fff'),
  phone_login_arrow: centred('caret-left-bold', 24, 20, '#fff'),
  phone_login_arrow_new: centred('caret-left-bold', 24, 20, INK),
  login_phone_clean: centred('x-circle-fill', 20, 18, PALE),
  login_phone_clean_new: centred('x-circle-fill', 20, 18, PALE),
  login_index_protocol_select: tick(16, '#fff', PINK),
  login_index_protocol_un_select: ring(16, '#fff'),
  login_index_protocol_select_new: tick(16, PINK, '#fff'),
  login_index_protocol_un_select_new: ring(16, PALE),
  login_index_protocol_tips: picture(
    175,
    40,
    `<rect width="175" height="32" rx="16" fill="#2b1a33" fill-opacity=".88"/><path d="M18 31H32L25 39Z" fill="#2b1a33" fill-opacity=".88"/>${text('请先阅读并勾选协议', 87.5, 21, 13, '#fff', 500)}`,
  ),
  login_loading: picture(
    33,
    33,
    `<circle cx="16.5" cy="16.5" r="13" fill="none" stroke="${PALE}" stroke-opacity=".3" stroke-width="3"/>${line('M16.5 3.5A13 13 0 0 1 29.5 16.5', PINK, 3)}`,
  ),
  login_complete: picture(
    96,
    96,
    `<defs>${linear('done', ['#ff9fbd', PINK])}</defs>${disc(48, 48, 46, '#ffe6ee')}<circle cx="48" cy="48" r="34" fill="url(#done)"/>${line('M33 49L44 60L64 38', '#fff', 7)}`,
  ),
  login_introduce_all_follow: tick(30, PINK, '#fff'),
  login_introduce_cancle_follow: ring(30, '#fff', 'rgba(43,26,51,.22)'),
};
