/** A computer's screen is its user's own matter. */
export const keepAwake = (_reason: string, _lasts: boolean) => {};
