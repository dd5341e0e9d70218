import { linear, radial, seeded, times } from '../drawing';
import { centred, disc, icon, PINK, type Pictures, picture, ROSE, text } from '../picture';

/** Where a room is shared to, before the camera's picture. */
const place = (name: string, from: string, to: string) =>
  picture(
    40,
    40,
    `<defs>${linear('place', [from, to], [0.6, 1])}</defs><circle cx="20" cy="20" r="20" fill="url(#place)"/>${icon(name, 22, '#fff', 9, 9)}`,
  );

const slider = (name: string) => centred(name, 26, 22, '#6d5f78');

/** Where the sound comes from in a room without pictures. */
const waves = () => {
  const random = seeded('voice');
  return times(40, (i) => {
    const height = 18 + random() * 90 * Math.sin(((i + 1) / 41) * Math.PI);
    return `<rect x="${i * 9.4 + 2}" y="${380 - height / 2}" width="4" height="${height}" rx="2" fill="#fff" opacity="${0.05 + random() * 0.1}"/>`;
  });
};

/** Opening a room. */
export const openRoom: Pictures = {
  open_room_share_corner: place('users-three-fill', '#ffa3bf', PINK),
  open_room_share_session: place('wechat-logo-fill', '#4fdc7c', '#12b956'),
  open_room_share_timeline: place('aperture-fill', '#ffc46b', '#ff6f61'),
  open_room_type_indicator: picture(
    12,
    6,
    '<path d="M1.2 6Q0 6 .8 5L5.2 .6Q6 0 6.8 .6L11.2 5Q12 6 10.8 6Z" fill="#fff"/>',
  ),
  /** Points up at the kind of room that it praises. */
  auction_open_room_tip_icon: picture(
    198.5,
    55.5,
    `<defs>${linear('tip', ['#ff9a5c', PINK, '#b25cf0'], [1, 0.3])}</defs><path d="M30 9.5L36.6 1.6Q38 0 39.4 1.6L46 9.5Z" fill="#ff8a62"/><rect y="9" width="198.5" height="46.5" rx="23.25" fill="url(#tip)"/><rect x="3" y="11" width="192.5" height="20" rx="10" fill="#fff" opacity=".14"/>
${icon('shooting-star-fill', 24, '#ffe9a8', 16, 20)}${text('心愿大厅', 82, 30, 14)}${text('说出心愿，有人陪你实现', 113, 46.5, 11, '#ffe4ee', 500)}`,
  ),
  voice_room_bg: picture(
    375,
    812,
    `<defs>${linear('night', ['#2b1f5c', '#4a2a72', '#1d1338'])}${radial('warm', ['#ff7aa2/.45', '#ff7aa2/0'])}${radial('cool', ['#6f7dff/.5', '#6f7dff/0'])}</defs><rect width="375" height="812" fill="url(#night)"/><circle cx="320" cy="120" r="240" fill="url(#warm)"/><circle cx="40" cy="600" r="280" fill="url(#cool)"/>${waves()}`,
    1,
  ),
  agreement_introduce: picture(
    55,
    55,
    `${disc(34, 21, 13, '#f1eef5')}<path d="M30 17L38 25M38 17L30 25" stroke="#8d8798" stroke-width="1.8" stroke-linecap="round"/>`,
  ),

  open_room_ic_beauty: centred('magic-wand-fill', 30, 26, '#fff'),
  open_room_ic_beauty_reset: centred('arrow-counter-clockwise-bold', 16, 14, '#8d8798'),
  beauty_ic_white: slider('sun-duotone'),
  beauty_ic_smooth: slider('drop-half-bottom-duotone'),
  beauty_ic_eye_enlarge: slider('eye-duotone'),
  beauty_ic_face_thin: slider('smiley-duotone'),

  /** When a broadcast has ended: how long it was, and for how many. */
  time: centred('clock-fill', 16, 14, ROSE),
  user: centred('user-fill', 16, 14, ROSE),
};
