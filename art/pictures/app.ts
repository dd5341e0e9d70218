import { linear } from '../drawing';
import { emblem } from '../emblem';
import { type Pictures, picture } from '../picture';

const emblemAt = (x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y})scale(${scale})">${emblem()}</g>`;
const warmth = `<defs>${linear('warmth', ['#ff8fb0', '#ff5a6e', '#ff8a3c'], [0.7, 1])}</defs><rect width="1024" height="1024" fill="url(#warmth)"/>`;

/** What a phone shows before the app runs, and a browser in its tab: `app.json` names these files. */
export const app: Pictures = {
  icon: picture(1024, 1024, `${warmth}${emblemAt(512, 544, 3.3)}`, 1),
  // Android cuts its icons to any shape: only the middle two thirds are always seen.
  icon_front: picture(1024, 1024, emblemAt(512, 530, 2.35), 1),
  icon_back: picture(1024, 1024, warmth, 1),
  splash: picture(600, 600, emblemAt(300, 324, 2.1), 1),
  favicon: picture(64, 64, emblemAt(32, 36, 0.27), 1),
};
