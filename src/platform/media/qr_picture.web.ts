/*
 * Loads a stored picture, decodes it to a bitmap and has `qrCodeIn` look for a code in its full
 * size.
 */
import { files } from '#/platform/storage/files';
import { qrCodeIn } from './qr_code';

export async function readQrCode(path: string): Promise<string | undefined> {
  const picture = await createImageBitmap(await (await fetch(await files.address(path))).blob());
  return qrCodeIn(picture, picture.width, picture.height);
}
