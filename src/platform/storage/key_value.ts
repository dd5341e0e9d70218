import { createMMKV, type MMKV } from 'react-native-mmkv';
import { orInMemory } from './key_value_or_memory';

/** Small texts under keys, read and written at once. */
export interface KeyValues {
  get(key: string): string | undefined;
  set(key: string, text: string): void;
  remove(key: string): void;
}

let opened: MMKV | undefined;
const store = () => {
  opened ??= createMMKV();
  return opened;
};

export const keyValues = orInMemory({
  get: (key) => store().getString(key),
  set: (key, text) => store().set(key, text),
  remove(key) {
    if (!store().remove(key) && store().contains(key)) throw new Error(`${key} stays`);
  },
});
