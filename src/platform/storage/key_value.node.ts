import type { KeyValues } from './key_value';

/** What a phone keeps while its app is closed. */
export const texts = new Map<string, string>();

export const keyValues: KeyValues = {
  get: (key) => texts.get(key),
  set: (key, text) => void texts.set(key, text),
  remove: (key) => void texts.delete(key),
};
