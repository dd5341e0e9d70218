import { linear, radial, times } from '../drawing';
import { emblem } from '../emblem';
import { BUTTON, centred, disc, icon, line, PINK, type Pictures, picture, star, text, thing } from '../picture';

const entry = (object: string) => picture(24, 24, thing(object, 23, 0.5, 0.5));
const money = (object: string) => picture(32, 32, thing(object, 32));

/** A square of colour with an icon, before a line of the settings. */
const setting = (symbol: string, from: string, to: string) =>
  picture(
    16,
    16,
    `<defs>${linear('square', [from, to], [0.6, 1])}</defs><rect width="16" height="16" rx="4.600" fill="url(#square)"/>${icon(symbol, 11, '#fff', 2.5, 2.5)}`,
  );

/** A way of matchmakers, in the colours of the evening. The line below its name is the app's. */
const matchmaking = (name: string, from: string, to: string, object: string) =>
  picture(
    167,
    69,
    `<defs>${linear('card', [from, to], [1, 0.6])}${radial('glow', ['#ffffff/.28', '#ffffff/0'])}<clipPath id="shape"><rect width="167" height="69" rx="12"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="167" height="69" fill="url(#card)"/><circle cx="146" cy="14" r="54" fill="url(#glow)"/><g opacity=".95">${thing(object, 34, 126, 5)}</g></g>
<text x="12" y="29" font-family="Noto Sans CJK SC" font-weight="700" font-size="16" fill="#ffe9c4">${name}</text>`,
  );

/** Floats over the page, and calls. */
const call = (object: string, words: string) =>
  picture(
    57,
    57,
    `<defs>${linear('ball', ['#ff9fbd', '#ff4f80'], [0.5, 1])}${linear('sign', ['#ffb648', '#ff7d3c'], [1, 0.3])}</defs>
${disc(28.5, 25, 24, '#fff')}${disc(28.5, 25, 22, 'url(#ball)')}${thing(object, 30, 13.5, 7)}
<rect x="1" y="38.500" width="55" height="17" rx="8.500" fill="url(#sign)" stroke="#fff" stroke-width="1.500"/>${text(words, 28.5, 50.6, 10)}`,
  );

const heart = (x: number, y: number, scale: number, opacity: number) =>
  `<path transform="translate(${x} ${y})scale(${scale})" d="M0 34C-34 9-42-4-42-17A21 21 0 0 1 0-25 21 21 0 0 1 42-17C42-4 34 9 0 34Z" fill="#fff" opacity="${opacity}"/>`;

const POINTS = [
  ['评价', '计分'],
  ['获得 1 个好评', '+1 分'],
  ['获得 1 个差评', '-2 分'],
  ['违反直播规范', '按违规扣分'],
] as const;

const points = () => {
  const [left, top, width, row] = [20, 8, 335, 59];
  const cell = (words: string, x: number, i: number, colour: string) =>
    text(words, x, top + i * row + row / 2 + 5, 14, colour, i ? 400 : 600);
  const rows = POINTS.map(([what, value], i) => {
    const ground = i ? (i % 2 ? '#fff' : '#fff8fa') : '#ffe6ee';
    const ink = i ? '#6d5f78' : '#d83a6c';
    return `<rect x="${left}" y="${top + i * row}" width="${width}" height="${row}" fill="${ground}"/>${cell(what, 112, i, ink)}${cell(value, 268, i, i === 1 ? PINK : ink)}`;
  }).join('');
  const lines = times(
    3,
    (i) => `<path d="M${left} ${top + (i + 1) * row}H${left + width}" stroke="#ffd6e2" stroke-width=".8"/>`,
  );
  return `<defs><clipPath id="table"><rect x="${left}" y="${top}" width="${width}" height="${row * 4}" rx="12"/></clipPath></defs><g clip-path="url(#table)">${rows}${lines}<path d="M204 ${top}V${top + row * 4}" stroke="#ffd6e2" stroke-width=".8"/></g><rect x="${left}" y="${top}" width="${width}" height="${row * 4}" rx="12" fill="none" stroke="#ffc6d6"/>`;
};

