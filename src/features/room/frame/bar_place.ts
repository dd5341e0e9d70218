import { h, screen, w } from '#/base/screen';
import { hostPlatform } from '#/platform/host';

const { bottom } = screen;

/** How far the bar at the bottom of a room stands above the lower edge of the screen, in points. */
export const barBottom = hostPlatform() === 'ios' && bottom > 0 ? Math.max(0, w(45) - bottom) : bottom;

/** The lower edge of what stands above the bar, and above the bubbles of its buttons: the way to the mic. */
export const aboveBar = Math.max(h(67), barBottom + w(84));
/** Of what stands above that. */
export const aboveMic = Math.max(h(150), aboveBar + w(82));
/** Whether a pendant fits there, or further up, without covering seats that end so far down. */
export const fitsAboveMic = (seatsEnd: number, lowerEdge = aboveMic) => seatsEnd + w(60) <= screen.height - lowerEdge;
/** For pendants that have no room above the way to the mic: beside it, in line with it, their dots below. */
export const besideMic = (right: number) => ({ right: w(right), bottom: aboveBar - w(10) });
