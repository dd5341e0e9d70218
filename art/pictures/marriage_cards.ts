import { linear, radial } from '../drawing';
import { disc, icon, type Pictures, picture, star, VIOLET } from '../picture';

const HEARTS = [
  [40, 62, 26, 0.55],
  [78, 24, 16, 0.4],
  [272, 30, 30, 0.5],
  [306, 78, 18, 0.45],
  [232, 14, 12, 0.4],
] as const;

export const marriageCards: Pictures = {
  /** The head of a card. The portrait lies over its lower edge. */
  blind_data_bg: picture(
    351,
    144,
    `<defs>${linear('sky', ['#ffb3c9', '#f7a8d8', '#c9b3ff'], [1, 0.8])}${radial('light', ['#ffffff/.6', '#ffffff/0'])}</defs>
<rect width="351" height="144" fill="url(#sky)"/>${disc(20, 8, 74, '#ffffff', 0.14)}${disc(338, 112, 84, '#ffffff', 0.14)}<circle cx="176" cy="112" r="110" fill="url(#light)"/>
${HEARTS.map(([x, y, size, opacity]) => `<g opacity="${opacity}">${icon('heart-fill', size, '#fff', x, y)}</g>`).join('')}${star(112, 74, 6, '#ffffff')}${star(250, 84, 7, '#fff3d0')}${star(150, 22, 4, '#ffffff')}
<path d="M0 144V130Q175 154 351 130V144Z" fill="#ffffff"/>`,
    2,
  ),
  blind_bottom_chat: picture(
    107,
    107,
    `<defs>${linear('plate', ['#a897ff', VIOLET])}</defs>${disc(53.5, 56, 47, VIOLET, 0.2)}<circle cx="53.5" cy="53.5" r="47" fill="url(#plate)"/>${icon('chat-circle-dots-fill', 56, '#fff', 25.5, 25.5)}`,
    2,
  ),
};
