import type { KeyValues } from './key_value';

const texts = new Map<string, string>();

export const keyValues: KeyValues = {
  get: (key) => texts.get(key),
  set: (key, text) => void texts.set(key, text),
  remove: (key) => void texts.delete(key),
};
