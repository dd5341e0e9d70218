import { linear, radial } from '../drawing';
import { disc, type Pictures, picture, thing } from '../picture';

/** What stands where a list has nothing yet: an object that floats over a soft ground. */
function nothingYet(width: number, height: number, main: string, beside: string) {
  const size = Math.min(width, height) * 0.56;
  const [x, y] = [width / 2, height * 0.46];
  const star = (dx: number, dy: number, r: number, colour: string) =>
    `<path transform="translate(${x + dx * size} ${y + dy * size})scale(${r})" d="M0-1Q.18-.18 1 0 .18.18 0 1-.18.18-1 0-.18-.18 0-1Z" fill="${colour}"/>`;
  return picture(
    width,
    height,
    `<defs>${linear('ground', ['#ffe6ee', '#efe7fd'], [1, 1])}${radial('shade', ['#8a6aa8/.3', '#8a6aa8/0'])}</defs>
<path transform="translate(${x} ${y})scale(${size / 100})" d="M-88 6C-96-40-50-74-8-72 44-78 88-46 88 2 90 46 44 66-2 64-52 70-82 46-88 6Z" fill="url(#ground)"/>
<ellipse cx="${x}" cy="${y + size * 0.6}" rx="${size * 0.46}" ry="${size * 0.09}" fill="url(#shade)"/>
${thing(main, size, x - size / 2, y - size * 0.52)}${thing(beside, size * 0.34, x + size * 0.36, y - size * 0.62)}
${star(-0.72, -0.34, size * 0.09, '#ffb3c9')}${star(-0.58, 0.3, size * 0.055, '#c3aeff')}${star(0.78, 0.24, size * 0.07, '#ffd08a')}${disc(x - size * 0.5, y - size * 0.56, size * 0.025, '#c3aeff')}`,
    2,
  );
}

export const empty: Pictures = {
  chart_list_blank: nothingYet(141, 141, 'love-letter', 'sparkles'),
  choose_song_place_hold: nothingYet(141, 141, 'bell', 'musical-notes'),
  sayhi_new_empty: nothingYet(141, 141, 'microphone', 'musical-notes'),
  invite_upload_avatar_new: nothingYet(141, 141, 'musical-notes', 'sparkles'),
  im_no_group: nothingYet(141, 141, 'speech-balloon', 'pink-heart'),
  system_news_empty: nothingYet(141, 141, 'loudspeaker', 'bell'),
  club_talk_empty: nothingYet(141, 141, 'waving-hand', 'speech-balloon'),
  noFriendsPlace: nothingYet(141, 141, 'telescope', 'glowing-star'),
  like_me_place_hold: nothingYet(141, 141, 'growing-heart', 'camera-with-flash'),
  live_rank_empty: nothingYet(141, 141, 'trophy', 'sparkling-heart'),
  auction_request_place_hold: nothingYet(120, 120, 'studio-microphone', 'musical-notes'),
  no_application: nothingYet(141, 141, 'clipboard', 'hourglass-not-done'),
  black_list_empty: nothingYet(141, 141, 'dove', 'sparkles'),
  load_failed: nothingYet(141, 141, 'wilted-flower', 'cloud-with-rain'),
  no_network_icon: nothingYet(180, 149, 'satellite-antenna', 'cloud'),
  blind_empty: nothingYet(176, 176, 'love-letter', 'alarm-clock'),
  blind_improve_information: nothingYet(163, 155, 'identification-card', 'pencil'),
  add_friend_video: nothingYet(140, 140, 'video-camera', 'two-hearts'),
  account_found: nothingYet(180, 150, 'locked-with-key', 'sparkling-heart'),
  hot_push_card_empty: nothingYet(141, 141, 'rocket', 'fire'),
  qv_place_hold: nothingYet(141, 141, 'telephone-receiver', 'two-hearts'),
  record_place_hold: nothingYet(141, 141, 'receipt', 'coin'),
};
