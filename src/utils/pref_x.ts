import { keyValues } from '#/platform/storage/key_value';

type Value = string | number | boolean;

/** Small values that outlive a restart. A read right after a write sees it. */
export const PrefX = {
  /** Of whichever type it is. */
  get: (key: string) => read(key),
  getString: (key: string) => read(key, 'string') as string | undefined,
  getInt: (key: string) => read(key, 'number') as number | undefined,
  getBool: (key: string) => read(key, 'boolean') as boolean | undefined,

  /** Empty when there is none. */
  getStringList(key: string): string[] {
    const joined = PrefX.getString(key);
    return joined ? joined.split('$').map((item) => item.replaceAll(DOLLAR, '$')) : [];
  },

  // The setters tell whether the value is kept. Without a text or an item they remove the key.
  set: (key: string, value: Value) => write(key, value),
  setString: (key: string, text: string | undefined) => write(key, text || undefined),
  setInt: (key: string, value: number) => write(key, value),
  setBool: (key: string, value: boolean) => write(key, value),
  setStringList: (key: string, list: readonly string[] | undefined) =>
    PrefX.setString(key, list?.map((item) => item.replaceAll('$', DOLLAR)).join('$')),

  remove: (key: string) => keyValues.remove(key),
};

/** Stands for a "$" within an item of a list, whose items are joined by "$". */
const DOLLAR = '\u001f';

function read(key: string, type?: 'string' | 'number' | 'boolean') {
  const text = keyValues.get(key);
  if (text === undefined) return undefined;
  try {
    const value: unknown = JSON.parse(text);
    return !type || typeof value === type ? value : undefined;
  } catch {
    return undefined;
  }
}

function write(key: string, value: Value | undefined): boolean {
  if (value === undefined) keyValues.remove(key);
  else keyValues.set(key, JSON.stringify(value));
  return true;
}
