import { settings } from '#/config/settings';

/** What a browser takes for the address of a host: also "\\host" and "https:host". */
const ADDRESS = /^(https?:|[\\/]{2})/i;
/** What a browser doesn't see in an address: blanks at the beginning, tabs and line breaks anywhere. */
const UNSEEN = /^[\s\p{Cc}]+|[\t\n\r]/gu;
/** A record or list that may hold one. */
const HOLDER = /^\s*[[{].*([\\/]|https?:)/is;
const placeOf = (address: string) => `${address.replace(/^https?:\/\//, '').replace(/\/$/, '')}/`;
const ours = [settings.pictures.hosts, settings.resources, settings.web.trusted].flat().map(placeOf);

function isForeign(text: string): boolean {
  const address = text.replace(UNSEEN, '');
  const isOurs = () => /^https?:\/\/\w/.test(address) && ours.some((place) => placeOf(address).startsWith(place));
  return ADDRESS.test(address) && !isOurs();
}

/**
 * What somebody's app has sent, without the addresses of foreign hosts: a picture or sound from there would tell its
 * host who is in the room, and when he looks.
 */
export function withoutForeign<T>(told: T): T {
  if (typeof told === 'string') return (isForeign(told) ? '' : HOLDER.test(told) ? inner(told) : told) as T;
  if (Array.isArray(told)) return told.map(withoutForeign) as T;
  if (typeof told !== 'object' || told === null) return told;
  return Object.fromEntries(Object.entries(told).map(([key, value]) => [key, withoutForeign(value)])) as T;
}

/** Records travel as texts within texts. */
function inner(text: string): string {
  try {
    return JSON.stringify(withoutForeign(JSON.parse(text)));
  } catch {
    return text;
  }
}
