interface Cut {
  text: string;
  /** Stands behind the text, if any of it was left out or brought back. */
  label?: string;
}

/**
 * Cuts a text of more than `fold` lines so that it ends with a label within `most` lines. Each text that it yields has to be
 * measured: the generator is resumed with the number of lines.
 */
export function* cutText(text: string, fold: number, most: number, label: string): Generator<string, Cut, number> {
  if ((yield text) <= fold) return { text };
  if ((yield text + label) <= most) return { text, label };
  const characters = Array.from(text);
  const beginning = (length: number) => `${characters.slice(0, length).join('')}...`;
  let fits = 0;
  let tooLong = characters.length;
  while (tooLong - fits > 1) {
    const middle = (fits + tooLong) >> 1;
    if ((yield beginning(middle) + label) <= most) fits = middle;
    else tooLong = middle;
  }
  return { text: beginning(fits), label };
}
