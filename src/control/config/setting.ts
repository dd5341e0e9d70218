import type { ConfigEntry } from '#/api/dorv_zt_action';
import { Logger } from '#/base/logger';
import {
  at,
  type Field,
  type Fields,
  field,
  flat,
  initially,
  type Json,
  missingValue,
  onOff,
  record,
} from '#/base/record';

/**
 * The remote configuration stands in tables. A line names a key and what is read from its entry, each value with the
 * name of its property:
 *
 *   say_hi_ab: { sayHiABTest: on },
 *   room_list_auto_refresh: { autoRefreshTime: at('time', int(600)) },
 *
 * The fields are those of records (`base/record.ts`): `made` is the value before the key is loaded, `missing` the one
 * that an entry without the field gives, if it is another. A key that is missing in the answer keeps its values. `entry`
 * reads the rest.
 */
export type Settings = Record<string, Fields>;

/** The switch of an entry: only the number 1 turns it on. */
export const on = at('onoff', onOff);
export const onAtFirst = initially(true, on);
/** On, too, where the entry doesn't say. */
export const onUnlessOff: Field<boolean> = { ...onAtFirst, missing: () => true };

export const isOn = ({ onoff }: ConfigEntry) => onoff === 1;

/** Given in place of a value by an entry that doesn't change it. */
export const KEPT = Symbol('kept') as never;

/** Made of the entry as a whole. */
export const entry = <T>(read: (entry: ConfigEntry) => T, initial: T): Field<T> =>
  flat(field((json) => read(json as ConfigEntry), initial));

export const whole = entry<Json | undefined>((told) => told, undefined);

/** Keeps the value where the entry has none. */
export const orKept = <T>(inner: Field<T>): Field<T> => ({ ...inner, missing: () => KEPT });

/** What stands under `key` of an entry that is on; one that is off changes nothing. */
export function whenOn<T>(key: string, inner: Field<T>): Field<T> {
  const read = (value: unknown) => (value == null ? missingValue(inner) : inner.read(value));
  return { ...entry((told) => (isOn(told) ? read(told[key]) : KEPT), KEPT), made: inner.made };
}

type ValuesOf<F> = { -readonly [K in keyof F]: F[K] extends Field<infer T> ? T : never };
type All<U> = (U extends unknown ? (each: U) => void : never) extends (all: infer A) => void ? A : never;
type Told<S> = All<{ [K in keyof S]: ValuesOf<S[K]> }[keyof S]>;

/** An object with the values of tables, each a property, as they are before anything is told. */
export function valuesOf<S extends Settings>(settings: S): new () => Told<S> {
  return class {
    constructor() {
      restore(this, settings);
    }
  } as new () => Told<S>;
}

/** Puts back what holds until the server tells otherwise. */
export function restore(values: object, settings: Settings) {
  for (const fields of Object.values(settings))
    for (const [name, inner] of Object.entries(fields)) Reflect.set(values, name, inner.made());
}

/** Reads the entries in their order. One that can't be read is logged and skipped. */
export function take(values: object, settings: Settings, entries: readonly ConfigEntry[]) {
  for (const told of entries) {
    const key = String(told.key);
    const fields = Object.hasOwn(settings, key) ? settings[key] : undefined;
    if (!fields) continue;
    try {
      const read = record(fields).fromJson(told) as Json;
      const names = Object.keys(fields).filter((name) => read[name] !== KEPT);
      Object.assign(values, Object.fromEntries(names.map((name) => [name, read[name]])));
    } catch (error) {
      Logger.error(`configuration ${key}: ${error}`);
    }
  }
}
