import { isMap, type Json } from './record';

export function withQuery(url: string, query: Json = {}): string {
  const text = queryText(query);
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url;
}

/** "k" without a value, "k=" for an empty text, lists repeat their key, maps write "k[inner]". */
function queryText(query: Json): string {
  const pair = (key: string, value: unknown) =>
    value == null ? encodeQueryComponent(key) : `${encodeQueryComponent(key)}=${encodeQueryComponent(String(value))}`;
  return Object.entries(query)
    .flatMap(([key, value]) => {
      if (Array.isArray(value)) return value.map((item) => pair(key, item));
      if (isMap(value)) return Object.entries(value).map(([inner, item]) => pair(`${key}[${inner}]`, item));
      return pair(key, value);
    })
    .join('&');
}

/** Others' words may hold half an emoji, at which `encodeURIComponent` throws: a view would fail with it. */
export const escaped = (text: string) => encodeURIComponent(text.replace(/\p{Cs}/gu, '\ufffd'));

/** Letters, digits and "-._~" stand as they are, a space is "+", all else is escaped. */
export const encodeQueryComponent = (text: string) =>
  escaped(text)
    .replace(/[!'()*]/g, (char) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)
    .replaceAll('%20', '+');

const decoded = (text: string) => decodeURIComponent(text.replaceAll('+', ' '));

/** What stands behind an address's "?", by key. Throws where it is wrongly escaped. */
export function parseQuery(query: string): Record<string, string> {
  const pairs = query.split('&').filter(Boolean);
  return Object.fromEntries(pairs.map((pair) => /^([^=]*)=?(.*)$/s.exec(pair)?.slice(1).map(decoded) ?? []));
}
