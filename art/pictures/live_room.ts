import { linear, radial, times } from '../drawing';
import { centred, disc, INK, icon, PINK, type Pictures, picture, sign, text, thing } from '../picture';

/** A seat that waits for somebody: glass before the room's lights. */
function emptySeat(width: number, height: number, light: string) {
  return picture(
    width,
    height,
    `<defs>${linear('glass', ['#ffffff/.16', '#ffffff/.06'], [0.4, 1])}${radial('light', [`${light}/.42`, `${light}/0`])}</defs>
<rect width="${width}" height="${height}" fill="url(#glass)"/><circle cx="${width / 2}" cy="${height * 0.36}" r="${width * 0.75}" fill="url(#light)"/>`,
    2,
  );
}

/** An empty seat's guest: a face without features in rings of light. */
function somebody(width: number, height: number, y: number, radius: number, gender: 'female' | 'male', light: string) {
  const x = width / 2;
  const size = radius * 1.5;
  const badge = radius * 0.34;
  return picture(
    width,
    height,
    `${times(3, (i) => `<circle cx="${x}" cy="${y}" r="${radius * (1 + i * 0.36)}" fill="#fff" fill-opacity="${0.12 - i * 0.035}"/>`)}
${icon('user-fill', size, '#ffffff', x - size / 2, y - size / 2)}
${disc(x + radius * 0.72, y + radius * 0.66, badge, light)}${icon(`gender-${gender}-bold`, badge * 1.3, '#fff', x + radius * 0.72 - badge * 0.65, y + radius * 0.66 - badge * 0.65)}`,
  );
}

/**
 * A ribbon that comes in from the left edge. Its words stand before the coin that says how much better the chances are.
 */
const chance = (factor: string, from: string, to: string, light: string) =>
  picture(
    192,
    68,
    `<defs>${linear('ribbon', [from, to], [1, 0.2])}${linear('shine', ['#ffffff/.35', '#ffffff/0'])}${linear('coin', ['#fff7d6', '#ffc83d'])}${radial('glow', [`${light}/.7`, `${light}/0`])}</defs>
<path d="M0 11H164A15 15 0 0 1 164 41H0Z" fill="url(#ribbon)"/><path d="M0 12H164A12 12 0 0 1 174 20H0Z" fill="url(#shine)"/>
<circle cx="166" cy="26" r="26" fill="url(#glow)"/><circle cx="166" cy="26" r="19" fill="#fff" fill-opacity=".35"/><circle cx="166" cy="26" r="16.5" fill="url(#coin)"/>${text(factor, 166, 31.5, 15, '#c2321f')}
${icon('sparkle-fill', 12, '#fff3b8', 8, 20)}${icon('sparkle-fill', 8, '#ffffff', 142, 3)}`,
  );

const ROSE_LIGHT = '#ff8fb8';
const BLUE_LIGHT = '#7fb4ff';

/** The three windows of a live room, and the buttons on them. */
export const liveRoom: Pictures = {
  live_room_big_bg: emptySeat(184, 357, ROSE_LIGHT),
  live_room_small_bg: emptySeat(176, 176, BLUE_LIGHT),
  live_room_female_place_holder: somebody(184, 357, 112, 32, 'female', PINK),
  live_room_male_place_holder: somebody(176, 176, 42, 22, 'male', '#4a8cff'),
  live_room_apply_mic: picture(18, 17, icon('microphone-fill', 16, '#fff', 1, 0.5)),

  room_win_two_bg: chance('×2', '#8a5cff', '#ff5c93', '#ff9fe0'),
  room_win_five_bg: chance('×5', '#ff4f6d', '#ff9a3c', '#ffe08a'),

  /** At the edge of the room, to others. */
  live_room_recommend_btn: picture(
    32,
    67,
    `<path d="M32 0V67C32 56 24 54 15 51C7 48 5 42 5 33.5S7 19 15 16C24 13 32 11 32 0Z" fill="#1b1030" fill-opacity=".5"/>${icon('caret-double-left-bold', 16, '#fff', 11, 25.5)}`,
  ),

  live_room_kick_off_user: centred('phone-disconnect-fill', 30, 17, '#fff'),
  bixin: picture(
    30,
    30,
    `<defs>${linear('heart', ['#ffa3c0', PINK])}</defs><path fill="url(#heart)" d="M15 23.2C8.4 18.3 6.6 15.4 6.6 12.4A4.4 4.4 0 0 1 15 10.6 4.4 4.4 0 0 1 23.4 12.4C23.4 15.4 21.6 18.3 15 23.2Z"/><ellipse cx="10.8" cy="11.6" rx="1.7" ry="1.1" fill="#fff" opacity=".7" transform="rotate(-35 10.8 11.6)"/>`,
  ),
  gift: centred('gift-fill', 30, 18, '#ffd166'),
  charm_new_icon: centred('fire-fill', 11, 11, '#ffb04d'),
  share_room: centred('share-fat-fill', 37.5, 20, '#fff'),
  live_room_red_bag: picture(37.5, 37.5, thing('red-envelope', 33, 2.25, 2.25)),
  red_packet_btn: picture(37.5, 37.5, thing('red-envelope', 27, 5.25, 5.25)),
  /** For the user who has received the most of a gift. */
  red_packet_lucky: sign(72, 18, '#ffb52e', '#ff6a3d', '手气最佳'),
  task_red_room: centred('clipboard-text-fill', 37.5, 20, '#ffd166'),
  live_room_duration_task: centred('hourglass-medium-fill', 37.5, 20, '#ffd166'),
  recharge_lottery: picture(37.5, 37.5, thing('party-popper', 23, 7.25, 6.75)),
  /** To the daily tasks, from other places than rooms. */
  task_red_index: centred('clipboard-text', 32, 22, INK),
  task_red_hn: centred('trophy', 32, 22, INK),
  message: centred('pencil-simple-fill', 37.5, 19, '#fff'),
  /** A finger that pulls the room down. */
  live_room_host_reward_place_hold: picture(
    120,
    150,
    `<defs>${linear('way', ['#ffffff/0', '#ffffff/.75'])}</defs><rect x="55" y="4" width="10" height="66" rx="5" fill="url(#way)"/>${icon('hand-pointing-fill', 78, '#ffffff', 25.7, 58)}`,
  ),
};
