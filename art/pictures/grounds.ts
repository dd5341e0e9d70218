import { linear, radial, seeded, times } from '../drawing';
import { icon, type Pictures, picture, thing } from '../picture';

const lights = (seed: string, count: number, width: number, height: number, colours: string[]) => {
  const random = seeded(seed);
  return times(
    count,
    (i) =>
      `<circle cx="${random() * width}" cy="${random() * height}" r="${6 + random() * 26}" fill="${colours[i % colours.length]}" opacity="${0.03 + random() * 0.09}"/>`,
  );
};

export const grounds: Pictures = {
  background: picture(
    375,
    667,
    `<defs>${linear('night', ['#3b2468', '#5a2f72', '#2a1a4a'])}${radial('warm', ['#ff7aa2/.5', '#ff7aa2/0'])}${radial('cool', ['#7b66f6/.5', '#7b66f6/0'])}</defs>
<rect width="375" height="667" fill="url(#night)"/><circle cx="330" cy="70" r="230" fill="url(#warm)"/><circle cx="30" cy="420" r="260" fill="url(#cool)"/>${lights('room', 22, 375, 667, ['#ffd0e0', '#c9baff', '#ffe0b0'])}`,
    1,
  ),
  /** Breathes behind people who are only heard. */
  private_voice_room_animate_background: picture(
    375,
    375,
    `<defs>${radial('warm', ['#ff7aa2/.5', '#ff7aa2/0'])}${radial('cool', ['#8f7bff/.55', '#8f7bff/0'])}</defs><circle cx="187" cy="170" r="150" fill="url(#cool)"/><circle cx="70" cy="190" r="110" fill="url(#warm)"/><circle cx="305" cy="190" r="110" fill="url(#warm)"/>`,
    1,
  ),
  birthday_bg: picture(
    375,
    667,
    `<defs>${linear('night', ['#5a2a78', '#b03f7c', '#3a1f5c'])}${radial('warm', ['#ffc46b/.55', '#ffc46b/0'])}</defs>
<rect width="375" height="667" fill="url(#night)"/><circle cx="187" cy="60" r="260" fill="url(#warm)"/>${lights('party', 26, 375, 667, ['#ffd0e0', '#ffe0a0', '#c9baff'])}
${thing('balloon', 74, 8, 34)}${thing('balloon', 54, 306, 52)}<path d="M-10 14Q90 62 187 34T385 14" stroke="#fff" stroke-opacity=".5" stroke-width="1.5" fill="none"/>${times(
      11,
      (i) => {
        const x = 12 + i * 35;
        const y = 24 + Math.sin((i / 10) * Math.PI) * 18;
        return `<path d="M${x - 9} ${y}H${x + 9}L${x} ${y + 20}Z" fill="${['#ff7aa2', '#ffd166', '#8fc8ff', '#b79cf5'][i % 4]}"/>`;
      },
    )}`,
    1,
  ),
  bg_webview: picture(
    375,
    500,
    `<defs>${linear('light', ['#fff0f5', '#f7f3fd', '#ffffff'])}${radial('warm', ['#ff9cbc/.35', '#ff9cbc/0'])}</defs><rect width="375" height="500" fill="url(#light)"/><circle cx="330" cy="10" r="170" fill="url(#warm)"/>`,
    1,
  ),
  bg_webview_turntable: picture(
    375,
    500,
    `<defs>${linear('night', ['#ff6f9f', '#b45be0', '#5b3bc4'])}${radial('warm', ['#ffe0a0/.6', '#ffe0a0/0'])}</defs><rect width="375" height="500" fill="url(#night)"/><circle cx="187.5" cy="170" r="210" fill="url(#warm)"/>${lights('turntable', 18, 375, 500, ['#ffffff', '#ffe0a0'])}`,
    1,
  ),
  live_room_request_music_pop_bg: picture(
    375,
    546,
    `<defs>${linear('light', ['#ffe6ef', '#f9f5ff', '#ffffff', '#ffffff'])}${radial('cool', ['#b79cf5/.35', '#b79cf5/0'])}</defs><rect width="375" height="546" fill="url(#light)"/><circle cx="330" cy="0" r="160" fill="url(#cool)"/><g opacity=".16">${icon('music-notes-fill', 66, '#ff3f74', 292, 12)}</g>`,
    1,
  ),
  banner_default: picture(
    343,
    88,
    `<defs>${linear('banner', ['#ffe3ec', '#efe6ff'], [1, 0.4])}</defs><rect width="343" height="88" fill="url(#banner)"/><g opacity=".5">${icon('heart-fill', 34, '#ffffff', 154.5, 27)}</g><circle cx="318" cy="10" r="46" fill="#fff" opacity=".3"/><circle cx="20" cy="86" r="36" fill="#fff" opacity=".3"/>`,
    2,
  ),
  loading: picture(
    120,
    120,
    `<defs>${linear('loading', ['#f6f1fb', '#ffe9f0'], [1, 1])}</defs><rect width="120" height="120" fill="url(#loading)"/><g opacity=".8">${icon('heart-fill', 36, '#ffffff', 42, 42)}</g>`,
    2,
  ),
  avatar_default: picture(
    120,
    120,
    `<defs>${linear('back', ['#f4ecfb', '#ffdfe9'], [0.6, 1])}${linear('body', ['#ffffff', '#f7eef8'])}</defs><rect width="120" height="120" fill="url(#back)"/><circle cx="60" cy="48" r="22" fill="url(#body)"/><path d="M16 124C18 92 40 80 60 80S102 92 104 124Z" fill="url(#body)"/>`,
    2,
  ),
};
