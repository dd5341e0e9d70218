import { randomBytes } from '#/platform/random';

/** Two hexadecimal digits in lower case for every byte. */
export const randomHex = (bytes: number) =>
  [...randomBytes(bytes)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
