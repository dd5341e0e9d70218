/** Diamonds and the like in brief: 12999 are 1.2万. What lies below the thousands is left out. */
export const getFormatStrForIntNum = (amount?: number): string =>
  amount === undefined || amount < 10_000 ? String(amount ?? '') : `${(Math.trunc(amount / 1000) / 10).toFixed(1)}万`;
