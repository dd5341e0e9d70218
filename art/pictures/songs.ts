import { linear, radial, seeded, times } from '../drawing';
import {
  centred,
  disc,
  INK,
  icon,
  ORANGE,
  PINK,
  type Picture,
  type Pictures,
  picture,
  ROSE,
  sign,
  star,
  text,
  thing,
  VIOLET,
} from '../picture';
import { tool } from './tools';

/** Notes that float over a ground, more of them at its end. */
function notes(width: number, height: number, count: number, colour: string): string {
  const random = seeded(`notes ${width}`);
  return times(count, (i) => {
    const size = height * (0.14 + 0.16 * random());
    const x = width * (0.45 + 0.5 * ((i + random()) / count)) - size / 2;
    return icon(i % 2 ? 'music-note-fill' : 'music-notes-fill', size, colour, x, (height - size) * random());
  });
}

const plate = (width: number, height: number, radius: number, colours: string[], inside: string, scale?: 2 | 3) =>
  picture(
    width,
    height,
    `<defs>${linear('plate', colours, [1, 0.8])}<clipPath id="edge"><rect width="${width}" height="${height}" rx="${radius}"/></clipPath></defs><g clip-path="url(#edge)"><rect width="${width}" height="${height}" fill="url(#plate)"/>${inside}</g>`,
    scale,
  );

/** The last seconds before somebody sings. */
const second = (left: number): Picture =>
  picture(
    125,
    125,
    `<defs>${linear('disc', [ROSE, PINK, VIOLET], [0.8, 1])}${radial('glow', ['#ff7aa2/.7', '#ff7aa2/0'])}</defs><circle cx="62.500" cy="62.500" r="62" fill="url(#glow)"/><circle cx="62.500" cy="62.500" r="46" fill="url(#disc)"/>
<circle cx="62.500" cy="62.500" r="40" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="3"/><circle cx="62.500" cy="62.500" r="40" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-dasharray="${25.13 * left} 252" transform="rotate(-90 62.5 62.5)"/>
${text(String(left), 62.5, 80, 48)}`,
  );
const SECONDS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];

interface Target {
  x: number;
  y: number;
  width: number;
  height: number;
  radius: number;
}
/** Words over what they are about, which shines through the dimmed room. */
function guide(
  height: number,
  { x, y, width, height: h, radius }: Target,
  words: [string, string],
  inside = '',
): Picture {
  const middle = x + width / 2;
  const bubble = Math.min(375 - 16 - 228, Math.max(16, middle - 114));
  return picture(
    375,
    height,
    `<rect x="${bubble}" y="${y - 96}" width="228" height="66" rx="16" fill="#fff"/><path d="M${middle - 9} ${y - 31}L${middle} ${y - 20} ${middle + 9} ${y - 31}Z" fill="#fff"/>
${thing('microphone', 34, bubble + 14, y - 80)}${text(words[0], bubble + 134, y - 67, 15, INK)}${text(words[1], bubble + 134, y - 46, 12, '#8d8798', 400)}
${inside}<rect x="${x - 4}" y="${y - 4}" width="${width + 8}" height="${h + 8}" rx="${radius + 4}" fill="none" stroke="#fff" stroke-width="1.500" stroke-dasharray="5 4"/>`,
    2,
  );
}
const key = (x: number, y: number, width: number, height: number, radius: number, word: string, size: number) =>
  `<defs>${linear('key', [ROSE, PINK], [1, 0.4])}</defs><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="url(#key)"/>${text(word, x + width / 2, y + height / 2 + size * 0.37, size)}`;

