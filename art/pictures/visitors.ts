import { linear, radial, times } from '../drawing';
import { disc, icon, type Pictures, picture, star, thing } from '../picture';

/** Visitors of the user's page. */
export const visitors: Pictures = {
  /** A name and its tags, out of focus. The letters are made up. */
  visitor_frost: picture(
    180,
    26,
    `<defs><filter id="frost" x="-10%" y="-60%" width="120%" height="220%"><feGaussianBlur stdDeviation="2.6"/></filter></defs><g filter="url(#frost)"><text x="3" y="19" font-family="Noto Sans CJK SC" font-weight="700" font-size="16" fill="#5d4a68">爱笑的人</text><rect x="76" y="5" width="36" height="16" rx="8" fill="#fba0bf"/><rect x="117" y="5" width="34" height="16" rx="8" fill="#f7b500"/></g>`,
  ),
  social_visitor_head_bg: picture(
    375,
    200,
    `<defs>${linear('dawn', ['#ff5f8d', '#ff7f9f', '#b978ee'], [1, 0.9])}${radial('light', ['#ffe3a8/.55', '#ffe3a8/0'])}</defs><rect width="375" height="200" fill="url(#dawn)"/><circle cx="318" cy="18" r="150" fill="url(#light)"/>${times(
      4,
      (i) =>
        `<circle cx="318" cy="30" r="${46 + i * 38}" fill="none" stroke="#fff" stroke-opacity="${0.2 - i * 0.04}"/>`,
    )}${disc(40, 178, 64, '#ffffff', 0.08)}${star(262, 46, 6, '#ffffff')}${star(352, 84, 4, '#fff3b8')}${star(214, 26, 3.5, '#ffffff')}`,
    2,
  ),
  /** Behind those whom the user can't see yet. */
  visitor_lock: picture(
    375,
    300,
    `<defs>${linear('veil', ['#ffe9f0', '#f6eefd', '#ffffff'])}${radial('warm', ['#ff9cbc/.4', '#ff9cbc/0'])}</defs><rect width="375" height="300" fill="url(#veil)"/><circle cx="318" cy="26" r="140" fill="url(#warm)"/><g opacity=".95">${thing('locked-with-key', 58, 158.5, 18)}</g>${star(130, 40, 6, '#ffb3c9')}${star(244, 62, 5, '#c3aeff')}`,
    2,
  ),
  visitor_tips: picture(
    300,
    140,
    `<defs>${linear('card', ['#fff4f7', '#f9f2ff'], [1, 1])}</defs><path d="M16 12H284A16 16 0 0 1 300 28V124A16 16 0 0 1 284 140H16A16 16 0 0 1 0 124V28A16 16 0 0 1 16 12H138L150 0 162 12Z" fill="url(#card)"/><g opacity=".1">${icon('heart-fill', 74, '#ff3f74', 222, 62)}</g>`,
    2,
  ),
};
