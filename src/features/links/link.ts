import { parseQuery } from '#/base/query';
import type { Json } from '#/base/record';

const PARTS =
  /^(?<scheme>[a-z][a-z0-9+.-]*):\/\/(?<host>[^/?#]*)(?<path>[^?#]*)(?:\?(?<query>[^#]*))?(?:#(?<fragment>.*))?$/is;

/** A link into the app: in "quelvar://com.tesmar.morva/enter_room?room_id=7" the path says what to open. */
export class Link {
  constructor(
    readonly scheme: string,
    readonly host: string,
    readonly path: string,
    readonly query: Readonly<Record<string, string>>,
    readonly fragment: string,
    /** Extra data from the caller. */
    readonly extraMap: Json = {},
  ) {}

  /** Undefined for a text that isn't a link. The whole link may be URL-encoded. */
  static parse(text: string, extraMap?: Json): Link | undefined {
    try {
      const plain = /^\w+%3a/i.test(text) ? decodeURIComponent(text) : text;
      const { scheme, host, path, query, fragment } = PARTS.exec(plain.trim())?.groups ?? {};
      if (scheme === undefined) return;
      return new Link(scheme, host ?? '', path ?? '', parseQuery(query ?? ''), fragment ?? '', extraMap);
    } catch {
      return undefined;
    }
  }

  text(key: string, missing = ''): string {
    return Object.hasOwn(this.query, key) ? (this.query[key] ?? missing) : missing;
  }

  /** Adds the link's fragment to an address that has none. */
  completed(address: string): string {
    return this.fragment && !address.includes('#') ? `${address}#${this.fragment}` : address;
  }

  /** Throws if there is no number and no `missing`. */
  number(key: string, missing?: number): number {
    const text = this.text(key);
    const number = /^[+-]?\d+$/.test(text) ? Number(text) : missing;
    if (number === undefined) throw new TypeError(`${this.path} needs a number as ${key}`);
    return number;
  }
}
