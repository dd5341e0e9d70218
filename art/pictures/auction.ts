import { linear, radial, seeded, times } from '../drawing';
import { icon, type Pictures, picture } from '../picture';

const GOLD = '#ffd98a';

/** The sky over those who make a wish. */
const stars = () => {
  const random = seeded('wishes');
  return times(46, () => {
    const [x, y, size] = [random() * 375, random() ** 1.6 * 520, 0.5 + random() * 1.1];
    return `<circle cx="${x}" cy="${y}" r="${size}" fill="#ffe9c2" opacity="${0.2 + random() * 0.5}"/>`;
  });
};

const shootingStar = (x: number, y: number, length: number) =>
  `<path d="M${x} ${y}l${length} ${-length * 0.42}" stroke="url(#trail)" stroke-width="1.6" stroke-linecap="round"/><circle cx="${x}" cy="${y}" r="1.9" fill="#fff3d6"/>`;

/** A way out, on glass. */
const exit = (name: string) =>
  picture(
    60,
    60,
    `<defs>${linear('glass', ['#ffffff/.24', '#ffffff/.1'])}</defs><circle cx="30" cy="30" r="29.5" fill="url(#glass)" stroke="#fff" stroke-opacity=".18"/>${icon(name, 28, '#ffffff', 16, 16)}`,
  );

const bars = (size: number, opacity: number) =>
  picture(
    size,
    size,
    `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="#000" fill-opacity="${opacity}"/>${icon('dots-three-bold', size * 0.62, '#ffffff', size * 0.19, size * 0.19)}`,
  );

/** Around the portraits of those whom the owner can make hosts. */
const frame = (colours: readonly string[]) =>
  picture(
    50,
    50,
    `<defs>${linear('frame', [...colours], [1, 1])}</defs><circle cx="25" cy="25" r="23.5" fill="none" stroke="url(#frame)" stroke-width="2"/>`,
  );

/** The room of a wish auction, and the ways out of it. */
export const auction: Pictures = {
  playroom_auction_bg: picture(
    375,
    812,
    `<defs>${linear('night', ['#2a0f3f', '#5b1846', '#3a1038', '#190a26'])}${radial('lamp', ['#ffb45c/.42', '#ff5c93/.16', '#ff5c93/0'])}${radial('cool', ['#7b66f6/.4', '#7b66f6/0'])}${linear('trail', ['#fff3d6/.9', '#fff3d6/0'], [1, 0])}</defs><rect width="375" height="812" fill="url(#night)"/><circle cx="188" cy="120" r="250" fill="url(#lamp)"/><circle cx="360" cy="560" r="240" fill="url(#cool)"/>${stars()}${shootingStar(250, 96, 74)}${shootingStar(36, 190, 46)}`,
    2,
  ),
  play_room_close_more: bars(30, 0),
  play_room_leave_room: exit('sign-out-bold'),
  play_room_leave_seat: exit('armchair-fill'),
  play_room_close_room: exit('power-bold'),
  auction_select_female: frame(['#ffb3cb', '#ff5c93']),
  auction_select_male: frame(['#9fd8ff', '#4a8cff']),
  /** Those who want the wish seat wait in line. */
  auction_request_btn: picture(
    54,
    54,
    `<defs>${linear('card', ['#8b3ff0', '#ff4f8b'], [1, 1])}${linear('edge', [`${GOLD}/.9`, `${GOLD}/.2`])}</defs><rect x=".75" y=".75" width="52.5" height="52.5" rx="14" fill="url(#card)" stroke="url(#edge)" stroke-width="1.5"/>${icon('hand-palm-fill', 24, '#ffffff', 15, 7)}<path d="M1.5 35H52.5V39.5A13 13 0 0 1 39.5 52.5H14.5A13 13 0 0 1 1.5 39.5Z" fill="#000" fill-opacity=".28"/>`,
  ),
};
