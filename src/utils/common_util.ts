import { countCharacters, firstCharacters } from '#/base/characters';
import { type Content, showDialog } from '#/base/navigation';
import { yuan } from '#/model/yuan';

/** A dialog that is there at once and hardly dims the page. */
export function showCustomDialog<R>(view: Content<R>): Promise<R | undefined> {
  return showDialog(view, { dim: 0.01, fadeMs: 10, safeArea: false });
}

/** Chunks of `size` items, the last one with what is left. There is always one, if only an empty one. */
export function splitList<T>(list: readonly T[], size: number): T[][] {
  if (size <= 1) return [[...list]];
  const count = Math.max(1, Math.ceil(list.length / size));
  return Array.from({ length: count }, (_, i) => list.slice(i * size, (i + 1) * size));
}

/** Cuts what is longer than `length` characters, an emoji counting as one. */
export function maxLength(text: string | null | undefined, length: number): string {
  const whole = text ?? '';
  const first = firstCharacters(whole, length);
  return first === whole ? whole : `${first}...`;
}

/** Up to five characters, or four and dots. */
export const shortNick = (nick = '') => (countCharacters(nick) > 5 ? maxLength(nick, 4) : nick);

/** By how many characters a text runs over the 140 that a message may have. */
export const getTextOverflowCount = (text: string) => Math.max(0, countCharacters(text) - 140);

/** Without white space around it and without blank lines. */
export const getTrimText = (text?: string | null) => (text ?? '').trim().replace(/[\r\n]+/g, '\n');

/** What is kept of a text where a whole number is typed. */
export const digits = (text: string) => text.replace(/\D/g, '').replace(/^0+(?=\d)/, '');

/** `strict` is the remote switch `intimacyWechatRegExpFlag`; without it every text passes. */
export const checkWechatNumber = (text: string, strict: boolean) => !strict || /^[-_a-zA-Z0-9]{6,20}$/.test(text);

export const isValidUrl = (text?: string | null) => text?.startsWith('http') ?? false;

/** The colour of a text like "#00ff00"; undefined for any other text. */
export function hexToColor(text?: string | null): string | undefined {
  return text && /^.[0-9a-f]{6}$/is.test(text) ? `#${text.slice(1)}` : undefined;
}

/** Amounts in the server's income unit, of which 25 make a yuan. */
export const ConvertUtil = {
  convert: (value?: number | null) => (value == null ? '' : yuan(value)),
  convertWithUnitYuan: (value?: number | null) => `${ConvertUtil.convert(value)}元`,
};

/** Reads a flag as servers send it: 1, "1", "true" or true. */
export function convertToBool(value: unknown): boolean {
  if (typeof value === 'string') return value !== '' && value.toLowerCase() !== 'false';
  return value === true || value === 1;
}
