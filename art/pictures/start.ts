import { linear, radial, seeded, times } from '../drawing';
import { emblem } from '../emblem';
import { centred, disc, GREY, INK, icon, line, PALE, PINK, type Pictures, picture, text, thing } from '../picture';
import { portrait } from '../portrait';
import { render } from '../render';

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

/** The city after sunset. What is written over it stays easy to read. */
function city(height: number) {
  const random = seeded('city');
  const row = (count: number, low: number, high: number, colour: string) =>
    times(count, (i) => {
      const width = 375 / count + 2;
      const tall = low + random() * (high - low);
      return `<path d="M${(i * 375) / count - 1} ${height}V${height - tall + 4}q0-4 4-4h${width - 8}q4 0 4 4V${height}Z" fill="${colour}"/>`;
    });
  const light = (x: number, y: number, r: number, colour: string) =>
    `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#${colour})"/>`;
  return `<defs>${linear('dusk', ['#5b3fa8', '#a24ba6', '#ee5f92', '#ff8a86', '#e9668f', '#8d3f86', '#41205c'])}${radial('warm', ['#ffd9a8/.75', '#ffb08e/.3', '#ff9a8a/0'])}${radial('rose', ['#ff9ec0/.55', '#ff9ec0/0'])}${radial('cool', ['#8f7bff/.6', '#8f7bff/0'])}${linear('night', ['#41205c/0', '#35194f/.9'])}</defs>
<rect width="375" height="${height}" fill="url(#dusk)"/>
${light(300, height * 0.46, 230, 'warm')}${light(20, height * 0.34, 200, 'rose')}${light(340, height * 0.04, 190, 'cool')}
${row(9, 80, 190, '#7c3a82')}${row(7, 50, 130, '#5e2d72')}${row(8, 24, 80, '#472362')}
<rect y="${height - 240}" width="375" height="240" fill="url(#night)"/>`;
}

/** People who are about to meet: faces, and hearts on the way between them. */
function people() {
  const faces: [name: string, gender: 'f' | 'm', x: number, y: number, size: number][] = [
    ['苏念', 'f', 122, 104, 108],
    ['陈默', 'm', 250, 122, 96],
    ['林小鹿', 'f', 334, 56, 58],
    ['顾北', 'm', 38, 56, 62],
    ['唐果', 'f', 190, 34, 50],
    ['魏然', 'm', 40, 172, 50],
    ['宋暖', 'f', 336, 178, 54],
  ];
  const face = ([name, gender, x, y, size]: (typeof faces)[number]) => {
    const r = size / 2;
    const png = render(portrait(name, gender), size * 3)
      .asPng()
      .toString('base64');
    return `<clipPath id="${gender}${x}"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath>
<circle cx="${x}" cy="${y + 4}" r="${r + 9}" fill="url(#shade)"/><circle cx="${x}" cy="${y}" r="${r + 3}" fill="#fff"/>
<image href="data:image/png;base64,${png}" x="${x - r}" y="${y - r}" width="${size}" height="${size}" clip-path="url(#${gender}${x})"/>`;
  };
  const way = (path: string) =>
    `<path d="${path}" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="1.6" stroke-linecap="round" stroke-dasharray="1 7"/>`;
  return picture(
    375,
    220,
    `<defs>${radial('shade', ['#4a1a55/.5', '#4a1a55/.35', '#4a1a55/0'])}</defs>
${way('M38 56C90 6 150 4 190 34S300 20 334 56')}${way('M40 172C90 220 160 196 190 170S290 220 336 178')}
${faces.map(face).join('')}${thing('sparkling-heart', 44, 172, 124)}${thing('two-hearts', 22, 268, 42)}${thing('rose', 26, 74, 118)}`,
    3,
  );
}

/** A face in the frame of a camera, and what the check said. */
const checkedFace = (ground: string, colour: string, mark: string) =>
  picture(
    150,
    150,
    `${disc(75, 75, 70, ground)}${icon('user-focus-duotone', 92, colour, 29, 27)}${disc(112, 112, 21, '#fff')}${disc(112, 112, 17, colour)}${icon(mark, 19, '#fff', 102.5, 102.5)}`,
  );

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
  login_people: people(),
  login_cover: picture(
    375,
    667,
    `<defs>${linear('veil', ['#2a1436/.35', '#2a1436/0', '#2a1436/.55'])}</defs><rect width="375" height="667" fill="url(#veil)"/>`,
    1,
  ),
  loading_splash_focus: picture(64, 64, emblemAt(32, 35, 0.24)),
  wechat_login: round('wechat-logo-fill', '#1fc46a'),
  apple_login_icon: round('apple-logo-fill', '#16131a'),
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
  phone_code_search: centred('magnifying-glass-bold', 20, 16, PALE),
  close_account_not_enough_tip: picture(80, 80, `${disc(40, 40, 40, '#ffeef3')}${thing('gem-stone', 50, 15, 16)}`),
  face_verify_success: checkedFace('#ffe6ee', PINK, 'check-bold'),
  face_verify_fail: checkedFace('#f1eef5', GREY, 'x-bold'),
  login_introduce_all_follow: tick(30, PINK, '#fff'),
  login_introduce_cancle_follow: ring(30, '#fff', 'rgba(43,26,51,.22)'),
};
