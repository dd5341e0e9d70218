import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { PrefX } from '#/utils/pref_x';
import { dateText, getDaysFromUnixEpoch } from '#/utils/time_util';

/**
 * Preferences, each declared in a line with its key as it is stored, odd spellings included:
 *
 *   export const [getVoiceRoomTitle, setVoiceRoomTitle] = text('key_voice_room_title');
 *   export const [hasVideoCallWithTargetUser, setHasVideoCallWithTargetUser] = marked('video_call_{user}_{of}');
 *
 * The places in a key are filled in at each call: {user} with the logged-in user's id, {date} with the phone's date,
 * {day} with the number of the day, and {of} with the first argument. Where there is nothing to fill in, because
 * nobody is logged in, reading gives false, 0 or an empty text or list, and nothing is written. After a "|" stands
 * what to fill in instead: {user|null}.
 *
 * Setters tell whether the value is kept.
 */
type Pref<A extends unknown[], T> = readonly [get: (...of: A) => T, set: (...args: [...A, value: T]) => boolean];

/** A question, and the act that answers it. */
type Mark<A extends unknown[]> = readonly [is: (...of: A) => boolean, mark: (...of: A) => boolean];

type Of<K extends string> = K extends `${string}{of}${string}` ? [of: string | number | undefined] : [];

export function userId(): number | undefined {
  const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
  return id > 0 ? id : undefined;
}

const places = {
  user: userId,
  date: () => dateText(),
  day: getDaysFromUnixEpoch,
  of: (of: unknown) => (of === '' ? undefined : of),
};

function storedKey(key: string, of: unknown): string | undefined {
  let known = true;
  const filled = key.replace(/\{(\w+)(?:\|(\w*))?\}/g, (_, place: keyof typeof places, instead?: string) => {
    const value = places[place](of) ?? instead;
    known &&= value !== undefined;
    return String(value);
  });
  return known ? filled : undefined;
}

function kind<T>(read: (key: string) => T | undefined, write: (key: string, value: T) => boolean, none: T) {
  return <K extends string>(key: K, missing = none): Pref<Of<K>, T> => [
    (...[of]) => {
      const stored = storedKey(key, of);
      return stored === undefined ? none : (read(stored) ?? missing);
    },
    (...args) => {
      const stored = storedKey(key, args[0]);
      return stored !== undefined && write(stored, args.at(-1) as T);
    },
  ];
}

export const flag = kind(PrefX.getBool, PrefX.setBool, false);
export const int = kind(PrefX.getInt, PrefX.setInt, 0);
export const text = kind(PrefX.getString, PrefX.setString, '');
export const texts = kind<readonly string[]>(PrefX.getStringList, PrefX.setStringList, []);

/** Stored as JSON text. A text that doesn't fit reads as `none`. */
export function json<K extends string, T>(key: K, none: T, fits: (value: unknown) => value is T) {
  const read = (stored: string) => {
    const kept = PrefX.getString(stored);
    if (!kept) return undefined;
    try {
      const value: unknown = JSON.parse(kept);
      if (fits(value)) return value;
      throw new TypeError('something else is stored');
    } catch (error) {
      Logger.info(`${stored} error = ${error}`);
    }
  };
  return kind<T>(read, (stored, value) => PrefX.setString(stored, JSON.stringify(value)), none)(key);
}

const areTexts = (value: unknown): value is readonly string[] =>
  Array.isArray(value) && value.every((one) => typeof one === 'string');

export const jsonTexts = <K extends string>(key: K) => json(key, [], areTexts);

type Value = boolean | number | string;

interface MarkOptions {
  /** What stands under the key once it is marked. With the day, it is marked for that day only. */
  stored?: Value | (() => Value);
}

/** False until it is marked. */
export const marked = <K extends string>(key: K, options?: MarkOptions) =>
  marking(key, (found, mark) => found === mark, options);

/** True until it is marked. */
export const unmarked = <K extends string>(key: K, options?: MarkOptions) =>
  marking(key, (found, mark) => found !== mark, options);

function marking<K extends string>(
  key: K,
  answer: (found: unknown, mark: Value) => boolean,
  { stored = true }: MarkOptions = {},
): Mark<Of<K>> {
  const mark = typeof stored === 'function' ? stored : () => stored;
  return [
    (...[of]) => {
      const filled = storedKey(key, of);
      return filled !== undefined && answer(PrefX.get(filled), mark());
    },
    (...[of]) => {
      const filled = storedKey(key, of);
      return filled !== undefined && PrefX.set(filled, mark());
    },
  ];
}

/** A count, and one more. */
export function counter<K extends string>(key: K) {
  const [get, set] = int(key);
  return [get, (...of: Of<K>) => set(...of, get(...of) + 1)] as const;
}

/** A count that begins anew with each day. */
export function dailyCount<K extends string>(dayKey: K, countKey: K, today: () => Value = getDaysFromUnixEpoch) {
  const [isToday, markToday] = marked(dayKey, { stored: today });
  const [get, set] = int(countKey);
  const pref: Pref<Of<K>, number> = [
    (...of) => (isToday(...of) ? get(...of) : 0),
    (...args) => {
      const isMarked = markToday(...(args.slice(0, -1) as unknown as Of<K>));
      return set(...args) && isMarked;
    },
  ];
  return pref;
}

/** What was added, in order and each once. Adding gives true for what is new. */
export function collected<A extends unknown[]>([get, set]: Pref<A, readonly string[]>) {
  const add = (...args: [...A, item: string | number | undefined]) => {
    const of = args.slice(0, -1) as A;
    const [all, item] = [get(...of), String(args.at(-1) ?? '')];
    return !!item && !all.includes(item) && set(...of, [...all, item]);
  };
  return [get, add] as const;
}
