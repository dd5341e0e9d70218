import { linear } from '../drawing';
import { BLUE, disc, GREY, icon, ORANGE, PINK, type Pictures, picture, ROSE, sign, thing, VIOLET } from '../picture';

/** A face in a disc: pleased or not, chosen or still grey. */
function face(pleased: boolean, on: boolean) {
  const [from, to] = !on ? ['#f0edf4', '#dcd7e4'] : pleased ? ['#ffd978', '#ffad33'] : ['#a9b8d8', '#7f90b8'];
  const ink = on ? (pleased ? '#7a4310' : '#2f3b5c') : '#a39cb0';
  const mouth = pleased ? 'M8.5 16.2Q14 22.5 19.5 16.2' : 'M9 20Q14 14.8 19 20';
  return picture(
    28,
    28,
    `<defs>${linear('face', [from, to])}</defs><circle cx="14" cy="14" r="13" fill="url(#face)"/>${disc(9.6, 11.4, 1.6, ink)}${disc(18.4, 11.4, 1.6, ink)}<path d="${mouth}" stroke="${ink}" stroke-width="2" fill="none" stroke-linecap="round"/>`,
  );
}

const gem = (size: number) =>
  picture(
    size,
    size,
    `<g transform="scale(${size / 24})"><defs>${linear('left', ['#9be1ff', '#5b8cff'])}${linear('right', ['#8fa2ff', '#7a4dff'])}</defs>
<path d="M6.5 4H17.5L22.5 10L12 21.5L1.5 10Z" fill="url(#right)"/><path d="M6.5 4H12L8 10H1.5Z" fill="#c9f0ff"/><path d="M12 4H17.5L22.5 10H16Z" fill="#b4bcff"/><path d="M12 4L16 10H8Z" fill="#eafaff"/><path d="M1.5 10H8L12 21.5Z" fill="url(#left)"/><path d="M8 10H16L12 21.5Z" fill="#84b9ff"/></g>`,
  );

/** Among the portraits of a list, for entries that aren't people. */
const feature = (name: string, from: string, to: string) =>
  picture(
    48,
    48,
    `<defs>${linear('disc', [from, to])}</defs><circle cx="24" cy="24" r="24" fill="url(#disc)"/>${icon(name, 28, '#fff', 10, 10)}`,
  );

