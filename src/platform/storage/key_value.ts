import { createMMKV, type MMKV } from 'react-native-mmkv';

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

export const keyValues: KeyValues = {
  get: (key) => store().getString(key),
  set: (key, text) => store().set(key, text),
  remove: (key) => void store().remove(key),
};
