import { BLUE, centred, disc, GREY, INK, icon, line, PALE, type Pictures, picture } from '../picture';

const back = (box: number, colour: string) => {
  const [x, y, size] = [box * 0.58, box / 2, box * 0.23];
  return picture(box, box, line(`M${x} ${y - size}L${x - size} ${y}L${x} ${y + size}`, colour, box * 0.075));
};

const forward = (box: number, colour: string) => {
  const [x, y, size] = [box * 0.4, box / 2, box * 0.25];
  return picture(box, box, line(`M${x} ${y - size}L${x + size} ${y}L${x} ${y + size}`, colour, box * 0.095));
};

const cross = (box: number, reach: number, colour: string, width: number) => {
  const [from, to] = [box / 2 - reach, box / 2 + reach];
  return line(`M${from} ${from}L${to} ${to}M${to} ${from}L${from} ${to}`, colour, width);
};

/** Stands on pictures, web pages and video: legible on light and dark. */
const closeOnAnything = (box: number, opacity = 0.38) =>
  picture(
    box,
    box,
    `${disc(box / 2, box / 2, box * 0.46, '#1a0f22', opacity)}${cross(box, box * 0.15, '#fff', box * 0.065)}`,
  );

const question = (box: number, colour: string) => centred('question', box, box, colour);

export const controls: Pictures = {
  leading_back: back(30, INK),
  leading_back_white: back(30, '#fff'),
  consumption_back: back(24, INK),
  activity_heavenly_red_packet_detail_back: back(22, INK),
  login_back: back(30, '#fff'),
  login_back_black: back(30, INK),
  choose_song_back: back(24, INK),

  setup_forward: forward(16, PALE),
  authentication_right_arrow: forward(16, GREY),
  mine_right_arrow: forward(16, PALE),

  scrawl_close: picture(25, 25, cross(25, 6.5, '#fff', 2.2)),
  live_room_apply_close: closeOnAnything(24, 0.28),
  setoff_icon: picture(30, 30, cross(30, 6, '#fff', 2.2)),

  search_icon: centred('magnifying-glass-bold', 20, 16, PALE),
  live_dating_search: centred('magnifying-glass-bold', 24, 21, INK),
  room_song_question: question(17, PALE),
  live_room_request_music_tips_icon: question(20, GREY),
  personal_money_question: question(16, '#ffffff'),

  base_assest_head_new: picture(22, 22, `${disc(11, 11, 5, '#fff')}${icon('seal-check-fill', 21, BLUE, 0.5, 0.5)}`),
};