/** The user's own tab, and what lies behind it. */
export const mine: Pictures = {
  mine_dynamic: entry('camera-with-flash'),
  mine_attest: entry('identification-card'),
  mine_mentor: entry('graduation-cap'),
  mine_promote: entry('megaphone'),
  mine_invite: entry('money-bag'),
  mine_task: entry('clipboard'),
  mine_matchmaker: entry('heart-with-ribbon'),
  mine_level: entry('sports-medal'),
  mine_vip: entry('crown'),
  mine_older_vip: entry('star'),
  mine_gift_wall: entry('wrapped-gift'),
  mine_guard: entry('trophy'),
  mine_noble: entry('gem-stone'),
  mine_setup: entry('gear'),
  mine_qualification: entry('scroll'),
  mine_admin: entry('magnifying-glass-tilted-left'),
  personal_hot: picture(22, 22, thing('fire', 20, 1, 1)),
  personal_vip_tag: picture(18, 18, thing('crown', 16, 1, 1)),
  personal_copy: picture(
    26,
    15,
    `<rect width="26" height="15" rx="7.500" fill="#8d7aa8" fill-opacity=".14"/>${text('复制', 13, 10.9, 9, '#8d8798', 500)}`,
  ),
  personal_balance_card_icon: money('gem-stone'),
  personal_wallet_card_icon: money('purse'),

  host_center: matchmaking('红娘中心', '#5b3a78', '#3a2450', 'bouquet'),
  master_disciple: matchmaking('师徒管理', '#8a3a5c', '#54244c', 'graduation-cap'),
  personal_match_maker_center: picture(
    136,
    20,
    `<defs>${linear('gold', ['#fff3d6', '#ffcf8a'])}</defs>${thing('bouquet', 19, 0, 0.5)}<text x="25" y="16" font-family="Noto Sans CJK SC" font-weight="700" font-size="16" fill="url(#gold)">红娘管理中心</text>`,
  ),
  hn_recall: call('love-letter', '欢迎回来'),
  mine_apply_host: call('bouquet', '申请红娘'),
  yl_apply_icon: call('bouquet', '申请月老'),
  master_management: picture(
    320,
    105,
    `<defs>${linear('head', ['#ff8fb0', '#ff5a8c', '#a06af0'], [1, 0.7])}<clipPath id="shape"><path d="M0 105V15A15 15 0 0 1 15 0H305A15 15 0 0 1 320 15V105Z"/></clipPath></defs><g clip-path="url(#shape)"><rect width="320" height="105" fill="url(#head)"/>${disc(30, 110, 60, '#fff', 0.1)}${disc(290, -6, 70, '#fff', 0.12)}${thing('graduation-cap', 58, 238, 24)}${star(226, 32, 5, '#fff')}${star(304, 74, 4, '#ffe3a6')}</g>
<text x="24" y="52" font-family="Noto Sans CJK SC" font-weight="700" font-size="22" fill="#fff">师徒管理</text><text x="24" y="76" font-family="Noto Sans CJK SC" font-weight="400" font-size="13" fill="#fff" fill-opacity=".85">带好徒弟，收益更高</text>`,
  ),

  evaluation_detail_bg: picture(
    375,
    345,
    `<defs>${linear('sky', ['#ff86a8', '#f4628f', '#9b6cf2'], [0.7, 1])}${radial('light', ['#ffffff/.34', '#ffffff/0'])}</defs><rect width="375" height="345" fill="url(#sky)"/><circle cx="187.500" cy="190" r="190" fill="url(#light)"/>${disc(352, 40, 70, '#fff', 0.08)}${disc(10, 250, 90, '#fff', 0.06)}${heart(42, 118, 0.36, 0.14)}${heart(336, 172, 0.28, 0.16)}${star(64, 176, 5, '#fff')}${star(318, 108, 6, '#fff')}`,
    2,
  ),
  evaluation_rule: picture(375, 252.5, points()),
  host_evaluation_enter: centred('caret-right-bold', 16, 11, '#b9b3c4'),
  ip_male: picture(
    40,
    40,
    `<defs>${linear('nobody', ['#e9e2f7', '#cfc3ea'], [0.5, 1])}</defs>${disc(20, 20, 20, 'url(#nobody)')}${icon('user-fill', 24, '#fff', 8, 8)}`,
  ),

  account_bind: setting('link-bold', '#7fb6ff', '#4a8cff'),
  blackList: setting('prohibit-bold', '#8d8798', '#5d5568'),
  privacy: setting('lock-simple-fill', '#a492ff', '#7b66f6'),
  settings_ic_beauty: setting('sparkle-fill', '#ff9fbd', '#ff4f80'),
  setup_network_diagnose: setting('wifi-high-fill', '#7fdcb8', '#34b386'),
  setup_update: setting('download-simple-bold', '#7fb6ff', '#4a8cff'),
  setup_agreement: setting('file-text-fill', '#ffc46b', '#ff9138'),
  setup_private: setting('shield-check-fill', '#7fdcb8', '#34b386'),
  comment_app_start: setting('star-fill', '#ffd978', '#ffad33'),
  setup_warning: setting('info-fill', '#a492ff', '#7b66f6'),
  safeAreaDetail: setting('shield-check-fill', '#ff9fbd', '#ff4f80'),
  set_quit_new: centred('sign-out-bold', 16, 16, '#f44336'),
  authentication_bind_phone: setting('device-mobile-fill', '#7fb6ff', '#4a8cff'),
  authentication_phone_lock: centred('lock-simple-fill', 12, 12, '#b9b3c4'),

  private_video_selected: picture(
    16,
    16,
    `${disc(8, 8, 8, PINK)}${line('M4.600 8.300L7 10.700L11.500 5.800', '#fff', 1.8)}`,
  ),
  private_video_unselected: picture(
    16,
    16,
    '<circle cx="8" cy="8" r="7.300" fill="none" stroke="#d5cfde" stroke-width="1.400"/>',
  ),
  /** The cross stands where a finger finds it, at the right. */
  img_video_call_privacy_setting_guide: picture(
    375,
    164,
    `<defs>${linear('card', ['#fff', '#fff2f6'])}${linear('go', BUTTON, [1, 0])}</defs><rect x="14" y="10" width="347" height="144" rx="20" fill="url(#card)"/>
${disc(68, 68, 33, '#ffe3ec')}${thing('video-camera', 42, 47, 46)}${thing('locked', 22, 80, 74)}
<text x="116" y="57" font-family="Noto Sans CJK SC" font-weight="700" font-size="17" fill="#2b1a33">谁可以给你打视频？</text><text x="116" y="79" font-family="Noto Sans CJK SC" font-size="13" fill="#6d5f78">由你决定，不想接的电话不会响</text>
<rect x="116" y="96" width="116" height="38" rx="19" fill="url(#go)"/>${text('去设置', 174, 120.4, 15, '#fff', 600)}${icon('x-bold', 15, '#a39dae', 331.5, 24.5)}`,
  ),

  /** Of the app's page about itself. */
  logo: picture(
    96,
    96,
    `<defs>${linear('warmth', ['#ff8fb0', '#ff5a6e', '#ff8a3c'], [0.7, 1])}</defs><rect width="96" height="96" rx="22" fill="url(#warmth)"/><g transform="translate(48 51)scale(.31)">${emblem()}</g>`,
  ),
};
