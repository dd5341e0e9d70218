import { getRandomBytes } from 'expo-crypto';

/** Random bytes, safe for keys. */
export const randomBytes = (length: number): Uint8Array => getRandomBytes(length);
