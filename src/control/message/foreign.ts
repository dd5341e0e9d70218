import { settings } from '#/config/settings';

/** What a browser takes for the address of a host: also "\\host", and with spaces before it. */
const ADDRESS = /^\s*(https?:|[\\/]\s*[\\/])/i;
const placeOf = (address: string) => `${address.replace(/^https?:\/\//, '').replace(/\/$/, '')}/`;
const ours = [settings.pictures.hosts, settings.resources, settings.web.trusted].flat().map(placeOf);

const isForeign = (text: string) =>
  ADDRESS.test(text) && !(/^https?:\/\/\w/.test(text) && ours.some((place) => placeOf(text).startsWith(place)));

/**
 * What somebody's app has sent, without the addresses of foreign hosts: a picture or sound from there would tell its
 * host who is in the room, and when he looks.
 */
export function withoutForeign<T>(told: T): T {
  if (typeof told === 'string') return (isForeign(told) ? '' : /^\s*[[{].*[\\/]/s.test(told) ? inner(told) : told) as T;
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
