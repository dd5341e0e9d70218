import { linear } from '../drawing';
import { centred, disc, icon, PINK, type Picture, type Pictures, picture, thing, VIOLET } from '../picture';

/** In the tool box and the rows of buttons on a dark room. */
const tool = (name: string) => centred(name, 36, 26, '#fff');

/** What a room can turn into: an object on a round ground. */
const turn = (name: string, from: string, to: string): Picture =>
  picture(
    48,
    48,
    `<defs>${linear('ground', [from, to], [0.6, 1])}</defs><circle cx="24" cy="24" r="24" fill="url(#ground)"/>${thing(name, 28, 10, 10)}`,
  );

export const room: Pictures = {
  live_room_muted: centred('microphone-slash-fill', 28, 16, '#fff'),
  /** On the portraits of a chat room: who is heard, and who sings. */
  chat_mic: picture(14, 14, `${disc(7, 7, 7, '#22c7a0')}${icon('microphone-fill', 9, '#fff', 2.5, 2.5)}`),
  chat_room_singing: picture(
    40,
    14,
    `<defs>${linear('plate', ['#ff8fb0', PINK], [1, 0.4])}</defs><rect width="40" height="14" rx="7" fill="url(#plate)"/>${icon('microphone-stage-fill', 10, '#fff', 5, 2)}${icon('music-notes-fill', 9, '#fff', 25, 2.5)}${disc(20, 7, 1, '#ffffff', 0.7)}`,
  ),
  auction_muted: picture(18, 18, `${disc(9, 9, 9, PINK)}${icon('microphone-slash-fill', 11, '#fff', 3.5, 3.5)}`),
  seven_room_emoji: centred('smiley', 37.5, 25, '#fff'),
  lianmai: centred('phone-call-fill', 26, 24, '#fff'),
  voice_room_application: centred('hand-palm-fill', 37.5, 22, '#fff'),
  private_voice_room_application: centred('microphone-fill', 37.5, 22, '#fff'),
  room_ic_notice: centred('megaphone-fill', 16, 13, '#fff'),
  basic_room_switch_chat: turn('speech-balloon', '#9fd0ff', '#5a7dff'),
  basic_room_switch_ktv: turn('microphone', '#ffb3cb', PINK),
  basic_room_switch_bg: turn('framed-picture', '#d9c6ff', VIOLET),
  chat_room_topic_icon: centred('chat-circle-dots-fill', 16, 14, '#ffd27f'),
  chat_room_topic_random: centred('shuffle-bold', 28, 18, PINK),
  chat_room_invite: tool('user-plus-fill'),
  live_rank_crown: centred('crown-simple-fill', 20, 17, '#ffc94d'),
  weekly_gift_crown: centred('crown-simple-fill', 20, 17, '#ffc94d'),
  weekly_gift_rank_icon: centred('ranking-fill', 20, 17, '#ffc94d'),

  blind_card_dislike: picture(
    107,
    107,
    `<defs>${linear('plate', ['#ffffff', '#f6f1f9'])}</defs>${disc(53.5, 56, 47, '#5a3a6a', 0.1)}<circle cx="53.5" cy="53.5" r="47" fill="url(#plate)"/><path d="M37 37L70 70M70 37L37 70" stroke="#8f86a0" stroke-width="9" stroke-linecap="round"/>`,
    2,
  ),
  blind_bottom_like: picture(
    107,
    107,
    `<defs>${linear('plate', ['#ff8fb0', PINK])}</defs>${disc(53.5, 56, 47, '#ff3f74', 0.2)}<circle cx="53.5" cy="53.5" r="47" fill="url(#plate)"/>${icon('heart-fill', 56, '#fff', 25.5, 27)}`,
    2,
  ),
};
