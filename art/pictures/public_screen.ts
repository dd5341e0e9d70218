import { linear } from '../drawing';
import { disc, icon, PINK, type Pictures, picture, ROSE, sign, thing, VIOLET } from '../picture';

/** Sits on a lower corner of a bubble and leaves its words alone. */
const ornament = (body: string) => picture(30, 30, body);
/** Begins the pill that names somebody. */
const round = (from: string, to: string, symbol: string) =>
  picture(
    16,
    16,
    `<defs>${linear('round', [from, to], [1, 1])}</defs><circle cx="8" cy="8" r="8" fill="url(#round)"/>${icon(symbol, 10, '#fff', 3, 3)}`,
  );

export const publicScreen: Pictures = {
  room_message_king_left: ornament(`${thing('gem-stone', 11, 2, 17)}${thing('sparkles', 8, 11, 12)}`),
  room_message_king_right: ornament(`<g transform="rotate(14 21 20)">${thing('crown', 17, 12, 11)}</g>`),
  room_message_duke_right: ornament(`<g transform="rotate(10 21 20)">${thing('rosette', 15, 14, 13)}</g>`),
  live_room_guard_who: round('#ffb45c', '#f4621f', 'shield-fill'),
  live_lover_flag: round('#ff9fc6', '#f0357d', 'heart-fill'),
  report_icon: picture(16, 16, icon('warning-circle-fill', 14, '#fff', 1, 1)),
  live_room_change_gender: picture(12, 12, icon('gender-intersex-bold', 12, '#fff')),
  red_packet_bill_icon: picture(17, 17, thing('coin', 16, 0.5, 0.5)),
  public_screen_rank_hot: picture(16, 16, thing('microphone', 15, 0.5, 0.5)),
  public_rank_empty: picture(
    36,
    36,
    `${disc(18, 18, 18, '#fff', 0.22)}${icon('microphone-stage-fill', 18, '#fff', 9, 9)}`,
  ),
  room_seven_singing: sign(44, 14, ROSE, PINK, '演唱中', 'music-note-fill'),
  room_seven_wait_sing: sign(44, 14, '#9db4ff', VIOLET, '下一首', 'hourglass-medium-fill'),
};
