import { linear, radial, times } from '../drawing';
import { disc, icon, type Pictures, picture, star, thing } from '../picture';

/** The head of a card that comes by itself: a thing in the light, and clouds at its lower edge. */
const head = (colours: string[], object: string, around: string) =>
  picture(
    290,
    136,
    `<defs>${linear('sky', colours, [1, 0.7])}${radial('light', ['#ffffff/.55', '#ffffff/0'])}</defs>
<rect width="290" height="136" fill="url(#sky)"/>${disc(36, 16, 62, '#ffffff', 0.12)}${disc(266, 98, 74, '#ffffff', 0.12)}<circle cx="145" cy="64" r="76" fill="url(#light)"/>${thing(object, 82, 104, 20)}${around}
${star(66, 42, 7, '#ffffff')}${star(232, 30, 8, '#fff3b8')}${star(216, 84, 4.5, '#ffffff')}${star(92, 80, 4, '#fff3b8')}
<path d="M0 136V118C20 106 40 110 54 118 74 100 108 106 118 120 140 108 170 108 184 120 204 104 232 106 244 118 262 110 280 112 290 120V136Z" fill="#ffffff"/>`,
    2,
  );

const privilege = (object: string) => picture(40, 40, `${disc(20, 20, 20, '#fff1d6')}${thing(object, 24, 8, 8)}`);
const small = (inside: string) => picture(34, 34, inside);

/** The app's questions and offers. */
export const prompts: Pictures = {
  notification_permissions_bg: head(['#ffb45e', '#ff7aa2'], 'bell', thing('speech-balloon', 36, 188, 22)),
  comment_thumb_up: head(['#ff9fbd', '#b59bff'], 'thumbs-up', thing('two-hearts', 30, 62, 56)),
  invite_upload_head: head(['#ff9ab8', '#ffb07a'], 'memo', thing('heart-with-ribbon', 36, 186, 58)),

  friends_guide: picture(48, 48, thing('two-hearts', 46, 1, 1)),

  real_name_authenciation_top: head(
    ['#ff9fbd', '#b59bff'],
    'identification-card',
    thing('check-mark-button', 32, 188, 56),
  ),
  blind_date_pop_bg: head(['#ff9ab8', '#ffb07a'], 'love-letter', thing('two-hearts', 36, 190, 20)),

  clock_dialog_head: head(
    ['#ff7a5e', '#ffb347'],
    'spiral-calendar',
    `${thing('coin', 34, 186, 60)}${thing('coin', 24, 74, 66)}`,
  ),
  clock_dialog_done: head(
    ['#ff7a5e', '#ffb347'],
    'trophy',
    `${thing('party-popper', 38, 192, 54)}${thing('coin', 30, 66, 62)}`,
  ),
  clock_tip1: small(`${disc(17, 17, 15, '#ff7a5e')}${icon('check-bold', 18, '#fff', 8, 8)}`),
  clock_tip2: small(thing('coin', 32, 1, 1)),
  clock_tip3: small(`${disc(17, 17, 15, '#ffffff', 0.7)}${icon('clock-fill', 20, '#ffb08a', 7, 7)}`),

  /** The offer's words stand at its left. */
  personal_buy_vip_dialog_bg: picture(
    300,
    118,
    `<defs>${linear('night', ['#4a3357', '#2b1a33'], [0.8, 1])}${radial('gold', ['#ffd98a/.5', '#ffd98a/0'])}</defs><rect width="300" height="118" fill="url(#night)"/><circle cx="248" cy="54" r="96" fill="url(#gold)"/>
${times(12, (i) => `<path transform="rotate(${i * 30} 248 58)" d="M248 58L233-240H263Z" fill="#ffe9b8" opacity=".05"/>`)}${thing('crown', 64, 216, 24)}${star(206, 34, 5, '#ffe9b8')}${star(286, 92, 5, '#ffffff')}${star(204, 92, 3.5, '#ffffff')}`,
  ),
  personal_buy_vip_dialog_visitor_icon: privilege('eyes'),
  personal_buy_vip_dialog_liked_me_icon: privilege('growing-heart'),
  personal_buy_vip_dialog_advanced_filter_icon: privilege('magnifying-glass-tilted-left'),
  personal_buy_vip_dialog_friends_limit_icon: privilege('handshake'),
};
