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
const ours = [settings.pictures.hosts, settings.resources, settings.web.trusted].flat().map(placeOf);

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
export const withoutForeign = <T>(told: T): T => clean(told, DEEPEST) as T;

function clean(told: unknown, depth: number): unknown {
  if (typeof told === 'string') return isForeign(told) ? '' : HOLDER.test(told) ? inner(told, depth) : told;
  if (typeof told !== 'object' || told === null) return told;
  if (depth === 0) return null;
  if (Array.isArray(told)) return told.map((value) => clean(value, depth - 1));
  return Object.fromEntries(Object.entries(told).map(([key, value]) => [key, clean(value, depth - 1)]));
}

/** Records travel as texts within texts. */
function inner(text: string, depth: number): string {
  try {
    return JSON.stringify(clean(JSON.parse(text), depth));
  } catch (error) {
    return error instanceof SyntaxError ? text : '';
  }
}
