/**
 * Records of the server's JSON, each declared once as a table of its fields in the order in which they are written:
 *
 *   class Gift extends record({
 *     id: int(0),
 *     price: int(),                             // no default: without a value where the key is missing or null
 *     giftName: at('name', text('')),           // the key is "gift_name" unless told otherwise
 *     tags: listOf(() => GiftTag),
 *   }) {
 *     get isFree() { return !this.price; }
 *   }
 *   Gift.fromJson(answer.data).toJson();
 *
 * A value of a wrong type fails the whole read with a `ReadError`.
 *
 * Two records that hold each other name the field's type beside the class:
 *   interface User { live: Live | undefined }
 *   class User extends record({ live: nested<any>((): any => Live) }) {}
 */
import { Logger } from './logger';

export type Json = Record<string, unknown>;

export interface Field<T> {
  /** Never gets null. */
  read(value: unknown): T;
  write(value: T): unknown;
  /** In a new record. */
  made(): T;
  /** Where the key is missing or null. Without it, that leaves the field as it is in a new record. */
  missing?(): T;
  /** Empty for a field that reads the record's whole map. */
  key?: string;
  /** Neither read nor written. */
  inCode?: boolean;
}

/** Names what was wanted, what was found, and where: `expected an integer, found string at vip_info.vip.status`. */
export class ReadError extends TypeError {
  override name = 'ReadError';
  constructor(
    readonly reason: string,
    readonly path = '',
  ) {
    super(path ? `${reason} at ${path}` : reason);
  }

  static expected(wanted: string, value: unknown) {
    const found = value === null ? 'null' : Array.isArray(value) ? 'list' : typeof value;
    return new ReadError(`expected ${wanted}, found ${found}`);
  }

  /** The same failure, seen from the record or list that holds the value. */
  static under(key: string, error: unknown) {
    if (!(error instanceof ReadError)) return new ReadError(String(error), key);
    const { reason, path } = error;
    return new ReadError(reason, !path || !key || path.startsWith('[') ? key + path : `${key}.${path}`);
  }
}

const orNull = (value: unknown) => value ?? null;

/** Gives the default itself, or a copy of a list or map, which a record may change. */
function fresh<T>(value: T): () => T {
  if (Array.isArray(value)) return () => [...value] as T;
  if (isMap(value)) return () => ({ ...value });
  return () => value;
}

/** A field with a way of reading of its own. */
export const field = <T>(read: (value: unknown) => T, initial: T, write: (value: T) => unknown = orNull): Field<T> => ({
  read,
  write,
  made: fresh(initial),
});

/** What a missing key gives. */
export const missingValue = <T>({ missing, made }: Field<T>): T => (missing ?? made)();

interface Plain<T> {
  (initial: T): Field<T>;
  (): Field<T | undefined>;
}

function plain<T>(wanted: string, fits: (value: unknown) => boolean): Plain<T> {
  const read = (value: unknown) => {
    if (fits(value)) return value as T;
    throw ReadError.expected(wanted, value);
  };
  return (initial?: T) => field(read, initial as T);
}

export const isMap = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
export const mapsIn = (value: unknown): Json[] => (Array.isArray(value) ? value.filter(isMap) : []);

export const int = plain<number>('an integer', Number.isInteger);
export const num = plain<number>('a number', Number.isFinite);
export const text = plain<string>('a text', (value) => typeof value === 'string');
export const bool = plain<boolean>('true or false', (value) => typeof value === 'boolean');
/** Kept as it came: nothing looks into it. */
export const map = plain<Json>('a map', isMap) as {
  <T extends object>(initial: T): Field<T>;
  (): Field<Json | undefined>;
};

/** A switch that only the number 1 turns on. */
export const onOff = field(
  (value) => value === 1,
  false,
  (on) => (on ? 1 : 0),
);

