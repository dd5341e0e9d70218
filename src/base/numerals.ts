/** The font of numbers that stand out: levels, badges, balances. It has digits and their signs only. */
export const numerals = 'Numerals';
