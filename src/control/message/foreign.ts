import { isUpload } from '#/base/origin';
import { text } from '#/base/record';
import { settings } from '#/config/settings';

/**
 * What a browser takes for the address of a host, also "\\host" and "https:host", or for a picture of any size; and what
 * the app takes for a picture of its own, which would speak for the house.
 */
const ADDRESS = /^((https?|data):|[\\/]{2}|images\/)/i;
/** What a browser doesn't see in an address: blanks at the beginning, tabs and line breaks anywhere. */
const UNSEEN = /^[\s\p{Cc}]+|[\t\n\r]/gu;
/** A record or list that may hold one. */
const HOLDER = /^\s*[[{].*([\\/]|(https?|data):)/is;
/** No message of an honest app holds records within so many others. */
const DEEPEST = 30;
const placeOf = (address: string) => `${address.replace(/^https?:\/\//, '').replace(/\/$/, '')}/`;
const { pictures, resources, web, wechatPortraits } = settings;
const ours = [pictures.hosts, resources, web.trusted, wechatPortraits].flat().map(placeOf);

function isForeign(text: string): boolean {
  const address = text.replace(UNSEEN, '');
  const isOurs = () => /^https?:\/\/\w/.test(address) && ours.some((place) => placeOf(address).startsWith(place));
  return ADDRESS.test(address) && !isOurs();
}

/**
 * What somebody's app has sent, without the addresses of foreign hosts: a picture or sound from there would tell its
 * host who is in the room, and when he looks. Nor with pictures that it brings along: few bytes can unfold to more than a
 * phone can hold.
 */
export const withoutForeign = <T>(told: T): T => clean(told, isForeign, DEEPEST) as T;

/** The same for badges and ornaments, which speak for the house: nobody wears a picture that he has made himself. */
export const withoutUploads = <T>(told: T): T =>
  clean(told, (text) => isForeign(text) || isUpload(text.replace(UNSEEN, '')), DEEPEST) as T;

/** In the record of a message, the address of a badge. */
export const badge: typeof text = (missing?: string) => {
  const address = text(missing as string);
  return { ...address, read: (value) => withoutUploads(address.read(value)) };
};

type Bad = (text: string) => boolean;

function clean(told: unknown, isBad: Bad, depth: number): unknown {
  if (typeof told === 'string') return isBad(told) ? '' : HOLDER.test(told) ? inner(told, isBad, depth) : told;
  if (typeof told !== 'object' || told === null) return told;
  if (depth === 0) return null;
  if (Array.isArray(told)) return told.map((value) => clean(value, isBad, depth - 1));
  return Object.fromEntries(Object.entries(told).map(([key, value]) => [key, clean(value, isBad, depth - 1)]));
}

/** Records travel as texts within texts. */
function inner(text: string, isBad: Bad, depth: number): string {
  try {
    return JSON.stringify(clean(JSON.parse(text), isBad, depth));
  } catch (error) {
    return error instanceof SyntaxError ? text : '';
  }
}
