import { type Field, text } from '#/base/record';

/** Nobody reads more of a text at once, and phones take long to set it. */
const LONGEST = 2000;
/** Servers let nobody have a longer name. */
const LONGEST_LINE = 40;
/** Nearly all of what people write: there is nothing to tame, and lists of many people are read sooner. */
const PLAIN = /^[ -~\u00a1-\u02ff\u3001-\u3029\u4e00-\u9fff\uff01-\uff9d]*$/;
const isPlain = (text: string, longest: number) => text.length <= longest && PLAIN.test(text);

/**
 * What somebody else has written, without marks that turn the direction of what follows or can't be seen, heaps of
 * accents, and empty lines without end.
 */
export const tamed = (text: string, longest = LONGEST) =>
  isPlain(text, longest)
    ? text
    : (text.length > longest ? [...text.slice(0, 2 * longest)].slice(0, longest).join('') : text)
        .replace(/[\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g, '')
        .replace(/\r\n?|[\v\f\u0085\u2028\u2029]/g, '\n') // all of them begin a line on iPhones
        .replace(/(\p{M}{3})\p{M}+/gu, '$1')
        .replace(/\s{4,}/g, withoutEmptyLines);

function withoutEmptyLines(gap: string): string {
  const lines = gap.split('\n');
  return lines.length > 4 ? `\n\n\n${lines.at(-1)}` : gap;
}

/** One line, whoever has written it. */
export const inBrief = (text: string) =>
  isPlain(text, LONGEST_LINE) ? text : tamed(text, LONGEST_LINE).replace(/\s*\n\s*/g, ' ');

const plainly = text('');
const told = (read: (text: string) => string) =>
  ((missing?: string) => ({
    ...text(missing as string),
    read: (value: unknown) => read(plainly.read(value)),
  })) as typeof text;

/** In a record, what somebody tells in a word or two: his name, or where he lives. It stands in a line of the app. */
export const brief = told(inBrief);
/** What he writes about himself. */
export const words = told((text) => tamed(text));
/** No address: it names a picture of the app, which would speak for the house, or is one itself, of any size. */
export const isNoUpload = (address: string) => !isOfServer(address) && /^\s*(images\/|data:)/i.test(address);
/** Nearly all are: lists of many people are read sooner. */
const isOfServer = (address: string) => address.startsWith('/') || address.startsWith('http');
/** The address of what he has sent up, a picture or his voice. On which hosts that lies, only the server knows. */
export const upload = told((address) => (isNoUpload(address) ? '' : address));

/** Of a list as long as he likes, what a page can show without standing still. */
export const upTo = <T extends readonly unknown[] | undefined>(most: number, items: Field<T>): Field<T> => ({
  ...items,
  read: (value) => items.read(value)?.slice(0, most) as unknown as T,
});
