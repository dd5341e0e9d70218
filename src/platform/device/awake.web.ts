/** Computers need none of this. */
export const keepAwake = (_reason: string, _lasts: boolean) => {};
