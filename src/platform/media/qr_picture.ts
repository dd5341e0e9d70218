import { scanFromURLAsync } from 'expo-camera';
import { uriOf } from '#/platform/storage/file_uri';

/** The text of the QR code in a picture, if there is one. */
export async function readQrCode(path: string): Promise<string | undefined> {
  const [code] = await scanFromURLAsync(uriOf(path), ['qr']);
  return code?.data;
}
