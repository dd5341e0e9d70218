import { ownPrefix } from '#/platform/own';
import type { KeyValues } from './key_value';

export const keyValues: KeyValues = {
  get: (key) => localStorage.getItem(ownPrefix + key) ?? undefined,
  set: (key, text) => localStorage.setItem(ownPrefix + key, text),
  remove: (key) => localStorage.removeItem(ownPrefix + key),
};
