import { getRandomBytes } from 'expo-crypto';

/** Bytes that nobody can guess. */
export const randomBytes = (length: number): Uint8Array => getRandomBytes(length);
