import { linear, radial, times } from '../drawing';
import {
  centred,
  INK,
  icon,
  line,
  ORANGE,
  PINK,
  type Picture,
  type Pictures,
  picture,
  ROSE,
  sign,
  thing,
  VIOLET,
} from '../picture';

/** A button of the header: an icon on a soft disc. */
function entry(from: string, to: string, name: string) {
  return picture(
    34,
    34,
    `<defs>${linear('plate', [from, to], [1, 1])}</defs><circle cx="17" cy="17" r="14" fill="url(#plate)"/>${icon(name, 18, '#fff', 8, 8)}`,
  );
}

/** Says of what kind a room is. The app writes the word behind the icon. */
function kind(width: number, from: string, to: string, name: string): Picture {
  return picture(
    width,
    20,
    `<defs>${linear('kind', [from, to], [1, 0.3])}</defs><rect width="${width}" height="20" rx="10" fill="url(#kind)"/>${icon(name, 14, '#fff', 7, 3)}`,
  );
}

const rank = (from: string, to: string) =>
  picture(
    12,
    12,
    `<defs>${linear('disc', [from, to])}</defs><circle cx="6" cy="6" r="6" fill="url(#disc)"/>${icon('crown-simple-fill', 8, '#fff', 2, 1.8)}`,
  );

/** The ground of a chat room's card: a soft colour with what the room is for. */
function chatGround(from: string, to: string, light: string, name: string) {
  return picture(
    170,
    199,
    `<defs>${linear('ground', [from, to], [0.7, 1])}${radial('light', [`${light}/.9`, `${light}/0`])}</defs><rect width="170" height="199" fill="url(#ground)"/>
<circle cx="150" cy="20" r="86" fill="url(#light)"/><circle cx="12" cy="196" r="62" fill="url(#light)" opacity=".6"/><g opacity=".5" transform="rotate(-12 140 168)">${thing(name, 46, 117, 143)}</g>`,
    2,
  );
}

export const hall: Pictures = {
  quick_start_live: entry('#ff9fbd', PINK, 'lightning-fill'),
  quick_enter_room: entry('#b8a5ff', VIOLET, 'confetti-fill'),
  near_by_down_indicator: picture(10, 10, line('M2.2 3.6L5 6.4L7.8 3.6', INK, 1.4)),
  near_by_down_indicator_sel: picture(10, 10, line('M2.2 3.6L5 6.4L7.8 3.6', '#ff2442', 1.4)),

  hot_push_ing: sign(79, 20, '#ffb648', '#ff5a3c', '热推中', 'fire-fill'),
  seven_room_empty: picture(
    28,
    28,
    `<circle cx="14" cy="14" r="13.5" fill="#fff" fill-opacity=".28" stroke="#fff" stroke-opacity=".9"/>${line('M14 9.5V18.5M9.5 14H18.5', '#fff', 1.8)}`,
  ),

  live_card_official: sign(49, 20, ROSE, PINK, '官方', 'seal-check-fill'),
  live_card_birthday_tag: sign(83, 20, '#ffc04d', '#ff6f91', '生日派对', 'cake-fill'),
  live_card_angel_tag: sign(83, 20, '#8fd0ff', '#8f7bff', '天使守护', 'sparkle-fill'),
  auciton_live_card_icon: sign(80, 20, '#ffa25c', '#ff5a7d', '心愿派对', 'confetti-fill'),
  live_card_private: kind(83, '#ff8fb0', '#f0356c', 'lock-simple-fill'),
  live_card_voice_tag: kind(83, '#9d85ff', VIOLET, 'microphone-fill'),
  live_card_weekly_star: kind(83, '#ffc04d', ORANGE, 'crown-simple-fill'),
  live_card_choose_song: kind(65, '#5ad0c8', '#2f9fd8', 'music-notes-fill'),
  live_card_seven: kind(83, '#7ab8ff', '#5a7dff', 'users-three-fill'),
  live_card_seven_game: kind(83, '#5fd6a0', '#20b08a', 'game-controller-fill'),
  brown_rank_icon: rank('#e89a7c', '#a84e30'),
  yellow_rank_icon: rank('#ffcf7a', '#e8801a'),
  black_rank_icon: rank('#6b5c48', '#1c1710'),

  live_card_voice_bg: picture(
    172,
    90,
    `<defs>${linear('wave', ['#ffffff/.55', '#ffffff/0'])}</defs>${times(23, (i) => {
      const height = 14 + 52 * Math.abs(Math.sin(i * 0.72)) * Math.sin(((i + 1) / 24) * Math.PI);
      return `<rect x="${4 + i * 7.3}" y="${44 - height / 2}" width="3.4" height="${height}" rx="1.7" fill="url(#wave)"/>`;
    })}`,
    2,
  ),

  chat_open_room_yellow: chatGround('#fff3cf', '#ffe09a', '#fffbe8', 'teacup-without-handle'),
  chat_open_room_blue: chatGround('#dff1ff', '#b5dcff', '#f5fbff', 'headphone'),
  chat_open_room_red: chatGround('#ffe3ea', '#ffc2d1', '#fff5f8', 'red-heart'),
  chat_open_room_fan: chatGround('#efe6ff', '#d5c3ff', '#faf6ff', 'microphone'),
  chat_open_room_chat: sign(42, 20, '#7ab8ff', '#5a7dff', '闲聊'),
  chat_open_room_ktv: sign(42, 20, '#ff9fbd', PINK, 'KTV'),
  chat_open_room_chat_small: sign(34, 16, '#7ab8ff', '#5a7dff', '闲聊'),
  chat_open_room_ktv_small: sign(34, 16, '#ff9fbd', PINK, 'KTV'),
  chat_list_more: centred('caret-right-bold', 12, 11, '#8d8798'),
  search_delete_icon: centred('trash-bold', 16, 14, '#8d8798'),
  chart_list_woman: centred('gender-female-bold', 10, 10, '#fff'),
  chart_list_man: centred('gender-male-bold', 10, 10, '#fff'),
  chat_room_list_man_icon: centred('user-fill', 16, 14, '#8d8798'),
};