/** Seconds in the JSON, milliseconds here. */
export const seconds = field(
  (value) => int(0).read(value) * 1000,
  0,
  (ms) => ms / 1000,
);

/** Any value, kept as it came. */
export const raw = <T = unknown>() => field<T | undefined>((value) => value as T, undefined);

const itemsBy =
  <T>(read: (item: unknown) => T) =>
  (value: unknown) => {
    if (!Array.isArray(value)) throw ReadError.expected('a list', value);
    return value.map((each, i) => {
      try {
        return read(each);
      } catch (error) {
        throw ReadError.under(`[${i}]`, error);
      }
    });
  };

/** A null among the items stays an empty place. */
export function list<T>(item: Field<T>, initial: T[]): Field<(T | undefined)[]>;
export function list<T>(item: Field<T>): Field<(T | undefined)[] | undefined>;
export function list<T>(item: Field<T>, initial?: T[]): Field<(T | undefined)[] | undefined> {
  return field(
    itemsBy((each) => (each === null ? undefined : item.read(each))),
    initial,
    (values) => values?.map((each) => (each === undefined ? null : item.write(each))) ?? null,
  );
}

/** A list without empty places: a null among its items fails like any wrong value. */
export function every<T>(item: Field<T | undefined>, initial: T[]): Field<T[]>;
export function every<T>(item: Field<T | undefined>): Field<T[] | undefined>;
export function every<T>(item: Field<T | undefined>, initial?: T[]): Field<T[] | undefined> {
  const read = itemsBy((each) => {
    if (each === null) throw ReadError.expected('a value', each);
    return item.read(each) as T;
  });
  return field<T[] | undefined>(read, initial, (values) => values?.map(item.write) ?? null);
}

/** A map whose keys are data. */
export const mapOf = <T>(item: Field<T>): Field<Record<string, T | undefined>> =>
  field(
    (value) => {
      if (!isMap(value)) throw ReadError.expected('a map', value);
      return eachOf(value, (each) => (each === null ? undefined : item.read(each)));
    },
    {},
    (items) => (items ? eachOf(items, (each) => (each === undefined ? null : item.write(each))) : null),
  );

function eachOf<A, B>(items: Record<string, A>, change: (item: A) => B): Record<string, B> {
  return Object.fromEntries(
    Object.entries(items).map(([key, item]) => {
      try {
        return [key, change(item)];
      } catch (error) {
        throw ReadError.under(key, error);
      }
    }),
  );
}

/** A value that came as JSON text; an empty text holds none. */
export const jsonText = <T>(inner: Field<T>): Field<T | undefined> =>
  field<T | undefined>(
    (value) => {
      if (typeof value !== 'string') throw ReadError.expected('a text', value);
      return value ? inner.read(JSON.parse(value)) : undefined;
    },
    undefined,
    (value) => (value === undefined ? '' : JSON.stringify(inner.write(value))),
  );

/** A record's class, as functions take it. */
export type ClassOf<T> = (new () => T) & { fromJson(json: unknown): unknown };

export function nested<T extends { toJson(): Json }>(type: () => ClassOf<T>): Field<T | undefined> {
  return field(
    (value) => type().fromJson(value) as T | undefined,
    undefined,
    (value) => value?.toJson() ?? null,
  );
}

/** A record that is always there, with its defaults where the key is missing. */
export function always<T extends { toJson(): Json }>(type: () => ClassOf<T>): Field<T> {
  return { ...(nested(type) as Field<T>), made: () => new (type())() };
}

/** Records, none where the key is missing. A null among them stays an empty place. */
export const listOf = <T extends { toJson(): Json }>(type: () => ClassOf<T>) => list(nested(type), []);

