/** A computer's screen is its user's own matter. */
export const keepAwake = (_reason: 'room' | 'call', _lasts: boolean) => {};
