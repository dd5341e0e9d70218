import { md5Hex } from './crypto';

/** What travels in a form that only the server, or only this app, can read; and the digests that servers check. */
export const encrypt = {
  /** Of the text's UTF-8 bytes, as 32 hexadecimal digits. */
  getMd5: (text: string) => md5Hex(text),
};