/** Records without empty places: an item that can't be read is logged and left out, as is one without its id. */
export const everyOf = <T extends { toJson(): Json }>(type: () => ClassOf<T>): Field<T[]> =>
  field<T[]>(
    (value) => {
      if (!Array.isArray(value)) throw ReadError.expected('a list', value);
      return value.flatMap((json) => {
        try {
          return (type().fromJson(json) as T | undefined) ?? [];
        } catch (error) {
          Logger.warning(`an item of a list was left out: ${error}`);
          return [];
        }
      });
    },
    [],
    (records) => records.map((each) => each.toJson()),
  );

/** One of the texts, and no other. */
export function oneOf<T extends string>(texts: readonly T[], initial: T): Field<T> {
  return field((value) => {
    if (texts.includes(value as T)) return value as T;
    throw new ReadError(`\`${value}\` is not one of the supported values: ${texts.join(', ')}`);
  }, initial);
}

type Members = Record<string, string | number>;

/** Reads the index or the name of an enumeration's member. Nothing, or an index that it doesn't have, gives the first. */
export function parseMember<E extends Members>(type: E, value: unknown): E[keyof E] {
  if (value == null) return 0 as E[keyof E];
  if (typeof value === 'number') {
    if (!Number.isInteger(value)) throw ReadError.expected('an integer', value);
    return (value in type ? value : 0) as E[keyof E];
  }
  const names = Object.keys(type).filter((name) => typeof type[name] === 'number');
  if (names.includes(String(value))) return type[String(value)] as E[keyof E];
  throw new ReadError(`\`${value}\` is not one of the supported values: ${names.join(', ')}`);
}

/** A member of a numeric enumeration, written as its index. */
export const member = <E extends Members>(type: E): Field<E[keyof E]> =>
  field(
    (value) => parseMember(type, value),
    0 as E[keyof E],
    (value) => value ?? 0,
  );

/** The field under another key than its name in snake case. */
export const at = <T>(key: string, inner: Field<T>): Field<T> => ({ ...inner, key });

/** The field begins with `value` in a record made in code, where it differs from what a missing key gives. */
export const initially = <T, V extends T | undefined>(value: V, inner: Field<T>): Field<T | V> => ({
  ...(inner as Field<T | V>),
  made: fresh<T | V>(value),
  missing: () => missingValue(inner),
});

/** What the record holds beside its JSON. Without a default, it is given when the record is made. */
export const given = <T>(initial?: T): Field<T> => ({ ...field((value) => value as T, initial as T), inCode: true });

/** Made of several keys of the record's own map. */
export const flat = <T>(inner: Field<T>): Field<T> => ({ ...inner, key: '' });

/** Without it, the whole read fails. */
export const needed = <T>(inner: Field<T | undefined>): Field<T> => ({
  ...(inner as Field<T>),
  missing: () => {
    throw new ReadError('expected a value, found none');
  },
});

/** Its key is left out while the field has no value. */
export const ifAny = <T>(inner: Field<T>): Field<T> => ({
  ...inner,
  write: (value) => (value === undefined ? undefined : inner.write(value)),
});

/** A credential: read, but written as null, since records travel to web pages and chats. */
export const secret = <T>(inner: Field<T>): Field<T> => ({ ...inner, write: () => null });

// biome-ignore lint/suspicious/noExplicitAny: a table holds fields of every type
export type Fields = Record<string, Field<any>>;
type Values<F> = { -readonly [K in keyof F]: F[K] extends Field<infer T> ? T : never };

/** A record made in code holds only what it is given: the defaults are those of the reader alone. */
export const bare = <F extends Fields>(fields: F) =>
  Object.fromEntries(Object.entries(fields).map(([name, inner]) => [name, initially(undefined, inner)])) as {
    [K in keyof F]: F[K] extends Field<infer T> ? Field<T | undefined> : never;
  };

interface RecordType<V, None = never> {
  new (values?: Partial<V>): V & JsonRecord;
  /** `known`: what the record holds beside its JSON. */
  fromJson<T>(this: new () => T, json: unknown, known?: Partial<T>): T | None;
}

interface Column {
  name: string;
  key: string;
  type: Field<unknown>;
}