/** Asking those on the mic for songs. */
export const songs: Pictures = {
  live_room_request_music_bg: picture(
    375,
    812,
    `<defs>${linear('night', ['#5a2a8a', '#3a1b66', '#1f1140'])}${radial('pink', ['#ff5f9e/.5', '#ff5f9e/0'])}${radial('blue', ['#5f8bff/.4', '#5f8bff/0'])}</defs><rect width="375" height="812" fill="url(#night)"/><circle cx="330" cy="60" r="240" fill="url(#pink)"/><circle cx="20" cy="560" r="280" fill="url(#blue)"/>
${times(9, (i) => `<g opacity=".1">${icon(i % 2 ? 'music-note-fill' : 'music-notes-fill', 30 + (i % 3) * 14, '#fff', (i * 97) % 330, 480 + ((i * 61) % 270))}</g>`)}`,
    1,
  ),

  // In the room.
  live_room_choose_song_router_bg: plate(
    70,
    42,
    8,
    ['#ff6fa5', '#b05cf5'],
    `<g opacity=".25">${notes(70, 42, 3, '#fff')}</g>`,
  ),
  live_room_choose_song_host_tip: sign(36, 17, ROSE, PINK, '点歌'),
  live_room_choose_song_icon: sign(31, 17, ROSE, PINK, '点歌'),
  live_room_insert_song_icon: sign(32, 17, '#ffb35c', ORANGE, '插队'),
  live_room_tool_open_sing: tool('microphone-stage-fill', '#ff9fc8', '#f0559a'),
  live_room_tool_sing_set: tool('playlist-fill', '#c79bff', VIOLET),
  live_room_tool_close_sing: tool('microphone-slash-fill', '#a8b4c8', '#6d7d98'),

  // The list of songs that wait.
  live_request_music_setting_icon: centred('gear-six-bold', 20, 19, '#5b5167'),
  live_room_edit_insert_progress_icon: centred('pencil-simple-line-bold', 14, 13, PINK),
  live_request_music_item_bg: plate(
    343,
    108,
    12,
    ['#ffe1ec', '#efe0ff'],
    `<g opacity=".5">${notes(343, 108, 6, '#fff')}</g>`,
  ),

  // Asking for one.
  live_choose_song_order_gift_bg: plate(
    343,
    92,
    12,
    ['#ffe3ec', '#f3e6ff'],
    `<g opacity=".4">${notes(343, 92, 4, '#fff')}</g>`,
  ),
  live_request_music_close_input_icon: picture(16, 16, `${disc(8, 8, 8, '#c9c2d2')}${icon('x-bold', 8, '#fff', 4, 4)}`),
  live_request_music_move_arrow_icon: centred('arrow-up-bold', 14, 12, VIOLET),

  // Somebody begins to sing.
  live_room_choose_song_play_now_bg: plate(
    291,
    169,
    18,
    ['#ff8fb5', '#ff5f97', '#a55cf0'],
    `<g opacity=".18">${notes(291, 169, 7, '#fff')}</g>${star(34, 26, 5, '#fff3b8')}${star(66, 44, 3, '#fff')}`,
  ),
  live_choose_song_play_person_icon: sign(34, 14, '#ffb35c', ORANGE, '歌手'),
  ...Object.fromEntries(SECONDS.map((name, i) => [`live_request_music_waiting_${name}`, second(i + 1)])),

  // Each seen once on a phone.
  live_request_music_out_request_guide: guide(
    264,
    { x: 295, y: 190, width: 70, height: 42, radius: 8 },
    ['想听谁唱歌？', '点这里，看看大家点了什么'],
    key(295, 190, 70, 42, 8, '立即点歌', 12),
  ),
  live_request_music_in_request_guide: guide(
    269,
    { x: 107.5, y: 181, width: 160, height: 44, radius: 22 },
    ['为喜欢的歌手点歌', '选好歌手和歌曲，送礼就能听'],
    key(107.5, 181, 160, 44, 22, '我要点歌', 15),
  ),
  live_request_music_do_music_guide: guide(301, { x: 16, y: 160, width: 343, height: 108, radius: 12 }, [
    '正在演唱的歌',
    '喜欢就给歌手打赏吧',
  ]),
};