export const signs: Pictures = {
  female: picture(24, 24, icon('gender-female-bold', 20, '#fff', 2, 2)),
  male: picture(24, 24, icon('gender-male-bold', 20, '#fff', 2, 2)),

  user_message_high_tips: sign(62, 16, '#ffb648', '#ff7d3c', '实名认证', 'shield-check-fill'),
  user_message_base_tips: sign(62, 16, '#5fb4ff', '#4a7dff', '真人认证', 'seal-check-fill'),
  immortal_name_home: sign(61, 16, '#ffb648', '#ff7d3c', '实名认证', 'shield-check-fill'),
  immortal_portrait_home: sign(61, 16, '#5fb4ff', '#4a7dff', '真人认证', 'seal-check-fill'),
  corner_owner_icon: sign(31, 14, '#ffb648', '#ff7d3c', '吧主'),
  corner_admin_icon: sign(41, 14, '#8fa2ff', VIOLET, '管理员'),
  live_official_tag: sign(42, 16, ROSE, PINK, '官方', 'seal-check-fill'),
  live_admin_tag: sign(42, 16, '#5fb4ff', BLUE, '巡管', 'shield-check-fill'),
  vip_tag: sign(30, 16, '#5a4670', '#231a30', 'VIP'),
  mine_normal_femal: sign(64, 16, '#ff9fbd', '#ff6f96', '牵线红娘', 'heart-fill'),
  mine_high_femal: sign(64, 16, '#ff7aa2', '#f0356c', '高级红娘', 'star-fill'),
  mine_top_femal: sign(64, 16, '#ffb648', '#ff5a4c', '金牌红娘', 'crown-simple-fill'),
  mine_normal_male: sign(64, 16, '#8fc4ff', '#5a94ff', '牵线月老', 'heart-fill'),
  mine_high_male: sign(64, 16, '#7b9cff', '#5a5cf0', '高级月老', 'star-fill'),
  mine_top_male: sign(64, 16, '#ffb648', '#7a5cf0', '金牌月老', 'crown-simple-fill'),

  evaluation_good_on: face(true, true),
  evaluation_good_off: face(true, false),
  evaluation_bad_on: face(false, true),
  evaluation_bad_off: face(false, false),

  diamond_new: gem(24),
  diamond: gem(22),
  live_choose_song_diamonds: gem(12),
  match_icon: picture(
    24,
    20,
    `<defs>${linear('one', ['#ff9fbd', PINK])}${linear('two', ['#ffc46b', ORANGE])}</defs><path transform="translate(8.5 .5)scale(.24)" fill="url(#two)" d="M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z"/><path transform="translate(.5 3.5)scale(.27)" fill="url(#one)" stroke="#fff" stroke-width="4" d="M32 57C8 38 2 28 2 18A15 15 0 0 1 32 12 15 15 0 0 1 62 18C62 28 56 38 32 57Z"/>`,
  ),
  contact_new_add_person: picture(16, 16, `${disc(8, 8, 8, PINK)}${icon('user-plus-fill', 11, '#fff', 2.2, 2.3)}`),
  marquee_send_gift: picture(44, 44, thing('wrapped-gift', 40, 2, 2)),
  marquee_become_host: picture(44, 44, thing('crown', 40, 2, 2)),
  marquee_fund: picture(44, 44, thing('money-with-wings', 40, 2, 2)),
  marquee_icon_wish_list: picture(44, 44, thing('glowing-star', 40, 2, 2)),
  marquee_icon_find: picture(44, 44, thing('magnifying-glass-tilted-left', 40, 2, 2)),
  marquee_icon_lottery: picture(44, 44, thing('slot-machine', 40, 2, 2)),
  marquee_icon_diamond_reward: picture(44, 44, thing('gem-stone', 40, 2, 2)),
  /** Stretched below the words. */
  marquee_bg_guard: picture(
    300,
    30,
    `<defs>${linear('night', ['#7a2f12', '#c4621f', '#8a2f3c'], [1, 0])}${linear('shine', ['#ffe2a0/0', '#ffe2a0/.45', '#ffe2a0/0'], [1, 0])}</defs><rect width="300" height="30" fill="url(#night)"/>
<path d="M60 30L84 0H120L96 30ZM190 30L214 0H226L202 30Z" fill="url(#shine)"/><rect y="29" width="300" height="1" fill="#ffe2a0" opacity=".4"/><rect width="300" height="1" fill="#ffe2a0" opacity=".6"/>`,
    2,
  ),
  live_waring: picture(16, 16, icon('warning-fill', 16, '#ffd36b')),
  popup_private_tag: picture(
    60,
    60,
    `<defs>${linear('tag', ['#ff8fb0', PINK], [1, 0])}<clipPath id="round"><circle cx="30" cy="30" r="30"/></clipPath></defs><g clip-path="url(#round)"><rect y="43" width="60" height="17" fill="url(#tag)"/><text x="30" y="55" font-family="Noto Sans CJK SC" font-weight="700" font-size="10.5" fill="#fff" text-anchor="middle">专属</text></g>`,
  ),
  weChat_new: picture(
    24,
    24,
    `<defs>${linear('chat', ['#4fdc7c', '#12b956'])}</defs><rect width="24" height="24" rx="6" fill="url(#chat)"/>${icon('wechat-logo-fill', 18, '#fff', 3, 3)}`,
  ),
  alipay: picture(
    24,
    24,
    `<defs>${linear('pay', ['#4f9dff', '#1677ff'])}</defs><rect width="24" height="24" rx="6" fill="url(#pay)"/><text x="12" y="17.6" font-family="Noto Sans CJK SC" font-weight="700" font-size="15.5" fill="#fff" text-anchor="middle">支</text>`,
  ),
  social_system: feature('bell-ringing-fill', '#ffa3bf', PINK),
  social_visitor: feature('footprints-fill', '#a9d3ff', BLUE),
  follow_me_im_icon: feature('user-plus-fill', '#ffc98a', ORANGE),
  greet_icon: feature('hand-waving-fill', '#c6adff', VIOLET),
  call_history_icon: feature('phone-fill', '#8fe3bd', '#22b583'),
  im_blind_icon: feature('heart-fill', '#ff9d9d', '#f0455f'),
  uid_divider_point: picture(3, 3, disc(1.5, 1.5, 1.5, GREY)),
  guard_first: medal('#ffd978', '#f59a23', '1'),
  guard_second: medal('#e3e9f5', '#9db0d0', '2'),
  guard_third: medal('#f7c9a3', '#cf8552', '3'),
};

function medal(from: string, to: string, place: string) {
  return picture(
    24,
    24,
    `<defs>${linear('medal', [from, to])}</defs><path d="M7 12L4 22L9 20L12 23.5L15 20L20 22L17 12Z" fill="${PINK}"/><circle cx="12" cy="10" r="9" fill="url(#medal)"/><circle cx="12" cy="10" r="6.8" fill="none" stroke="#fff" stroke-opacity=".7"/><text x="12" y="13.8" font-family="Noto Sans CJK SC" font-weight="700" font-size="10.5" fill="#fff" text-anchor="middle">${place}</text>`,
  );
}
