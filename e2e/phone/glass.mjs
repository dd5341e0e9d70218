import { isIos } from './sources.mjs';

/** Of the phone's screen: its size in points, how many pixels a point has, and what the system's own bars cover. */
const [width, height, pixels, bar = isIos ? 34 : 48] = (process.env.GLASS ?? '375x812x3').split('x').map(Number);
export const SIZE = { width, height };
export const SCALE = pixels;
export const BARS = { top: isIos ? 47 : 24, right: 0, bottom: bar, left: 0 };
