import {
  bytesToHex,
  hexToBytes,
  md5Hex,
  type RsaPrivateKey,
  type RsaPublicKey,
  readPrivateKey,
  readPublicKey,
  rsaDecrypt,
  rsaEncrypt,
} from '#/base/crypto';
import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { files } from '#/platform/storage/files';

const ENCRYPTED_LENGTH = 512;

let serverKey: RsaPublicKey | undefined;
let clientKey: RsaPrivateKey | undefined;

/** What travels in a form that only the other side can read, and the digests that servers check. */
export const encrypt = {
  getMd5: (text: string) => md5Hex(text),

  /** Empty where there is no such file. */
  async getFileMd5(path: string): Promise<string> {
    try {
      return (await files.exists(path)) ? await files.md5(path) : '';
    } catch (error) {
      Logger.error(String(error));
      return '';
    }
  },

  /** For the server only: phone and identity numbers. Another text each time. */
  getRsa(text: string): string {
    serverKey ??= readPublicKey(settings.serverKey);
    return bytesToHex(rsaEncrypt(text, serverKey));
  },

  /** Fails where the text isn't encrypted for this app. */
  rsaDecode(hex: string): string {
    clientKey ??= readPrivateKey(settings.clientKey);
    return rsaDecrypt(hexToBytes(hex), clientKey);
  },

  /** The token with which a user enters the message service; some servers encrypt it. */
  getRcToken(token: string | undefined): string | undefined {
    const isEncrypted = token?.length === ENCRYPTED_LENGTH && !token.includes('@');
    return isEncrypted ? encrypt.rsaDecode(token) : token;
  },

  getIdCard: (text: string | undefined) => text && encrypt.rsaDecode(text),
};
