/** Loudness from 0 to 120: 50 decibels below the loudest sound counts as silence. */
export const levelOf = (decibels = -160) => Math.round(120 * Math.min(1, Math.max(0, 1 + decibels / 50)));
