import { linear } from '../drawing';
import { icon, ORANGE, PINK, type Pictures, picture, sign, thing } from '../picture';

/** Where something is shared to, in a soft disc. */
const place = (name: string, from: string, to: string) =>
  picture(
    54,
    54,
    `<defs>${linear('place', [from, to])}</defs><circle cx="27" cy="27" r="27" fill="url(#place)"/>${icon(name, 32, '#fff', 11, 11)}`,
  );

export const sharing: Pictures = {
  wx_session: place('wechat-logo-fill', '#4fdc7c', '#12b956'),
  wx_timeline: place('aperture-fill', '#ffc46b', '#ff6f61'),
  share_btn_session: place('wechat-logo-fill', '#4fdc7c', '#12b956'),
  share_btn_timeline: place('aperture-fill', '#ffc46b', '#ff6f61'),
  share_btn_corner: place('users-three-fill', '#ff9fbd', PINK),
  auction_shared_friends: place('users-three-fill', '#ff9fbd', PINK),
  auction_shared_call_together: place('megaphone-fill', '#ffb48a', '#ff6a3d'),
  auction_shared_call_together_hint: place('megaphone-fill', '#d9d5e0', '#bdb6c8'),
  auction_more_friends: picture(
    54,
    54,
    `<circle cx="27" cy="27" r="27" fill="#f3f0f7"/>${icon('dots-three-bold', 28, '#a39dae', 13, 13)}`,
  ),
  share_reward_envelope: picture(132, 132, thing('red-envelope', 124, 4, 4)),
  share_reward_diamond: picture(132, 132, thing('gem-stone', 116, 8, 8)),
  share_get_match_count: sign(56, 20, ORANGE, PINK, '+1次配对'),
};
