/** Nobody reads more of a text at once, and phones take long to set it. */
const LONGEST = 2000;

/**
 * What somebody else has written, without marks that turn the direction of what follows, heaps of accents, and empty lines
 * without end.
 */
export const tamed = (text: string, longest = LONGEST) =>
  [...text.slice(0, 2 * longest)]
    .slice(0, longest)
    .join('')
    .replace(/[\u202a-\u202e\u2066-\u2069]/g, '')
    .replace(/(\p{M}{3})\p{M}+/gu, '$1')
    .replace(/(\s*\n){4,}/g, '\n\n\n');
