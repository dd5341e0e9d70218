import { AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';

/** Secrets in the phone's protected storage. Names are made of letters, digits, ".", "-" and "_". */
export interface Credentials {
  read(name: string): Promise<string | undefined>;
  write(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
}

/** A message may wake the app while the phone is locked. Backups don't carry the secrets to another phone. */
const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const credentials: Credentials = {
  read: async (name) => (await getItemAsync(name, options)) ?? undefined,
  write: (name, secret) => setItemAsync(name, secret, options),
  remove: (name) => deleteItemAsync(name, options),
};