function fromJson(this: typeof JsonRecord, json: unknown, known?: object): JsonRecord | undefined {
  const { columns, id } = this;
  if (id && json == null) return;
  if (!isMap(json)) throw ReadError.expected('a map', json);
  const made = new this() as JsonRecord & Json;
  if (known) Object.assign(made, known);
  let reading = '';
  try {
    for (const { name, key, type } of columns) {
      reading = key;
      const value = key ? json[key] : json;
      if (value != null) made[name] = type.read(value);
      else if (type.missing) made[name] = type.missing();
    }
  } catch (error) {
    throw ReadError.under(reading, error);
  }
  if (id && !((made[id] as number) > 0)) return;
  return made;
}

class JsonRecord {
  /** @internal */
  static readonly columns: readonly Column[] = [];
  /** @internal */
  static readonly id: string | undefined;
  static readonly fromJson = fromJson;

  /** Reads the keys that the map has, and leaves the other fields as they are. */
  takeOver(json: Json) {
    const self = this as JsonRecord & Json;
    for (const { name, key, type } of (this.constructor as typeof JsonRecord).columns) {
      if (!(key in json)) continue;
      const value = json[key];
      self[name] = value == null ? missingValue(type) : type.read(value);
    }
  }

  toJson(): Json {
    const json: Json = {};
    const { columns } = this.constructor as typeof JsonRecord;
    for (const { name, key, type } of columns) {
      const value = type.write((this as JsonRecord & Json)[name]);
      if (!key) Object.assign(json, value);
      else if (value !== undefined) json[key] = value;
    }
    return json;
  }

  /** `JSON.stringify` of a record, or of what holds one, writes the server's keys too. */
  toJSON() {
    return this.toJson();
  }
}

const snake = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

/** With an `id`, `fromJson` gives no record where that field isn't above 0. */
export function record<F extends Fields>(fields: F): RecordType<Values<F>>;
export function record<F extends Fields>(fields: F, id: keyof F & string): RecordType<Values<F>, undefined>;
export function record(fields: Fields, id?: string): unknown {
  return derive(JsonRecord, fields, [], id);
}

/**
 * A record with the fields of another and more. Those named in `without` are in neither its reader nor its writer and
 * keep what a new record holds. A field declared anew takes the old one's place, or its own if the old one is left out.
 */
export function extend<P extends object, F extends Fields>(
  parent: new () => P,
  fields: F,
  without?: readonly (keyof P & string)[],
): RecordType<P & Values<F>>;
export function extend<P extends object, F extends Fields>(
  parent: new () => P,
  fields: F,
  without: readonly (keyof P & string)[],
  id: keyof P & string,
): RecordType<P & Values<F>, undefined>;
export function extend(parent: unknown, fields: Fields, without: readonly string[] = [], id?: string): unknown {
  return derive(parent as typeof JsonRecord, fields, without, id);
}

function derive(parent: typeof JsonRecord, fields: Fields, without: readonly string[], id: string | undefined) {
  const own = Object.entries(fields).map(([name, type]) => ({ name, key: type.key ?? snake(name), type }));
  const columns = new Map(parent.columns.map((column) => [column.name, column]));
  for (const name of without) columns.delete(name);
  for (const column of own) if (!column.type.inCode) columns.set(column.name, column);
  const changeable = own.filter(({ type }) => typeof type.made() === 'object');

  class Derived extends parent {
    static override readonly columns = [...columns.values()];
    static override readonly id = id;

    constructor(values?: Json) {
      super();
      const self = this as JsonRecord & Json;
      for (const { name, type } of changeable) self[name] = type.made();
      if (values) Object.assign(self, values);
    }
  }

  // Defaults stand on the prototype: a record costs no more than what its answer holds.
  for (const { name, type } of own) (Derived.prototype as JsonRecord & Json)[name] = type.made();
  return Derived;
}
