/** The font of numbers that stand out: levels, badges, balances. It has digits and their signs only. */
export const numerals = 'Numerals';

// Phones carry it in their package. A browser fetches it when it first shows a number.
if (typeof FontFace !== 'undefined') document.fonts.add(new FontFace(numerals, 'url(/fonts/Numerals.ttf)'));
