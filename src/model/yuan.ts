/** The server counts wallet money in whole units, of which so many are one yuan. */
const UNITS = 25;

/** Units as text in yuan; "…" while the amount is unknown. */
export const yuan = (units: number | undefined, decimals = 2) =>
  units === undefined ? '…' : (units / UNITS).toFixed(decimals);

export const unitsOf = (inYuan: number) => inYuan * UNITS;

/** Rounded down: what can be withdrawn in whole yuan. */
export const wholeYuan = (units: number) => Math.max(0, Math.floor(units / UNITS));
