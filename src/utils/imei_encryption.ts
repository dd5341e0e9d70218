import { bytesToHex, utf8 } from '#/base/crypto';

/** How device ids and places are written in queries: the text backwards, as hexadecimal digits. */
export const ImeiEncrytion = {
  entry: (text?: string | null) => bytesToHex(utf8((text ?? '').split('').reverse().join(''))),
};
