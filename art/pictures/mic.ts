import { linear, radial, times } from '../drawing';
import { centred, disc, GREY, icon, line, type Pictures, picture, ROSE, sign } from '../picture';

/** A round button on light and dark ground. */
const round = (name: string, from: string, to: string) =>
  picture(
    44,
    44,
    `<defs>${linear('plate', [from, to], [0.6, 1])}</defs>${disc(22, 23.5, 20, to, 0.25)}<circle cx="22" cy="22" r="20" fill="url(#plate)"/>${icon(name, 22, '#fff', 11, 11)}`,
  );

const box = (inside: string) => picture(12, 12, inside);

/** Asking for the mic, answering, and inviting to it. */
export const mic: Pictures = {
  /** Behind the button with which a viewer asks for it. */
  rect: picture(
    60,
    60,
    `<defs>${linear('plate', ['#ff8fb0', '#ff3f74'], [0.5, 1])}${radial('glow', ['#ffffff/.5', '#ffffff/0'], [0.3, 0.1, 0.7])}</defs><rect width="60" height="60" rx="12" fill="url(#plate)"/><rect width="60" height="60" rx="12" fill="url(#glow)"/><rect x=".75" y=".75" width="58.5" height="58.5" rx="11.4" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="1.5"/>`,
  ),
  lianmai_microphone: centred('microphone-fill', 14, 14, '#fff'),
  lianmai_small: centred('phone-call-fill', 14, 14, '#fff'),
  /** The way to the mic of a chat room. */
  chat_request_btn: round('microphone-stage-fill', '#ff8fb0', '#ff3f74'),

  shield_modal_normal: box(`<circle cx="6" cy="6" r="5.3" fill="none" stroke="${GREY}" stroke-opacity=".7"/>`),
  shield_modal_select: box(`${disc(6, 6, 5.8, '#ff3f74')}${line('M3.4 6.2L5.3 8 8.7 4.4', '#fff', 1.3)}`),

  /** Lights behind the guest whom the user is invited to meet. */
  invite_pop_bg: picture(
    290,
    165.5,
    `<defs>${radial('light', ['#ffffff/.75', '#ffffff/0'])}${radial('warm', ['#ff7aa2/.4', '#ff7aa2/0'])}${radial('cool', ['#a58bff/.35', '#a58bff/0'])}</defs>
<circle cx="46" cy="30" r="96" fill="url(#warm)"/><circle cx="252" cy="46" r="104" fill="url(#cool)"/><circle cx="145" cy="100" r="92" fill="url(#light)"/>
${times(14, (i) => `<path transform="rotate(${i * 25.7} 145 92)" d="M145 92L139-60H151Z" fill="#fff" opacity=".16"/>`)}
${[
  [34, 92, 15, -18],
  [252, 34, 18, 14],
  [228, 126, 10, -8],
  [66, 28, 9, 12],
]
  .map(
    ([x = 0, y = 0, size = 0, turn]) =>
      `<g transform="rotate(${turn} ${x} ${y})" opacity=".8">${icon('heart-fill', size, ROSE, x - size / 2, y - size / 2)}</g>`,
  )
  .join('')}`,
    2,
  ),
  private_invite_cancel: picture(
    56,
    56,
    `<defs>${linear('plate', ['#ff7d85', '#ff4c51'], [0.5, 1])}</defs><circle cx="28" cy="28" r="28" fill="url(#plate)"/><g transform="rotate(135 28 28)">${icon('phone-fill', 28, '#fff', 14, 14)}</g>`,
  ),
  private_room_tag_gray_icon: centred('lock-simple-fill', 20, 17, '#fff'),
  private_voice_room_tag_gray_icon: centred('microphone-fill', 20, 17, '#fff'),

  live_room_down: picture(10, 6, line('M1.2 1.2L5 4.8 8.8 1.2', '#ff3f74', 1.5)),
  tag_newbie: sign(38, 16, '#7be0b0', '#2fb98a', '新人', 'plant-fill'),
};
