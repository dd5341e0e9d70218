import { linear, radial, seeded, times } from '../drawing';
import { disc, type Pictures, picture, star, thing } from '../picture';

const random = seeded('chat cards');

/** One of two who don't show themselves yet. */
const face = (name: string, from: string, to: string) =>
  picture(
    24,
    24,
    `<defs>${linear('back', [from, to], [0.4, 1])}</defs><circle cx="12" cy="12" r="12" fill="url(#back)"/>${thing(name, 17, 3.5, 3.5)}`,
  );

export const chatCards: Pictures = {
  /** Behind the invitation into a room. */
  im_share_bg: picture(
    244,
    196,
    `<defs>${linear('evening', ['#ff86ab', '#a477f2'], [0.7, 1])}${radial('lamp', ['#fff/.42', '#fff/0'])}</defs>
<rect width="244" height="196" fill="url(#evening)"/><circle cx="122" cy="52" r="104" fill="url(#lamp)"/>
${times(9, () => disc(random() * 244, random() * 196, 6 + random() * 20, '#fff', 0.1))}
${star(42, 46, 6, '#fff')}${star(206, 34, 4.5, '#fff')}${star(196, 92, 3, '#fff')}`,
    2,
  ),
  taste_boy: face('boy', '#8fe9f7', '#25d2ec'),
  taste_girl: face('girl', '#ffd3e3', '#fba0bf'),
};
