const upwards = { flexDirection: 'column-reverse' } as const;

/** Browsers scroll from the bottom up on their own, and by a point beyond it where heights are no whole numbers. */
export const upsideDown = { scroller: upwards, content: upwards, row: undefined, sign: -1, beyond: 1 };
