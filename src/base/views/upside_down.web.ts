const upwards = { flexDirection: 'column-reverse' } as const;

/** Browsers scroll from the bottom up on their own. */
export const upsideDown = { scroller: upwards, content: upwards, row: undefined, sign: -1 };
