import { screen, w } from '#/base/screen';
import { hostPlatform } from '#/platform/host';

const { bottom } = screen;

/** How far the bar at the bottom of a room stands above the lower edge of the screen, in points. */
export const barBottom = hostPlatform() === 'ios' && bottom > 0 ? Math.max(0, w(45) - bottom) : bottom;
