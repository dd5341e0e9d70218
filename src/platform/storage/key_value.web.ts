import { ownPrefix } from '#/platform/own';
import { orInMemory } from './key_value_or_memory';

export const keyValues = orInMemory({
  get: (key) => localStorage.getItem(ownPrefix + key) ?? undefined,
  set: (key, text) => localStorage.setItem(ownPrefix + key, text),
  remove: (key) => localStorage.removeItem(ownPrefix + key),
});
