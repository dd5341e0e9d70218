import type { Credentials } from './credentials';
import { keyValues } from './key_value';

const key = (name: string) => `credentials/${name}`;

/** For development only: a browser has no protected storage. These secrets are those of the stand-in server. */
export const credentials: Credentials = {
  read: async (name) => keyValues.get(key(name)),
  write: async (name, secret) => keyValues.set(key(name), secret),
  remove: async (name) => keyValues.remove(key(name)),
};
