/** A covered page is neither laid out nor painted, and the Tab key passes it. */
export const outOfSight = { display: 'none' as const };
