import { giftOf } from './gifts';

/** The gifts on the wheel, clockwise. */
export const WHEEL = [1, 3, 4, 5, 7, 10, 13, 15].flatMap((id) => giftOf(id) ?? []);
/** What a turn costs, in diamonds. */
export const TURN = 20;

/** Where the wheel stops. The later gifts are worth more, and rarer. */
export const stopOfWheel = () => Math.floor(Math.random() ** 2 * WHEEL.length);
