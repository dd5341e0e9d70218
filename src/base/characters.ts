import { countGraphemes, graphemeSegments } from 'unicode-segmenter/grapheme';

/** How many characters people see: an emoji of several parts is one. */
export const countCharacters = countGraphemes;

/** The first `most` of them. */
export function firstCharacters(text: string, most: number): string {
  if (text.length <= most) return text;
  let count = 0;
  for (const { index } of graphemeSegments(text)) if (count++ === most) return text.slice(0, index);
  return text;
}

/** A text of more than `most` characters loses its end to dots, which take the place of the last one. */
export const shorten = (text: string, most: number) =>
  countCharacters(text) > most ? `${firstCharacters(text, most - 1)}...` : text;

export function withoutLastCharacter(text: string): string {
  const last = [...graphemeSegments(text)].at(-1);
  return text.slice(0, last?.index);
}
