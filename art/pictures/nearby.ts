import { linear, radial, seeded, times } from '../drawing';
import { centred, disc, GREY, icon, type Pictures, picture, thing, VIOLET } from '../picture';

/** What a certified portrait is good for: an object on a soft ground. */
const privilege = (name: string, from: string, to: string) =>
  picture(
    84,
    84,
    `<defs>${linear('ground', [from, to], [1, 1])}${radial('light', ['#fff/.8', '#fff/0'])}</defs><rect width="84" height="84" rx="22" fill="url(#ground)"/><circle cx="66" cy="14" r="40" fill="url(#light)"/>${thing(name, 46, 19, 19)}`,
  );

/** A row of the list of people, before anybody is known. */
const row = `<circle cx="46" cy="42" r="34" fill="#efebf3"/><rect x="92" y="16" width="96" height="14" rx="7" fill="#efebf3"/>
<rect x="92" y="40" width="150" height="11" rx="5.5" fill="#f4f1f7"/><rect x="92" y="60" width="118" height="11" rx="5.5" fill="#f4f1f7"/><rect x="294" y="30" width="65" height="28" rx="14" fill="#f4f1f7"/>`;

const random = seeded('hot topics');

export const nearby: Pictures = {
  quelvar_hiding_status: picture(
    16,
    16,
    `${disc(8, 8, 8, '#fff')}${disc(8, 8, 7, VIOLET)}${icon('eye-slash-fill', 9, '#fff', 3.5, 3.5)}`,
  ),
  quelvar_placeholder_status: picture(375, 111.5, row, 2),

  nearbydynamic_hot: picture(23, 23, thing('fire', 22, 0.5, 0.5)),
  nearbydynamic_hot_topic_all_arrow: centred('caret-right-bold', 12, 10, GREY),
  quelvar_hottopic_hot: picture(14, 14, thing('fire', 14)),
  quelvar_hottopic_banner: picture(
    375,
    208,
    `<defs>${linear('sky', ['#ff9fbd', '#b9a2ff'], [1, 0.6])}${radial('light', ['#fff/.5', '#fff/0'])}</defs>
<rect width="375" height="208" fill="url(#sky)"/><circle cx="320" cy="40" r="150" fill="url(#light)"/>
${times(9, () => disc(random() * 375, random() * 190, 8 + random() * 26, '#fff', 0.14))}
${thing('speech-balloon', 96, 238, 70)}${thing('fire', 46, 296, 50)}${thing('red-heart', 26, 226, 60)}`,
    2,
  ),

  quelvar_real_head_right: privilege('shield', '#dff0ff', '#c5dcff'),
  quelvar_real_head_makefriend: privilege('two-hearts', '#ffe3ec', '#ffc7d9'),
  quelvar_real_head_first: privilege('rocket', '#fff0d6', '#ffdcb0'),
};
