// Ranges as the server keeps them: 不限, 170cm, 160-180cm, 170cm以上, 160cm以下.

export const ANY = '不限';

/** Of two chosen rows, in whichever order. */
export function rangeText([one, other]: readonly [string, string], unit: string): string {
  if (one === other) return one;
  if (other === ANY) return `${one}以上`;
  if (one === ANY) return `${other}以下`;
  const [least, most] = [one, other].map((text) => Number.parseInt(text, 10)).sort((a, b) => a - b);
  return `${least}-${most}${unit}`;
}

/** The rows at which the wheels begin: `otherwise` where the text tells no two ends. */
export function rowsOf(text: string, unit: string, otherwise: string): [string, string] {
  if (text === ANY) return [ANY, ANY];
  if (text.includes('以下')) return [ANY, text.split('以下')[0] || ANY];
  if (text.includes('以上')) return [text.split('以上')[0] || ANY, ANY];
  const [least, most] = text.split('-');
  return most === undefined ? [otherwise, otherwise] : [`${least}${unit}`, most];
}
